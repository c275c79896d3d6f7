#include "minigames/cards-memory/grumpy-moles/Meadow.h"

#include "app-frame/scenery/Moving.h"
#include "engine/core/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "minigame/ui/actors/OnlyPuffin.h"

namespace Tandrel::ZiduZezudor {

constexpr float horizon = 322;

/// The game's clock: a sun that follows a dotted path down into the sea. Its object is the sky, which masks
/// it at the horizon.
class Sun : public Component {
 public:
  static constexpr float skyHeight = 400;

  Sun() {
    Attach<Mask>(0.f);
    for (int i = 0; i < dots; ++i) {
      _way.push_back(At(Bottom, PointAt(float(i) / dots))
                         .Size(15, 15)
                         .Add<Panel>(Surface{.top = Theme::sun, .radius = 99}));
    }
    _figure = At(Bottom, PointAt(0)).Add<SkeletonAnimation>("sun", size);
    _figure->rect().pivot = {.5f, .5f};
    _figure->SetAnimation("shine", true);
  }

  /// Eases the sun towards that share of its path. Call it every frame.
  void Follow(float share) {
    _share = Blend(_share, share, std::min(1.f, 4 * Time::delta()));
    _figure->object().anchoredPosition(PointAt(_share));
    for (int i = 0; i < dots; ++i) _way[i]->color.a = float(i) / dots > _share + .1f ? .9f : 0;
  }

  void Rejoice() {
    _figure->SetAnimation("rise");
    _figure->AddAnimation("shine", true);
  }

 private:
  static constexpr int dots = 14;
  static constexpr float size = 180;

  static Vec2 PointAt(float share) { return {Blend(-400.f, 260.f, share), 120 - 130 * share * share}; }

  Ref<SkeletonAnimation> _figure;
  std::vector<Ref<Panel>> _way;
  float _share = 0;
};

Meadow::Meadow() {
  At(Centre).Add<Image>("mole-island", 1500);
  _sun = At(Centre, {0, horizon + Sun::skyHeight / 2}).Size(1200, Sun::skyHeight).Add<Sun>();
  AddBoat();
  _dusk = At(Centre).Size(2600, 1500).Add<Panel>(Surface{.top = 0x14287A_rgb, .radius = 0});
  _dusk->color.a = 0;
  _leftPuffin = At(BottomLeft, {20, 16}).Add<Puffin>(350);
  _rightPuffin = At(BottomRight, {-20, 16}).Add<Puffin>(350);
  Add<OnlyPuffin>([this](bool isThere) { ShowPuffin(isThere); });
}

void Meadow::AddBoat() {
  At(Centre, {-525, 302}).Add<Image>("boat", 140)->Attach<Moving>(afloat);
  At(Centre, {-525, 243}).Size(118, 18).Add<Panel>(Surface{.top = 0x4FB5C0_rgb, .radius = 99});
  At(Centre, {-525, 253}).Size(122, 6).Add<Panel>(Surface{.top = white.Alpha(.8f), .radius = 99});
}

void Meadow::OnEnableModule() {
  Listen(MinigameVariables::isRightHanded->onValueChanged, [this](bool) { ShowPuffin(true); });
  ShowPuffin(true);
  Listen(_flow->handednessScreen->onVisit, [this] { ShowPuffin(false); });
  Listen(_flow->handednessScreen->onLeave, [this] { ShowPuffin(true); });

  const auto putStarsOut = [this] { _club->ShowStreak(0); };
  Listen(_flow->gameStart->onVisit, putStarsOut);
  Listen(_hotStreak->onStreakEnd, putStarsOut);
  Listen(_logic->onCorrectTarget, [this] {
    const int count = _hotStreak->streakCount();
    // A full streak has just been reset to 0.
    _club->ShowStreak(count > 0 ? count : _hotStreak->triggerCount);
    Cheer();
  });
  Listen(_hotStreak->onStreakActive, [this] { _sun->Rejoice(); });
  Listen(_flow->gameEnd->onVisit, &Meadow::Cheer);
}

void Meadow::OnFrame() {
  if (!_timer) return;
  const bool isDay = _timer->state() == MinigameTimerWithGracePeriod::State::MainDuration;
  _sun->Follow(isDay ? _timer->completionNormal() : 1);
  _dusk->color.a = Blend(_dusk->color.a, isDay ? 0 : .6f, std::min(1.f, 3 * Time::delta()));
}

void Meadow::ShowPuffin(bool value) {
  const bool isRightHanded = MinigameVariables::isRightHanded->value();
  _leftPuffin->SetActive(value && isRightHanded);
  _rightPuffin->SetActive(value && !isRightHanded);
}

void Meadow::Cheer() { (_leftPuffin->isActiveAndEnabled() ? _leftPuffin : _rightPuffin)->Cheer(); }

}  // namespace Tandrel::ZiduZezudor
