#include "app-frame/small-ui/DateTimeEventToStringEventConverter.h"
#include "app-frame/small-ui/ImageRecolorSwitcher.h"
#include "app-frame/small-ui/SafeAreaFitter.h"
#include "app-frame/small-ui/UIDefaultPositionsSetter.h"
#include "engine/drawing/View.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

class SmallUITest : public TestApp {};

TEST_F(SmallUITest, StaysClearOfWhatCoversTheScreen) {
  const Ref<Scene> scene =
      Play([](Scene& scene) { scene.Add<Canvas>()->Add<Row>()->Attach<SafeAreaFitter>(); });
  const auto covers = [&](Vec2 pixel) {
    return ContainsScreenPoint(scene->root().GetBelow<SafeAreaFitter>()->object(), pixel);
  };
  EXPECT_TRUE(covers({5, 5}));
  View::Resize({1080, 2340}, Rect{{0, 90}, {1080, 2250}});
  app.Frame();
  EXPECT_FALSE(covers({5, 85}));
  EXPECT_TRUE(covers({5, 95}));
  EXPECT_TRUE(covers({1075, 2245}));
  EXPECT_FALSE(covers({1075, 2255}));
}

TEST_F(SmallUITest, TellsThePlacesAroundAnElement) {
  static const auto place = [](const char* name) { return MakeAsset<Vector2Variable>(name); };
  const Ref<UIDefaultPositionsSetter> places =
      Play([](Scene& scene) {
        auto places = scene.Add<Canvas>()->At(Centre, {10, 0}).Size(200, 100).Add<UIDefaultPositionsSetter>();
        places->top = place("top");
        places->bottom = place("bottom");
        places->center = place("center");
        places->left = place("left");
        places->right = place("right");
      })
          ->root()
          .GetBelow<UIDefaultPositionsSetter>();
  EXPECT_EQ(places->center->value(), Vec2(10, 0));
  EXPECT_EQ(places->top->value(), Vec2(10, 100));
  EXPECT_EQ(places->bottom->value(), Vec2(10, -100));
  EXPECT_EQ(places->left->value(), Vec2(-190, 0));
  EXPECT_EQ(places->right->value(), Vec2(210, 0));
}

TEST_F(SmallUITest, ASwitchColoursItsPictureAndADateBecomesText) {
  const auto switcher =
      Play([](Scene& scene) { scene.Add<Canvas>()->Add<Image>("cat")->Attach<ImageRecolorSwitcher>(); })
          ->root()
          .GetBelow<ImageRecolorSwitcher>();
  switcher->colorFalse = Theme::coral;
  for (const bool isOn : {false, true}) {
    switcher->SetValue(isOn);
    EXPECT_EQ(switcher->Get<Image>()->color, isOn ? white : Theme::coral);
  }
  const auto writer = switcher->Attach<DateTimeEventToStringEventConverter>();
  std::string written;
  writer->onDateTimeToStringTriggered += [&](const std::string& text) { written += text; };
  writer->TriggerDateTimeToString(DateTime(2020, 3, 4));
  writer->TriggerDateTimeToString({});
  EXPECT_EQ(written, "4 March 2020");
}

}  // namespace Tandrel
