#include "app-frame/list-view/ListPageViewer.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "foundation/collections/CollectionAsset.h"

namespace Zelmor {

struct Numbers : RuntimeSet<int>, IValueChangeObservable {
  Event<> changed;
  Event<>& onChanged() override { return changed; }
};

struct NumberItem : ListItem<int> {
  int number = -1;
  void SetContent(const int& content) override { number = content; }
};

TEMPLATE(numberItem, NumberItem&) {}

class ListViewTest : public TestApp {
 protected:
  static inline Ref<Numbers> numbers;
  static inline Ref<PageController> pages;

  static void Build(Scene& scene) {
    numbers = MakeAsset<Numbers>("numbers");
    auto screen = scene.Add<Canvas>();
    pages = screen->Add<PageController>();
    auto viewer = screen->Add<Column>()->Attach<ListPageViewer<Numbers, NumberItem>>();
    viewer->contents = numbers;
    viewer->pageItemTemplate = numberItem;
    viewer->pageController = pages;
    viewer->itemsPerPage = 10;
  }

  static void Show(int count) {
    numbers->items.clear();
    for (int i = 0; i < count; ++i) numbers->items.push_back(i);
    numbers->changed();
    App::Current().Frame();
  }
  static std::string Shown() {
    std::string shown;
    for (const Ref<NumberItem>& item : FindAll<NumberItem>()) {
      if (item->object().activeInHierarchy()) shown += std::to_string(item->number) + " ";
    }
    return shown;
  }
};

TEST_F(ListViewTest, ShowsAListByPages) {
  Play(&Build);
  Show(23);
  EXPECT_EQ(pages->GetAllBelow<Tab>().size(), 3);
  Finger::Tap(*pages->GetAllBelow<Tab>()[2]);
  EXPECT_EQ(Shown(), "20 21 22 ");
  int changes = 0;
  pages->onPageChanged += [&] { ++changes; };
  pages->PageRight();
  EXPECT_EQ(changes, 0);
  pages->PageLeft();
  EXPECT_EQ(Shown(), "10 11 12 13 14 15 16 17 18 19 ");
  EXPECT_TRUE(pages->GetAllBelow<Tab>()[1]->isOn());

  Show(2);
  EXPECT_EQ(Shown(), "0 1 ");
  EXPECT_EQ(pages->GetAllBelow<Tab>().size(), 1);
  Show(0);
  EXPECT_EQ(Shown(), "");
  EXPECT_TRUE(pages->GetAllBelow<Tab>().empty());
}

TEST_F(ListViewTest, WithoutPagesAllIsShown) {
  Play(&Build);
  FindAny<ListPageViewerBase>()->itemsPerPage = 0;
  pages->hideIfLonePage = true;
  Show(12);
  EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8 9 10 11 ");
  EXPECT_FALSE(pages->object().activeSelf());
}

}  // namespace Zelmor
