#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameHandedness.h"
#include "minigame/ui/MinigameUI.h"

namespace Engine {
class Label;
class Panel;
class Particles;
}  // namespace Engine

namespace Tandrel::Rizi {

/// A hanging nest with an egg for each life after the one in play.
class RiziLivesDisplay : public Component {
 public:
  explicit RiziLivesDisplay(int lives);

  void SetLife(int value);

 private:
  std::vector<Ref<SceneObject>> _lifeSprites;
};

/// Shows the score as heat. At `maxScore` the cork pops.
class RiziScoreThermometer : public Component {
 public:
  explicit RiziScoreThermometer(int maxScore = 100);

  float imageFillMinValue = .2f;

  float fillAmount() const { return _fillAmount; }
  bool isThermometerBroken() const { return _isThermometerBroken; }

  void SetScore(int value);
  /// Lays the thermometer on its side, with the number upright.
  void LieDown();

 private:
  void OnCreate() override { SetScore(0); }
  void BreakThermometer();

  const int _maxScore;
  const Ref<SFXAudioEvent> _pop = FindEffect("rizi-cork");
  Ref<Panel> _cork, _fill;
  Ref<Label> _scoreText;
  Ref<Particles> _breakVFX, _steam;
  float _fillAmount = 0;
  bool _isThermometerBroken = false;
};

/// Counts the hits of all paddles.
class RiziPaddleHitCounter : public Component {
 public:
  RiziPaddleHitCounter();

  void AddToCounter();
  /// The label keeps its old number until the next hit.
  void ResetCounter() { _counter = 0; }

 private:
  Ref<Label> _counterText;
  int _counter = 0;
};

/// Shows lives and score from the game's start to its end. The scene adds displays to this screen, or to
/// `leftHandednessUI` and `rightHandednessUI`; only active ones are updated.
class RiziMinigameHUDUI : public MinigameUI {
 public:
  const Ref<SceneObject> leftHandednessUI = Fill().Add("Left-handed"),
                         rightHandednessUI = Fill().Add("Right-handed");

  void SetLife(int life);
  void SetScore(int score);
  void AddToCounter();

 private:
  void OnEnableModule() override;
  void OnShow() override;

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameHandedness> _handedness{*this};
};

}  // namespace Tandrel::Rizi
