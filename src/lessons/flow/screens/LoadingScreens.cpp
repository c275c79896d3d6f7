#include "lessons/flow/screens/LoadingScreens.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Puffin.h"
#include "app-frame/scenery/Sea.h"
#include "engine/core/Time.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel::Lessons {

namespace {

constexpr int balloonCount = 9;

Vec2 TopOfPost(size_t index) { return {(index - (balloonCount - 1) / 2.f) * 204, 6}; }

/// Moves its object across the screen from left to right, again and again. The first run starts in view,
/// since most waits are short.
class RunningPellamLoadingController : public Component {
 public:
  Ref<Particles> dust;

 private:
  static constexpr float runDuration = 6.4f, width = 3500, start = .42f;

  void OnEnabled() override {
    _share = start;
    dust->Play();
    OnFrame();
  }
  void OnFrame() override {
    _share = std::fmod(_share + Time::unscaledDelta() / runDuration, 1.f);
    object().anchoredPosition({(_share - .5f) * width, object().anchoredPosition().y});
  }

  float _share = 0;
};

}  // namespace

GameLoadingScreen::GameLoadingScreen() {
  Scenery::OpenSea(*this, -20);
  At(Centre, {-560, 62}).Add<Image>("island", 200);
  Scenery::Waves(*this, -300);
  At(Centre, {0, -300}).Add<Image>("pier", 460);
  AddBalloons();
  AddParade();
  Scenery::Waves(*this, -470, Scenery::nearer);
  Scenery::Waves(*this, -620, Scenery::nearest);
  Scenery::Sunbeams(*this);
}

void GameLoadingScreen::AddBalloons() {
  for (int i = 0; i < balloonCount; ++i) {
    At(Centre, TopOfPost(i) - Vec2{0, 44}).Size(14, 96).Add<Panel>(Theme::wood);
    const auto knot = At(Centre, TopOfPost(i)).Size(2, 2).Add("Balloon");
    const auto string = knot->At(Centre).Size(4, 110).Add<Panel>(Surface{.top = white, .bottom = white});
    const auto skin = knot->At(Centre).Add<Image>("party-balloon", 214, Theme::bright[i % 7]);
    knot->Attach<Moving>(Moving::Way{.turn = 4, .seconds = 1.5f + .2f * (i % 3), .delay = .2f * i});
    _balloons.push_back({knot, string->object(), skin->object()});
  }
}

void GameLoadingScreen::AddParade() {
  const auto parade = At(Centre, {0, 42}).Size(1920, 1080).Add("Parade");
  const auto add = [&](const char* picture, Vec2 foot, float height, const Moving::Way& way) {
    parade->At(Centre, foot).Add<Image>("soft-shadow", height * .18f);
    const auto animal = parade->At(Centre, foot + Vec2{0, height * .46f}).Add<Image>(picture, height);
    animal->object().localScale({-1, 1, 1});
    animal->Attach<Moving>(way);
  };
  add("snail", {-830, -194}, 100, {.turn = 3, .seconds = .5f});
  add("hedgehog", {-590, -204}, 140, {.move = {0, 8}, .turn = 5, .seconds = .18f});
  add("rabbit", {-350, -196}, 200, {.move = {0, 22}, .turn = 6, .seconds = .24f});
  parade->At(Centre, {70, -222}).Add<Image>("soft-shadow", 64);
  parade->At(Centre, {70, 4}).Add<SkeletonAnimation>("puffin-side", 500)->SetAnimation("run", true);
  const auto dust = parade->At(Centre, {-20, -210}).Add<Particles>(ParticleStyles::dust);
  dust->order = 1;
  parade->Attach<RunningPellamLoadingController>()->dust = dust;
}

void GameLoadingScreen::Pose(float progress, float come, float gone) {
  for (size_t i = 0; i < _balloons.size(); ++i) {
    const Balloon& balloon = _balloons[i];
    const float air = Clamp01(progress * balloonCount - i);
    const float size = Blend(.22f, 1.f, air), length = Blend(44.f, 110.f, air);
    balloon.string->localScale({1, length / 110, 1});
    balloon.string->anchoredPosition({0, length / 2});
    balloon.skin->localScale(size);
    balloon.skin->anchoredPosition({0, length + size * 73});
    balloon.knot->anchoredPosition(TopOfPost(i) + Vec2{0, gone * (900 + 260 * float(i * 2 % 3))});
  }
  group->alpha = come * come * Clamp01((1 - gone) / .7f);
}

StoryLoadingScreen::StoryLoadingScreen() {
  const auto floor = _stage.AddFloor();
  _limelight = floor->At(Centre, {0, -20}).Add<Image>("limelight", 1800);
  _announcer = floor->At(Centre, {0, -336}).Size(2, 2).Add("Announcer");
  _announcer->At(Centre).Add<Image>("soft-shadow", 80);
  _announcer->At(Centre, {0, 306}).Add<Puffin>(620);
  _stage.valance->Attach<TintGroup>(Color{.5f, .4f, .5f, 1});
  _footlights = Fill().Add<Footlights>();
  _stage.Seat();
}

void StoryLoadingScreen::Pose(float progress, float come, float gone) {
  _footlights->Light(progress);
  const float closed = come * (1 - gone), lit = Clamp01((closed - .7f) / .3f);
  _stage.Open(1 - Eased(EaseType::EaseInOutSine, closed));
  _limelight->color = white.Alpha(lit);
  _announcer->localScale(Eased(EaseType::EaseOutBack, lit));
  group->alpha = Clamp01(closed / .25f);
}

}  // namespace Tandrel::Lessons
