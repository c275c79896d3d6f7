#include "backend/account/DropdownHandlers.h"

#include <algorithm>

#include "backend/lms/Records.h"
#include "engine/ui/Dropdown.h"

namespace Tandrel {

void DropdownResourceResultHandler::OnEnabled() {
  Listen(Get<Dropdown>()->onValueChanged, &DropdownResourceResultHandler::OnDropdownSelection);
}

std::string DropdownResourceResultHandler::code() const {
  const size_t index = Get<Dropdown>()->value();
  return index == 0 || index > _nVC.entries().size() ? "" : _nVC[_nVC.entries()[index - 1].name];
}

void DropdownResourceResultHandler::OnDropdownSelection(int index) {
  if (index == 0) {
    onResourceDeselected();
  } else {
    onResourceSelected(code());
  }
}

void DropdownResourceResultHandler::PopulateOptions(const NameValueCollection& values) {
  if (CompareNameValueCollections(_nVC, values)) return;
  _nVC = values;
  ShowOptions();
}

void DropdownResourceResultHandler::ResetOptions() { PopulateOptions({}); }

void DropdownResourceResultHandler::ShowOptions() {
  std::vector<Dropdown::Option> options{indexZeroValue};
  int usual = 0;
  for (const NameValueCollection::Entry& entry : _nVC.entries()) {
    if (_nVC[entry.name] == usualCode) usual = int(options.size());
    options.push_back(entry.name);
  }
  Get<Dropdown>()->value(0);  // the chosen index would mean another code in the new list
  Get<Dropdown>()->options(std::move(options));
  Get<Dropdown>()->value(usual);
}

bool DropdownResourceResultHandler::CompareNameValueCollections(const NameValueCollection& a,
                                                                const NameValueCollection& b) {
  return std::ranges::is_permutation(a.entries(), b.entries(), [](const auto& one, const auto& other) {
    return one.name == other.name && one.values == other.values;
  });
}

void DropdownGenderHandler::OnEnabled() {
  Listen(Get<Dropdown>()->onValueChanged, [this](int index) {
    if (index <= int(LMS::Gender::F)) genderSelected(ToText(LMS::Gender(index)));
  });
}

void DropdownOtherReferrerHandler::OnEnabled() {
  const Ref<Dropdown> dropdown = Get<Dropdown>();
  Listen(dropdown->onValueChanged,
         [=, this](int index) { onIsOthersSelected(index + 1 == int(dropdown->options().size())); });
}

}  // namespace Tandrel
