#pragma once

#include "engine/ui/Toggle.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Leads through numbered pages, one by one, to both ends or straight to a number.
class PageController : public Row {
 public:
  PageController();

  bool hideIfLonePage = false;
  Event<int> onPageChanged;  ///< Pages count from 0.

  int pageCount() const { return _pageCount; }
  int page() const { return _page; }
  void Setup(int pageCount, int defaultPage = 0);
  /// Stays within the pages there are.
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
