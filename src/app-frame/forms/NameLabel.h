#pragma once

#include "engine/ui/Label.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Shows a name that a user has typed, in an area of a fixed height. A long name gets smaller letters, and
/// one that wouldn't fit even so ends in "…".
class NameLabel : public Label {
 public:
  NameLabel(std::string name, TextStyle style, Align align = Align::Centre);

  /// If there is a last name, the first name is bold.
  void Show(std::string name, std::string lastName = {});

 private:
  void OnLateFrame() override;
  std::string RichText() const;

  std::string _name, _lastName;
  bool _isFitted = false;
};

/// The style of a name in a list, with a caption below it.
extern const TextStyle nameInList;

}  // namespace Tandrel
