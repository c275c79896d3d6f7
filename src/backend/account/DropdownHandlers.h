#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "foundation/web/NameValueCollection.h"

namespace Engine {
class Dropdown;
}

// Each handler turns the choice of the Dropdown on its object into what a form sends or shows.
namespace Tandrel {

/// Offers the labels of one of the back end's lists, after a first option that stands for none.
class DropdownResourceResultHandler : public Component {
 public:
  std::string indexZeroValue = "------";
  std::string usualCode;  ///< The code that is chosen at first, if the list has it.
  Event<std::string> onResourceSelected;
  Event<> onResourceDeselected;

  /// The code of the chosen label; empty when nothing is chosen.
  std::string code() const;
  /// The same list again, in whatever order, leaves options and choice alone.
  void PopulateOptions(const NameValueCollection& values);
  void ResetOptions();

  static bool CompareNameValueCollections(const NameValueCollection& a, const NameValueCollection& b);

 private:
  void OnCreate() override { ShowOptions(); }
  void OnEnabled() override;
  void OnDropdownSelection(int index);
  void ShowOptions();

  NameValueCollection _nVC;
};

/// Raises the name of the chosen gender. The dropdown's options must stand in the order of `LMS::Gender`.
class DropdownGenderHandler : public Component {
 public:
  Event<std::string> genderSelected;

 private:
  void OnEnabled() override;
};

/// Tells whether the last option is chosen, which stands for every referrer that isn't listed.
class DropdownOtherReferrerHandler : public Component {
 public:
  Event<bool> onIsOthersSelected;

 private:
  void OnEnabled() override;
  void OnFirstFrame() override { onIsOthersSelected(false); }
};

}  // namespace Tandrel
