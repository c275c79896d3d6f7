#pragma once

#include "engine/ui/Button.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameUI.h"
#include "minigames/search-shooters/assessment/office/PostOffice.h"

namespace Tandrel::ReadingAssessor {

/// Something on the post office's counter. It is out of sight under the pause and the help, and comes back
/// if it was there.
class CounterUI : public MinigameUI {
 public:
  /// Shows or hides it, unless it is so already.
  void Present(bool value);

 protected:
  void OnEnableModule() override;

  Needs<MinigameFlow> flow{*this};
  Needs<PostOffice> office{*this};
};

/// The opacity of things to tap while they take no taps.
constexpr float closedAlpha = .4f;

/// The answers to a question: two rubber stamps, with a tick and a cross. Pressing one closes both.
class RubberStamps : public Component {
 public:
  /// They stand on the counter below the place on which they print.
  explicit RubberStamps(Vec2 printsAt);

  Event<bool> onPressed;  ///< True for the tick.

  const Ref<Button>& button(bool isYes) const { return isYes ? _yes : _no; }
  bool isOpen() const { return _yes->interactable() && isActiveAndEnabled(); }
  void Open(bool value);

 private:
  Ref<Button> AddStamp(bool isYes);
  void Print(bool isYes);
  Vec2 HomeOf(bool isYes) const { return {_printsAt.x + (isYes ? -164 : 164), -372}; }

  const Vec2 _printsAt;
  const Ref<CanvasGroup> _look = Attach<CanvasGroup>();
  const Ref<Button> _yes, _no;
};

}  // namespace Tandrel::ReadingAssessor
