#include "minigames/cards-memory/egg-bounce/RiziMinigameHUDUI.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::Rizi {

namespace {

constexpr float tubeHeight = 520, corkY = 295;
constexpr Color cork = 0xA8703A_rgb;

Surface Warm() { return {.top = 0xFF9A6C_rgb, .bottom = Theme::coral, .radius = 999}; }

void Bump(Component& thing) { Gestures::Bump(thing.object(), .4f, .5f); }

}  // namespace

RiziLivesDisplay::RiziLivesDisplay(int lives) {
  for (const float x : {-85, 85}) {
    At(Centre).Add<Line>(7.f, std::vector<Vec2>{{x, 15}, {x * .5f, 360}})->color = cork;
  }
  for (int i = 0; i < lives - 1; ++i) {
    _lifeSprites.push_back(
        At(Centre, {(i - (lives - 2) / 2.f) * 72, 42}).Add<Image>("spotted-egg", 88)->object());
  }
  At(Centre, {0, -10}).Add<Image>("nest", 95);
}

void RiziLivesDisplay::SetLife(int value) {
  for (int i = 0; i < int(_lifeSprites.size()); ++i) _lifeSprites[i]->SetActive(i < value - 1);
}

RiziScoreThermometer::RiziScoreThermometer(int maxScore) : _maxScore(maxScore) {
  _cork = At(Centre, {0, corkY})
              .Size(50, 62)
              .Add<Panel>(Surface{.top = 0xD9A066_rgb, .bottom = cork, .radius = 14});
  At(Centre).Size(100, tubeHeight + 40).Add<Panel>(Theme::brass);
  const Ref<Panel> glass = At(Centre).Size(62, tubeHeight).Add<Panel>(Theme::glass);
  _fill = glass->At(Bottom).Size(40, 0).Add<Panel>(Warm());
  for (int i = 0; i < 5; ++i) {
    glass->At(Centre, {14, -120 + i * 78.f})
        .Size(24, 6)
        .Add<Panel>(Surface{.top = Theme::ink.Alpha(.45f), .radius = 3});
  }
  const Ref<Panel> bulb = At(Centre, {0, -290}).Size(170, 170).Add<Panel>(Theme::brass);
  bulb->At(Centre).Size(140, 140).Add<Panel>(Warm());
  _scoreText = bulb->At(Centre).Add<Label>("0", TextStyle{.size = 68, .bold = true, .color = white});

  _breakVFX = At(Centre, {0, corkY}).Add<Particles>(ParticleStyles::firework);
  _steam = At(Centre, {0, corkY})
               .Add<Particles>(ParticleStyle{.colors = {white.Alpha(.7f)},
                                             .growth = 2.5f,
                                             .count = 14,
                                             .isEndless = true,
                                             .speed = 2,
                                             .spread = 40});
}

void RiziScoreThermometer::LieDown() {
  object().localAngles({0, 0, -90});
  _scoreText->object().localAngles({0, 0, 90});
}

void RiziScoreThermometer::SetScore(int value) {
  _scoreText->text(std::to_string(value));
  if (value > 0) Bump(*_scoreText);
  if (value < _maxScore) {
    _fillAmount = Blend(imageFillMinValue, 1.f, std::max(0, value) / float(_maxScore));
    _fill->rect().size.y = _fillAmount * tubeHeight;
  } else if (!std::exchange(_isThermometerBroken, true)) {
    BreakThermometer();
  }
}

void RiziScoreThermometer::BreakThermometer() {
  AudioChannel::Play(_pop);
  _breakVFX->Play();
  _steam->Play();
  _cork->Animate({.seconds = .9f,
                  .ease = EaseType::EaseOutCubic,
                  .step =
                      [this](float share) {
                        _cork->object().anchoredPosition({0, corkY + 500 * share});
                        _cork->object().localAngles({0, 0, 540 * share});
                      },
                  .onComplete = [this] { _cork->SetActive(false); }});
}

RiziPaddleHitCounter::RiziPaddleHitCounter() {
  At(Centre, {-50, 8}).Add<Image>("glow-worm-head", 96);
  _counterText = At(Centre, {55, 0}).Add<Label>("0", TextStyle{.size = 60, .bold = true, .color = white});
}

void RiziPaddleHitCounter::AddToCounter() {
  _counterText->text(std::to_string(++_counter));
  Bump(*_counterText);
}

void RiziMinigameHUDUI::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, &MinigameUI::Show);
  Listen(_flow->gameEnd->onVisit, &MinigameUI::Hide);
  Listen(_flow->gamePause->onVisit, &MinigameUI::Hide);
  Listen(_flow->gamePause->onLeave, [this] {
    const bool isTutorial = _flow->onBoardingStart->isOnStack() || _flow->onBoardingEnd->isOnStack();
    if (!isTutorial && !_flow->isSweeping()) Show();
  });
}

void RiziMinigameHUDUI::OnShow() {
  rightHandednessUI->SetActive(_handedness->isRightHanded());
  leftHandednessUI->SetActive(!_handedness->isRightHanded());
}

void RiziMinigameHUDUI::SetLife(int life) {
  for (const auto& display : GetAllBelow<RiziLivesDisplay>()) {
    if (display->isActiveAndEnabled()) display->SetLife(life);
  }
}

void RiziMinigameHUDUI::SetScore(int score) {
  for (const auto& thermometer : GetAllBelow<RiziScoreThermometer>()) {
    if (thermometer->isActiveAndEnabled()) thermometer->SetScore(score);
  }
}

void RiziMinigameHUDUI::AddToCounter() {
  if (const auto counter = GetBelow<RiziPaddleHitCounter>()) counter->AddToCounter();
}

}  // namespace Tandrel::Rizi
