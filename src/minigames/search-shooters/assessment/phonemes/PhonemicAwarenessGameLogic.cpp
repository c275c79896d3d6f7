#include "minigames/search-shooters/assessment/phonemes/PhonemicAwarenessGameLogic.h"
#include "app-frame/scenery/Moving.h"
#include "engine/drawing/DrawnArea.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/words/Words.h"
#include "minigames/search-shooters/assessment/office/Elements.h"

namespace Tandrel::ReadingAssessor {

constexpr float pictureSize = 230;

/// How far a picture's lowest drawn point lies above the edge of the square that holds it.
static float GapBelow(const Picture& picture) {
  const float height = std::min(pictureSize, pictureSize / picture.aspect());
  return (pictureSize - height) / 2 + DrawnArea(picture).min.y * height;
}

PhonemicAwarenessVisualPromptUI::PhonemicAwarenessVisualPromptUI() {
  constexpr Vec2 middle{340, -74};
  for (const int side : {0, 1}) {
    const float sign = side ? 1 : -1;
    const auto pan = At(Centre, middle + Vec2{sign * 268, 66}).Add<Image>("scales-pan", 180);
    pan->Attach<Moving>(Moving::Way{.move = {0, 12 * sign}, .seconds = 1.1f});
    _pictures[side] = pan->At(Bottom).Size(pictureSize, pictureSize).Add<Image>();
  }
  At(Centre, middle).Add<Image>("scales", 364);
  stamps = Fill().Add<RubberStamps>(middle);
  OfferStamps(false);
}

void PhonemicAwarenessVisualPromptUI::UpdateImages(const GameElement& left, const GameElement& right) {
  for (const int side : {0, 1}) {
    const GameElement& element = side ? right : left;
    _pictures[side]->picture(element.image);
    _pictures[side]->color = element.imageColor;
    constexpr float panHeight = 150;
    if (element.image) _pictures[side]->object().anchoredPosition({0, panHeight - GapBelow(*element.image)});
  }
}

void PhonemicAwarenessVisualPromptUI::Swell(int side) {
  const Ref<Image> picture = _pictures.at(side);
  picture->Animate(
      {.seconds = 1,
       .step = [=](float share) { picture->object().localScale(1 + .25f * std::sin(share * pi)); },
       .aspect = Aspect::Size});
}

void PhonemicAwarenessVisualPromptUI::OfferStamps(bool value) {
  stamps->SetActive(value);
  stamps->Open(value);
}

static bool ShareSound(const GPCText& a, const GPCText& b, int index) {
  return GameElement{.gPCText = a}.sounds().at(index) == GameElement{.gPCText = b}.sounds().at(index);
}

void PhonemicAwarenessGameLogic::OnEnableModule() {
  Listen(_ui->stamps->onPressed, &PhonemicAwarenessGameLogic::VerifyPlayerChoice);
}

int PhonemicAwarenessGameLogic::DetermineTargetPhonemeIndices() const {
  if (numberOfRoundsCompleted < 3 || numberOfRoundsCompleted >= roundsInAll) return 0;
  return numberOfRoundsCompleted < 6 ? 2 : 1;
}

void PhonemicAwarenessGameLogic::SetupRound(const Target& round, int phonemeIndex) {
  const GameElement &left = *round.target, &right = *First(round.decoys);
  _phonemeIndex = phonemeIndex;
  _isCurrentRoundCorrect = ShareSound(left.gPCText, right.gPCText, phonemeIndex);
  _ui->UpdateImages(left, right);
  _ui->OfferStamps(false);
  _ui->Present(true);
}

bool PhonemicAwarenessGameLogic::isDone() const {
  return numberOfRoundsCompleted >= roundsInAll || !_lives->Get(0)->isAlive();
}

void PhonemicAwarenessGameLogic::Close() { _ui->stamps->Open(false); }

void PhonemicAwarenessGameLogic::VerifyPlayerChoice(bool didAnswerAsCorrect) {
  const bool isRight = didAnswerAsCorrect == _isCurrentRoundCorrect, counts = !info->isOnboardingDue();
  if (counts) ++numberOfRoundsCompleted;
  Judge(isRight);
  if (counts && !isRight) _lives->Get(0)->count(_lives->Get(0)->count() - 1);
}

const std::vector<std::string> PhonemicAwarenessPairs::words = {
    "bag",  "bat", "bed",  "bell", "boat", "bus",  "cat", "coat", "cup",   "dog",   "duck", "fish", "fork",
    "goat", "hat", "leaf", "leg",  "map",  "moon", "pen", "pig",  "shark", "sheep", "sock", "sun",  "web"};

MinigameElementSet PhonemicAwarenessPairs::CreateRoundElements(int count) {
  MinigameElementSet rounds;
  for (; count > 0; --count) {
    const int index = _logic->DetermineTargetPhonemeIndices();
    const bool isMatch = _logic->DrawYes();
    std::optional<Target> pair = TakePair(index, isMatch);
    if (!pair) {
      Random::Shuffle(_unused = words);
      pair = TakePair(index, isMatch);
    }
    rounds.push_back({.targets = {pair.value()}});
  }
  return rounds;
}

std::optional<Target> PhonemicAwarenessPairs::TakePair(int phonemeIndex, bool isMatch) {
  const GameWords candidates = Words().Search(_unused);
  for (const GameWord* left : candidates) {
    for (const GameWord* right : candidates) {
      const auto share = [&](int index) {
        return ShareSound(left->pronunciation, right->pronunciation, index);
      };
      if (share(phonemeIndex) != isMatch || share(0) + share(1) + share(2) != 1) continue;
      std::erase(_unused, left->key);
      std::erase(_unused, right->key);
      Random::Shuffle(_unused);
      return Target{PicturedWord(*left), {PicturedWord(*right)}};
    }
  }
  return {};
}

}  // namespace Tandrel::ReadingAssessor
