#include "app/gallery/EaseCurve.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Toggle.h"
#include "foundation/movement/AnimationController.h"

namespace Tandrel {

static const AssetOf<MoveAnimation> come("Come", [](auto& come) { come.start = Vec2{-300, 0}; });
static const AssetOf<RotateAnimation> turn("Turn", [](auto& turn) { turn.start = Vec3{0, 0, 180}; });
static const AssetOf<ScaleAnimation> grow("Grow", [](auto& grow) { grow.end = Vec3{1, 1, 1}; });
static const AssetOf<FadeAnimation> fade("Fade", [](auto& fade) { fade.end = 1; });
static const AssetOf<CustomAnimationSequence> oneByOne("One by one", [](auto& all) {
  all.animationSequence = {come, turn, grow, fade};
});
static const AssetOf<ConcurrentAnimation> together("Together", [](auto& all) {
  all.animations = {come, turn, grow, fade};
});

static void SetSteps(const Easing& easing) {
  for (const Ref<SingleAnimation>& step : std::vector<Ref<SingleAnimation>>{come, turn, grow, fade}) {
    step->duration = 1;
    step->easing = easing;
  }
}

static void AddSteps(Component& card) {
  const Ref<Image> frog = card.Height(180).Add("Pond")->At(Centre).Add<Image>("frog", 160);
  const Ref<CanvasGroup> group = frog->Attach<CanvasGroup>();
  const Ref<UIAnimationPlayer> player = frog->Attach<UIAnimationPlayer>();
  const auto play = [=](const Ref<ScriptableAnimation>& step) {
    frog->object().anchoredPosition({});  // an earlier step may have been cut off halfway
    frog->object().localAngles({});
    frog->object().localScale(1);
    group->alpha = 1;
    player->Play({step});
  };
  const Ref<Grid> steps = card.Add<Grid>(3, Theme::tightGap);
  for (const Ref<ScriptableAnimation>& step : AnimationSequence{come, turn, grow, fade, oneByOne, together}) {
    steps->Add<Button>(step->name(), Theme::quiet)->onClicked += {frog, [=] { play(step); }};
  }
}

GALLERY_PAGE(Movement, "snail") {
  const Ref<Column> card = page.Card("Easing");
  const Ref<Row> table = card->Add<Row>(Theme::tightGap);
  table->align = Align::Start;
  table->Attach<ToggleGroup>();
  const Ref<Row> uses = card->Add<Row>(Theme::wideGap);

  const Ref<EaseCurve> curve =
      uses->Size(420, 360).Add<Panel>(Theme::field)->Fill(70).Add<EaseCurve>(EaseType());
  const Ref<Image> bee = curve->At(Centre).Add<Image>("honeybee", 90);
  bee->object().localScale({-1, 1, 1});
  const Ref<Column> tween = uses->Add<Column>();
  tween->align = Align::Start;
  const Ref<Toggle> back = tween->Add<Toggle>("There and back");
  const Ref<Toggle> again = tween->Add<Toggle>("Again and again");
  const auto fly = [=] {
    bee->Animate({.seconds = 2,
                  .step = [=](float t) { bee->object().localPosition(curve->PointAt(t)); },
                  .repeats = again->isOn() ? -1 : 1,
                  .pingPong = back->isOn(),
                  .aspect = Aspect::Place});
  };
  for (const Ref<Toggle>& way : {back, again}) way->onValueChanged += {bee, fly};
  tween->Add<Button>("Fly")->onClicked += {bee, fly};
  AddSteps(*uses->Add<Column>());

  const auto add = [&](const char* name, std::initializer_list<Easing> easings) {
    const Ref<Column> column = table->Add<Column>(Theme::tightGap);
    column->Add<Label>(name, Theme::caption);
    for (const Easing& easing : easings) {
      const Ref<Tab> tab = column->Size(104, 84).Add<Tab>("", Theme::option);
      tab->Fill(16).Add<EaseCurve>(easing);
      tab->onValueChanged += {curve, [=](bool isOn) {
                                if (!isOn) return;
                                curve->easing(easing);
                                SetSteps(easing);
                                fly();
                              }};
    }
  };
  int type = 0;
  add("Linear", {EaseType(type++)});
  for (const char* family :
       {"Quad", "Cubic", "Quart", "Quint", "Sine", "Expo", "Circ", "Back", "Elastic", "Bounce", "Others"}) {
    add(family, {EaseType(type), EaseType(type + 1), EaseType(type + 2)});
    type += 3;
  }
  add("Own",
      {AnimationCurve{{{0, 0}, {.3f, 1}, {.5f, .4f}, {1, 1}}},
       AnimationCurve{{{0, 0}, {.2f, .5f}, {.6f, .5f}, {1, 1}}}, AnimationCurve{{{0, 0}, {.5f, 1}, {1, 0}}}});
  table->GetBelow<Toggle>()->isOn(true);
}

}  // namespace Tandrel
