#pragma once

#include "engine/ui/Image.h"
#include "library/common/BookContents.h"

namespace Tandrel::Library {

/// A book bound in cloth, seen from the front. It is blank until `Show` is called.
class BookCover : public Visual {
 public:
  explicit BookCover(float height);

  /// The key decides the cloth's colour, so a book always looks the same. A small cover shows no text.
  void Show(const std::string& key, const Books::Title& title);
  /// Marks the book as read.
  void AddRibbon();

 private:
  const float _height;
  Ref<Image> _cloth, _gilding;
  Ref<SceneObject> _front;
};

}  // namespace Tandrel::Library
