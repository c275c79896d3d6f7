#include "foundation/variables/GenericVariableDisplay.h"

#include "engine/test/TestApp.h"
#include "engine/ui/Theme.h"

namespace Zelmor {

class GenericVariableDisplayTest : public TestApp {};

static const AssetOf<IntVariable> score("Shown score", [](IntVariable& score) { score.initialValue = 12; });

TEST_F(GenericVariableDisplayTest, FollowsTheVariableWhileEnabled) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    auto display = scene.Add<Label>("", Theme::body)->Attach<IntVariableDisplay>();
    display->variable = score;
    display->labelFormat = "Score: {0}";
  });
  const Ref<Label> label = scene->root().GetBelow<Label>();
  EXPECT_EQ(label->text(), "Score: 12");
  score->value(13);
  EXPECT_EQ(label->text(), "Score: 13");
  label->SetActive(false);
  score->value(14);
  EXPECT_EQ(label->text(), "Score: 13");
}

TEST_F(GenericVariableDisplayTest, ShowsNumbersAndTexts) {
  static const AssetOf<FloatVariable> speed("Speed", [](FloatVariable& speed) { speed.initialValue = 2.5f; });
  static const AssetOf<StringVariable> boat("Boat",
                                            [](StringVariable& boat) { boat.initialValue = "Puffin"; });
  const Ref<Scene> scene = Play([](Scene& scene) {
    scene.Add<Label>("", Theme::body)->Attach<FloatVariableDisplay>()->variable = speed;
    scene.Add<Label>("", Theme::body)->Attach<StringVariableDisplay>()->variable = boat;
  });
  const auto labels = scene->root().GetAllBelow<Label>();
  EXPECT_EQ(labels[0]->text() + " " + labels[1]->text(), "2.5 Puffin");
}

}  // namespace Zelmor
