#include "minigames/cards-memory/grumpy-moles/DeveloperScreens.h"

#include "engine/data/Format.h"
#include "engine/ui/Button.h"

namespace Tandrel::ZiduZezudor {

static int Percent(float chance) { return int(std::nearbyint(chance * 100)); }

DebugStatsUI::DebugStatsUI(FloatReference happyMoleSpawnChance, FloatReference angryMoleSpawnChance)
    : _happyMoleSpawnChance(std::move(happyMoleSpawnChance)),
      _angryMoleSpawnChance(std::move(angryMoleSpawnChance)) {
  const Ref<Column> plate = At(TopRight, {0, -170}).Width(520).Add<Column>(Theme::card);
  _moleSpawnChanceText = plate->Add<Label>("", Theme::caption);
  _timerText = plate->Add<Label>("", Theme::caption);
}

void DebugStatsUI::OnFrame() {
  _moleSpawnChanceText->text(Format("Happy Mole: {0}%\nAngry Moles: {1}%", Percent(_happyMoleSpawnChance),
                                    Percent(_angryMoleSpawnChance)));
  _timerText->text(Format("Time Left: {0}s", _timer->timeSeconds()));
}

ZiduZezudorTimeTestUI::ZiduZezudorTimeTestUI() {
  const Ref<Column> plate = At(TopLeft, {160, 0}).Width(880).Add<Column>(Theme::card);
  _timerFill = plate->Add<ProgressBar>();
  for (Ref<Label>* text : {&_clockText, &_timePressedText, &_sinceLastHitText, &_timeAfterBoostText}) {
    *text = plate->Add<Label>("", Theme::caption);
  }
  plate->gap = Theme::tightGap;
  const Ref<Row> buttons = plate->Add<Row>();
  const auto offer = [&](const char* words, void (ZiduZezudorHotStreak::*strike)()) {
    const Ref<Button> button = buttons->Add<Button>(words, Theme::otherCompact);
    button->onClicked += {this, [=, this] {
                            UpdateHitTexts();
                            (*_hotStreak.*strike)();
                          }};
  };
  offer("Hit angry mole", &ZiduZezudorHotStreak::IncreaseStreak);
  offer("Hit happy mole", &ZiduZezudorHotStreak::EndStreak);
}

void ZiduZezudorTimeTestUI::OnEnableModule() {
  ShowDuring(_flow->gameStart);
  Listen(_hotStreak->onStreakActive, [this] {
    AtEndOfFrame(
        [this] { _timeAfterBoostText->text(Format("Time After Boost: {0}", _timer->timeSeconds())); });
  });
}

void ZiduZezudorTimeTestUI::OnPhysicsStep() {
  _timerFill->fillAmount = std::min(1.f, _timer->timeSeconds() / float(_timer->mainDuration.totalSeconds()));
  _clockText->text(Format("{0}", _timer->timeSeconds()));
}

void ZiduZezudorTimeTestUI::UpdateHitTexts() {
  _timePressedText->text(Format("Time When Pressed: {0}", _timer->timeSeconds()));
  _sinceLastHitText->text(Format("Time Since Last Hit: {0}", _hotStreak->timeSinceLastHitSeconds()));
}

}  // namespace Tandrel::ZiduZezudor
