#include "app-frame/juice/JuiceFlows.h"
#include "app-frame/juice/JuiceUIPlayer.h"
#include "app-frame/juice/JuiceUIScreen.h"
#include "app-frame/screens/ScreenHandler.h"
#include "engine/core/Time.h"
#include "engine/drawing/Sprite.h"
#include "engine/test/TestApp.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "foundation/pool/Pool.h"

namespace Zelmor {

class Juicy : public Component {
 public:
  JuiceMachine juice{*this};
  int count = 0;

  void Count() { ++count; }
};

static JuiceFlow Moving(Vec3 to, float duration) {
  return {.duration = duration, .actions = {{.actionType = JuiceAction::Move, .vector3Value = to}}};
}

class JuiceTest : public TestApp {
 protected:
  void SetUp() override {
    juice.onStart += [this] { heard += "start "; };
    juice.onComplete += [this] { heard += "end "; };
  }
  std::string Heard() { return std::exchange(heard, ""); }
  float x() const { return object.position().x; }

  Ref<Scene> scene = Play([](Scene&) {});
  JuiceMachine& juice = scene->Add<Juicy>()->juice;
  SceneObject& object = scene->root().GetBelow<Juicy>()->object();
  std::string heard;
};

TEST_F(JuiceTest, FlowsStartOneAfterTheOtherOrJoined) {
  using enum JuiceFlow::Type;
  const struct {
    std::vector<JuiceFlow> flows;
    std::vector<float> starts;
    float end;  // 0 for a play that never ends
  } cases[] = {
      {{{.duration = 1}, {.type = Join, .delay = .5f, .duration = 1}, {.duration = 2, .isPingPong = true}},
       {0, .5f, 2.5f},
       6.5f},
      {{{.type = Join, .delay = 1, .duration = 1}, {.duration = 1, .repeatCount = 3}}, {1, 2}, 5},
      {{{.duration = 1, .repeatCount = JuiceFlow::endless}, {.type = Join, .delay = 1}, {}}, {0, 1}, 0},
      {{}, {}, .01f},
  };
  for (const auto& [flows, starts, end] : cases) {
    juice.flows = flows;
    std::vector<float> started;
    float ended = 0;
    const double before = Time::now();
    for (JuiceFlow& flow : juice) flow.onStart += [&] { started.push_back(Time::now() - before); };
    juice.Play(false, [&] { ended = Time::now() - before; });
    Run(8);
    ASSERT_EQ(started.size(), starts.size());
    for (size_t i = 0; i < starts.size(); ++i) EXPECT_NEAR(started[i], starts[i], .03f);
    EXPECT_NEAR(ended, end, .03f);
    EXPECT_EQ(juice.isPlaying(), end == 0);
    juice.Cancel();
  }
}

TEST_F(JuiceTest, PlayingAgainStartsOverAndStoppingCompletes) {
  juice.flows = {Moving({4, 0}, 1)};
  juice.Stop(true);
  juice.Play(false, [this] { heard += "first "; });
  juice.Play(false);
  EXPECT_EQ(Heard(), "");
  Run(.5f);
  EXPECT_EQ(Heard(), "start ");
  juice.Play(true, [this] { heard += "second "; });
  Run(.5f);
  EXPECT_EQ(Heard(), "");
  EXPECT_TRUE(juice.isPlaying());
  EXPECT_NEAR(x(), 3, .2f);

  juice.Pause();
  Run(1);
  EXPECT_NEAR(x(), 3, .2f);
  juice.Resume();
  juice.Stop(false);
  EXPECT_EQ(Heard(), "end first second ");
  EXPECT_NEAR(x(), 3, .2f);
  juice.Play(false);
  Run(1.1f);
  EXPECT_EQ(Heard(), "start end ");
  EXPECT_EQ(x(), 4);
  juice.Revert();
  EXPECT_EQ(x(), 0);  // where it was before the very first play
}

TEST_F(JuiceTest, AnAppendedFlowBeginsWhereTheOneBeforeEnds) {
  for (const float duration : {.09f, 0.f}) {
    const JuiceAction turn{.actionType = JuiceAction::RotateAround, .axisRotationValue = {.value = 90}};
    juice.flows.assign(4, {.duration = duration, .actions = {turn}});
    juice.Play(false);
    Run(1);
    EXPECT_LT(Length(object.right() - Vec3(1, 0)), 1e-4f) << duration;
  }
}

TEST_F(JuiceTest, AMethodGivenTwiceRunsOnce) {
  const Ref<Juicy> owner = object.Get<Juicy>();
  juice.Play(false, {owner, &Juicy::Count});
  juice.Play(false, {owner, &Juicy::Count});
  Run(.1f);
  EXPECT_EQ(owner->count, 1);
}

TEST_F(JuiceTest, AFlowMayBeAimedUntilTheEndOfItsFrame) {
  const Ref<Juicy> owner = object.Get<Juicy>();
  juice.flows = {Moving({1, 0}, .1f)};
  juice.flows[0].actions.push_back({.actionType = JuiceAction::ScaleUniform, .isFrom = true});
  owner->After(0, [&] {
    juice.Play(false);
    owner->AtEndOfFrame([&] { juice.flows[0].actions[0].vector3Value = {5, 0}; });
  });
  Run(.5f);
  EXPECT_EQ(x(), 5);
  EXPECT_EQ(object.localScale().x, 1);
}

TEST_F(JuiceTest, AnotherMovementOfTheSameObjectTakesOver) {
  JuiceMachine& other = object.Attach<Juicy>()->juice;
  juice.flows = {Moving({4, 0}, 1)};
  juice.flows[0].actions.push_back({.actionType = JuiceAction::ScaleUniform, .floatValue = 3});
  juice.flows[0].onComplete += [this] { heard += "moved "; };
  other.flows = {Moving({0, 0}, 1)};
  juice.Play(false);
  Run(.5f);
  other.Play(false);
  Run(.25f);
  EXPECT_EQ(Heard(), "start moved ");
  EXPECT_LT(x(), 2);
  Run(1);
  EXPECT_EQ(x(), 0);
  EXPECT_EQ(object.localScale().x, 3);
}

TEST_F(JuiceTest, ACopyReusedFromAPoolStartsClean) {
  static const Template<Juicy> card("card", [](Juicy& card) {
    card.Attach<Sprite>();
    card.juice.flows = {{.duration = 1, .actions = {{.actionType = JuiceAction::Alpha}}}};
  });
  const auto pool = scene->Add<Pool>();
  const Ref<Juicy> copy = pool->Spawn(Ref<Juicy>(card));
  copy->juice.Play(true, [this] { heard += "old "; });
  Run(.5f);
  EXPECT_NEAR(copy->Get<Sprite>()->color.a, .5f, .1f);
  pool->Despawn(copy->object());
  EXPECT_EQ(Heard(), "old ");
  EXPECT_EQ(pool->Spawn(Ref<Juicy>(card)), copy);
  EXPECT_EQ(copy->Get<Sprite>()->color.a, 1);
  EXPECT_FALSE(copy->juice.isPlaying());
  copy->juice.Play(false);
  Run(2);
  EXPECT_EQ(Heard(), "");

  pool->Despawn(copy->object());
  pool->Spawn(Ref<Juicy>(card))->Get<Sprite>()->color.a = .9f;
  copy->juice.Play(true);
  Run(2);
  EXPECT_EQ(copy->Get<Sprite>()->color.a, .9f);  // not reverted to the value from before the reuse
}

TEST_F(JuiceTest, ActionsChangeEveryKindOfValue) {
  const auto parent = scene->Add("parent");
  parent->position({10, 0});
  object.SetParent(*parent, false);
  object.localPosition({2, 0});
  const auto sprite = object.Attach<Sprite>();
  const auto canvas = scene->Add<Canvas>();
  const auto panel = canvas->At(TopLeft).Size(100, 100).Add<Juicy>();
  const auto group = panel->Attach<CanvasGroup>();
  const auto face = panel->Attach<Image>("");
  app.Frame();

  auto turned = [&] { return object.rotation() * Vec3(1, 0, 0); };
  using A = JuiceAction;
  const struct {
    JuiceAction action;
    std::function<Vec3()> value;
    Vec3 start, end;
  } cases[] = {
      {{.actionType = A::Move, .vector3Value = {0, 1}, .isFrom = true, .isRelative = true},
       [&] { return object.position(); },
       {12, 1},
       {12, 0}},
      {{.actionType = A::MoveLocal, .vector3Value = {0, 1}, .isFrom = true},
       [&] { return object.localPosition(); },
       {0, 1},
       {2, 0}},
      {{.actionType = A::RotateLocal, .vector3Value = {0, 0, 270}}, turned, {1, 0}, {0, -1}},
      {{.actionType = A::RotateAround, .axisRotationValue = {.value = 90}, .isFrom = true},
       turned,
       {0, -1},
       {1, 0}},
      {{.actionType = A::ScaleUniform, .floatValue = 1.2f, .isRelative = true},
       [&] { return object.localScale(); },
       {1, 1, 1},
       {2.2f, 2.2f, 2.2f}},
      {{.actionType = A::Color, .color = {0, 1, 0, 1}},
       [&] { return Vec3(sprite->color.r, sprite->color.g, sprite->color.b); },
       {1, 1, 1},
       {0, 1, 0}},
  };
  for (const auto& [action, value, start, end] : cases) {
    juice.flows = {{.duration = .1f, .actions = {action}}};
    juice.Play(false);
    app.Frame();
    EXPECT_LT(Length(value() - start), 1e-4f) << int(action.actionType);
    Run(.2f);
    EXPECT_LT(Length(value() - end), 1e-4f) << int(action.actionType);
    juice.Revert();
  }

  const Vec3 place = panel->object().localPosition();
  panel->juice.flows = {{.duration = .1f,
                         .actions = {{.actionType = A::MoveAnchored, .vector3Value = {30, -20}},
                                     {.actionType = A::Alpha, .floatValue = .5f, .isRelative = true},
                                     {.actionType = A::Color, .color = {0, 1, 0, 1}},
                                     {.actionType = A::ScaleUniform, .floatValue = 2, .targets = {object}}}}};
  panel->juice.Play(false);
  Run(.2f);
  EXPECT_EQ(face->color, (Color{0, 1, 0, 1}));
  EXPECT_EQ(object.localScale().x, 2);
  EXPECT_EQ(panel->object().localPosition(), place + Vec3(30, -20));
  EXPECT_EQ(group->alpha, .5f);
  panel->juice.Revert();
  panel->juice.flows = {
      {.duration = .1f,
       .actions = {{.actionType = A::MoveAnchor, .anchorsValue = {{.5f, 0}, {.5f, 0}}, .isRelative = true}}}};
  panel->juice.Play(false);
  Run(.2f);
  EXPECT_NEAR(panel->object().localPosition().x, place.x + canvas->object().bounds.Width() / 2, 1);
  EXPECT_EQ(group->alpha, 1);
}

TEST_F(JuiceTest, NothingIsSeenBeforeItsMovementBegins) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    const auto player = scene.Add<JuiceUIPlayer>();
    player->animate.flows = {PopIn()};
    player->playOnStart = true;
  });
  EXPECT_LT(scene->root().GetBelow<JuiceUIPlayer>()->object().localScale().x, 1);
}

TEST_F(JuiceTest, AScreenTurnsRoundInTheMiddle) {
  static const AssetOf<ScreenKey> key("Juicy");
  const auto handler = scene->Add<Canvas>()->Attach<ScreenHandler>();
  const auto screen = handler->Add<JuiceUIScreen>();
  handler->screensLookup[key] = screen;
  handler->enabled(false);
  handler->enabled(true);
  const auto group = screen->canvasGroup();
  screen->onShow() += [this] { heard += "show "; };
  screen->onShowComplete() += [this] { heard += "shown "; };
  screen->onHide() += [this] { heard += "hide "; };
  screen->onHideComplete() += [&] { heard += group->alpha == 1 ? "hidden " : "half hidden "; };

  key->ShowScreen();
  Run(.1f);
  EXPECT_TRUE(group->object().activeInHierarchy());
  EXPECT_FALSE(group->interactable());
  EXPECT_LT(group->alpha, 1);
  Run(1);
  EXPECT_TRUE(group->interactable());
  key->HideScreen();
  Run(.1f);
  key->ShowScreen();
  EXPECT_EQ(Heard(), "show shown hide hidden ");
  Run(1);
  EXPECT_EQ(Heard(), "show shown ");
  EXPECT_EQ(group->alpha, 1);
  key->HideScreen();
  Run(1);
  EXPECT_FALSE(group->object().activeSelf());
}

}  // namespace Zelmor
