#pragma once

#include "engine/ui/Toggle.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The buttons of a paged list: first, previous, page numbers, next and last.
class PageController : public Row {
 public:
  PageController();

  bool hideIfLonePage = false;
  Event<int> onPageChanged;  ///< Pages count from 0.

  int pageCount() const { return _pageCount; }
  int page() const { return _page; }
  void Setup(int pageCount, int defaultPage = 0);
  /// Clamps the value to the pages that exist.
  void SetPage(int value);
  void PageLeft() { SetPage(_page - 1); }
  void PageRight() { SetPage(_page + 1); }
  void PageMaxLeft() { SetPage(0); }
  void PageMaxRight() { SetPage(_pageCount - 1); }

 private:
  Ref<Button> _first, _left, _right, _last;
  Ref<Row> _numbers;
  std::vector<Ref<Toggle>> _pageToggles;
  int _page = -1, _pageCount = 0;
};

}  // namespace Zelmor
