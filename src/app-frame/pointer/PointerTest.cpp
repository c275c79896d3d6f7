#include "app-frame/pointer/DraggableSortingGroupController.h"
#include "app-frame/pointer/PointerEvents.h"
#include "app-frame/pointer/UIAction.h"
#include "app-frame/pointer/WordSelector.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

class PointerTest : public TestApp {
 protected:
  PointerTest() { heard.clear(); }
  static inline std::string heard;
  static std::string Heard() { return std::exchange(heard, ""); }

  static Vec2 PlaceOf(const Component& component) {
    const Vec3 place = component.object().position();
    return {std::round(place.x * 10) / 10, std::round(place.y * 10) / 10};
  }
};

TEST_F(PointerTest, AFingerCarriesWhatItHolds) {
  static Ref<Draggable> card;
  Play([](Scene& scene) {
    card = scene.At({1, 1, 5}).Add<Draggable>();
    card->Attach<Panel>(Surface{})->size({2, 2});
    card->Attach<SortingGroup>(Layer::Field, 3);
    card->Attach<DraggableSortingGroupController>()->sortingOrderOnDrag = 100;
    card->onCaptureDrag += [] { heard += "+"; };
    card->onReleaseDrag += [] {
      heard += "-";
      card->ReleaseDrag();
    };
  });
  Finger first(1), second(2);
  first.Press(*card);
  EXPECT_EQ(card->Get<SortingGroup>()->order, 100);
  first.MoveTo({3, 2});
  EXPECT_EQ(PlaceOf(*card), Vec2(3, 2));
  EXPECT_EQ(card->object().position().z, 5);
  second.Press(*card);
  second.MoveTo({0, 0});
  second.Release();
  EXPECT_EQ(PlaceOf(*card), Vec2(3, 2));
  EXPECT_EQ(Heard(), "+");
  first.Release();
  first.MoveTo({5, 0});
  EXPECT_EQ(PlaceOf(*card), Vec2(3, 2));
  EXPECT_EQ(card->Get<SortingGroup>()->order, 3);
  EXPECT_EQ(Heard(), "-");

  first.Press(*card);
  Run(3);
  second.Press(*card);
  second.MoveTo({2, 1});
  first.Release();
  EXPECT_EQ(PlaceOf(*card), Vec2(2, 1)) << "A thumb that only lies there doesn't keep it";
  second.Release();
  EXPECT_EQ(Heard(), "+-+-");

  card->dragMode = Draggable::DragMode::Click;
  first.Press(*card);
  first.Release();
  first.MoveTo({-4, 1});  // in Click mode the drag goes on without a press
  EXPECT_EQ(PlaceOf(*card), Vec2(-4, 1));
  first.Press(Vec2{-4, 1});
  EXPECT_EQ(Heard(), "+-");

  first.Release();
  first.Press(*card);
  card->SetActive(false);  // as a piece that its pool takes back
  EXPECT_EQ(card->Get<SortingGroup>()->order, 3);
  card->dragMode = Draggable::DragMode::ClickAndHold;
  card->onPointerUpCallback += [] { heard += "^"; };
  card->SetActive(true);
  first.MoveTo({2, 2});
  first.Release();
  EXPECT_EQ(PlaceOf(*card), Vec2(-4, 1));
  EXPECT_EQ(Heard(), "+");

  first.Press(*card);
  card->enabled(false);  // as a piece that has found its place on the way
  first.Release();
  EXPECT_EQ(Heard(), "+^-");
}

TEST_F(PointerTest, AnActionWaitsItsFullDelay) {
  const Ref<UIAction> action =
      Play([](Scene& scene) { scene.Add<UIAction>()->delay = 1.f; })->root().GetBelow<UIAction>();
  float last = 0;
  action->onUpdate += [&](float share) {
    EXPECT_GT(share, last);
    EXPECT_LT(share, 1);
    last = share;
  };
  action->onExecute += [] { heard += "!"; };
  action->onCancel += [] { heard += "x"; };
  action->Execute();
  Run(.8f);
  action->Cancel();
  last = 0;
  action->Execute();
  Run(.8f);
  EXPECT_EQ(Heard(), "x");
  Run(2);
  EXPECT_EQ(Heard(), "!");
  action->delay = 0;
  action->Execute();
  app.Frame();
  EXPECT_EQ(Heard(), "!");
}

TEST_F(PointerTest, AClickTellsItsWord) {
  const Ref<WordSelector> words = Play([](Scene& scene) {
                                    auto label = scene.Add<Canvas>()->Add<Label>("I am a cat", Theme::title);
                                    label->Attach<WordSelector>()->richText = label;
                                  })
                                      ->root()
                                      .GetBelow<WordSelector>();
  words->onWordClicked += [](int word) { heard += std::to_string(word) + " "; };
  const auto& letters = words->richText->characters();
  for (size_t letter : {2, 9}) {
    Finger::Tap((words->object().ToWorld() * Vec3(letters[letter].rect.Centre())).xy());
  }
  const Vec2 blank = (letters[3].rect.max + letters[5].rect.min) / 2;
  Finger::Tap((words->object().ToWorld() * Vec3(blank)).xy());
  EXPECT_EQ(Heard(), "1 3 -1 ");
}

TEST_F(PointerTest, EventsTellOfAPressAReleaseAndAClick) {
  static Ref<Panel> card;
  Play([](Scene& scene) {
    card = scene.Add<Panel>(Surface{});
    card->size({2, 2});
    card->Attach<OnPointerDownEvent>()->onDoPointerDown += [] { heard += "down "; };
    card->Attach<OnPointerUpEvent>()->onDoPointerUp += [] { heard += "up "; };
    card->Attach<OnPointerClickEvent>()->onDoPointerClick += [] { heard += "click "; };
  });
  Finger finger(1);
  finger.Press(*card);
  finger.Release();
  EXPECT_EQ(Heard(), "down up click ");
  finger.Press(*card);
  finger.MoveTo({5, 0});
  finger.Release();
  EXPECT_EQ(Heard(), "down up ");
}

}  // namespace Tandrel
