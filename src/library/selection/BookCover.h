#pragma once

#include "engine/ui/Image.h"
#include "library/common/BookContents.h"

namespace Tandrel::Library {

/// A book bound in cloth, seen from the front. It is blank until it is told which book it is.
class BookCover : public Visual {
 public:
  explicit BookCover(float height);

  /// Each book keeps the colour of its cloth. A small one shows only its picture.
  void Show(const std::string& key, const Books::Title& title);
  /// The mark of a book that has been read.
  void AddRibbon();

 private:
  const float _height;
  Ref<Image> _cloth, _gilding;
  Ref<SceneObject> _front;
};

}  // namespace Tandrel::Library
