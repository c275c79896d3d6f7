#include "app-frame/list-view/ListPageViewer.h"

namespace Zelmor {

void ListPageViewerBase::OnCreate() {
  if (IValueChangeObservable* list = changes()) list->onChanged() += {this, &ListPageViewerBase::Populate};
  if (pageController) pageController->onPageChanged += {this, &ListPageViewerBase::SetPage};
}

void ListPageViewerBase::OnFirstFrame() {
  if (autoPopulateOnStart) Populate();
}

int ListPageViewerBase::pageCount() const {
  return itemsPerPage > 0 ? (contentCount() + itemsPerPage - 1) / itemsPerPage : 1;
}

void ListPageViewerBase::Populate() {
  const size_t wanted = itemsPerPage > 0 ? itemsPerPage : contentCount();
  while (_pageItems.size() < wanted) _pageItems.push_back(MakeView());
  for (; _pageItems.size() > wanted; _pageItems.pop_back()) _pageItems.back()->Destroy();
  if (pageController) pageController->Setup(pageCount());
  ShowFrom(0);
}

void ListPageViewerBase::SetPage(int page) {
  if (page >= 0 && page < pageCount()) ShowFrom(page * itemsPerPage);
}

void ListPageViewerBase::ShowFrom(int contentIndex) {
  for (const Ref<SceneObject>& view : _pageItems) SetListItem(*view, contentIndex++);
}

void ListPageViewerBase::SetListItem(SceneObject& view, int contentIndex) {
  const bool hasContent = contentIndex < contentCount();
  view.SetActive(hasContent);
  if (hasContent) SetContent(view, contentIndex);
}

}  // namespace Zelmor
