#pragma once

#include "engine/ui/Label.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Shows what somebody has typed in an area of a fixed height. A long name gets smaller letters, and one that
/// wouldn't fit even so ends in "…".
class NameLabel : public Label {
 public:
  NameLabel(std::string name, TextStyle style, Align align = Align::Centre);

  /// With a last name, the first one is bold.
  void Show(std::string name, std::string lastName = {});

 private:
  void OnLateFrame() override;
  std::string RichText() const;

  std::string _name, _lastName;
  bool _isFitted = false;
};

/// For a name with a caption below it.
extern const TextStyle nameInList;

}  // namespace Tandrel
