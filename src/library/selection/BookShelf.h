#pragma once

#include "library/selection/BookCover.h"

namespace Tandrel::Library {

/// The learner's books: those that are open show their covers, those that were read have a ribbon, and where
/// today's belongs there is a gap. The other places hold blank ones.
class BookShelf : public Component {
 public:
  BookShelf();

  /// With the latest of the available books, cover by cover as they come.
  void Stock();
  /// The owl has taken the selected book out.
  void LeaveGap();

 private:
  struct Place {
    std::string key;
    Ref<BookCover> cover;
  };

  static Task<> ShowCovers(Ref<BookShelf> shelf, std::vector<Place> places);

  std::vector<Place> _places;
  Ref<Visual> _gap;
};

}  // namespace Tandrel::Library
