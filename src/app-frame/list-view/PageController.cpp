#include "app-frame/list-view/PageController.h"

namespace Zelmor {

PageController::PageController() {
  const auto addButton = [this](const char* picture, void (PageController::*turn)()) {
    const Ref<Button> button = Add<IconButton>(picture);
    button->onClicked += {this, turn};
    return button;
  };
  _first = addButton("first", &PageController::PageMaxLeft);
  _left = addButton("back", &PageController::PageLeft);
  _numbers = Add<Row>(Theme::tightGap);
  _numbers->Attach<ToggleGroup>();
  _right = addButton("next", &PageController::PageRight);
  _last = addButton("last", &PageController::PageMaxRight);
}

void PageController::Setup(int pageCount, int defaultPage) {
  _pageCount = pageCount;
  for (const Ref<Toggle>& toggle : std::exchange(_pageToggles, {})) toggle->object().Destroy();
  for (int page = 0; page < pageCount; ++page) {
    _pageToggles.push_back(_numbers->Add<Tab>(std::to_string(page + 1)));
    _pageToggles.back()->onClicked += {this, [=, this] { SetPage(page); }};
  }
  SetPage(defaultPage);
  SetActive(!hideIfLonePage || pageCount > 1);
}

void PageController::SetPage(int value) {
  if (_pageCount == 0) return;
  value = std::clamp(value, 0, _pageCount - 1);
  const bool isChanged = std::exchange(_page, value) != value;
  constexpr int mostNumbers = 5;  // around the present page
  const int first = std::clamp(value - mostNumbers / 2, 0, std::max(0, _pageCount - mostNumbers));
  for (int page = 0; page < _pageCount; ++page) {
    _pageToggles[page]->SetWithoutNotice(page == value);
    _pageToggles[page]->SetActive(page >= first && page < first + mostNumbers);
  }
  for (const Ref<Button>& button : {_first, _left}) button->interactable(value > 0);
  for (const Ref<Button>& button : {_right, _last}) button->interactable(value + 1 < _pageCount);
  if (isChanged) onPageChanged(value);
}

}  // namespace Zelmor
