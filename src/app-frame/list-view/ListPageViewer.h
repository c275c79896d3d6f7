#pragma once

#include "app-frame/list-view/PageController.h"
#include "engine/core/Template.h"
#include "foundation/variables/GenericVariable.h"

namespace Zelmor {

/// Shows one item of a list.
template <class T>
class ListItem : public Component {
 public:
  virtual void SetContent(const T& content) = 0;
};

/// The part of a ListPageViewer that doesn't depend on the list's type: which items show on which page.
class ListPageViewerBase : public Component {
 public:
  int itemsPerPage = 0;                ///< 0 shows all items on one page.
  Ref<PageController> pageController;  ///< Optional.
  bool autoPopulateOnStart = false;

  /// Makes as many views as a page needs and shows the first page; every change of the list does so too.
  void Populate();
  /// Ignores a page that doesn't exist.
  void SetPage(int page);
  int pageCount() const;

 protected:
  /// Shows the item at that index in the view, or hides the view if there is none.
  virtual void SetListItem(SceneObject& view, int contentIndex);
  virtual int contentCount() const = 0;

 private:
  void OnCreate() override;
  void OnFirstFrame() override;
  void ShowFrom(int contentIndex);
  virtual IValueChangeObservable* changes() const = 0;
  virtual Ref<SceneObject> MakeView() = 0;
  virtual void SetContent(SceneObject& view, int contentIndex) = 0;

  std::vector<Ref<SceneObject>> _pageItems;
};

/// Shows a list asset by pages. `List` has `items` and is an IValueChangeObservable; `Item` is the ListItem
/// that shows one of them.
template <class List, class Item>
class ListPageViewer : public ListPageViewerBase {
 public:
  Ref<List> contents;
  Ref<Item> pageItemTemplate;

 protected:
  int contentCount() const override { return contents ? int(contents->items.size()) : 0; }

 private:
  IValueChangeObservable* changes() const override { return contents.Get(); }
  Ref<SceneObject> MakeView() override { return Copy(pageItemTemplate, object())->object(); }
  void SetContent(SceneObject& view, int contentIndex) override {
    view.Get<Item>()->SetContent(contents->items[contentIndex]);
  }
};

}  // namespace Zelmor
