#pragma once

#include "library/selection/BookCover.h"

namespace Tandrel::Library {

/// The shelf has a place for each book that there is, up to ten. Available books show their covers, finished
/// ones have a ribbon, and the selected one leaves a gap. The other places hold blank covers.
class BookShelf : public Component {
 public:
  BookShelf();

  /// Fills the shelf with the latest of the available books. Each cover appears when it has loaded.
  void Stock();
  /// Shows a gap in place of the selected book, which the owl holds.
  void LeaveGap();

 private:
  struct Place {
    std::string key;
    Ref<BookCover> cover;
  };

  static Task<> ShowCovers(Ref<BookShelf> shelf, std::vector<Place> places);

  Vec2 PlaceOnShelf(size_t place) const;

  const Ref<SceneObject> _books = Fill().Add("Books");
  std::vector<Place> _places;
  Ref<Visual> _gap;
};

}  // namespace Tandrel::Library
