#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/Hush.h"
#include "minigame/ui/MinigameUI.h"

namespace Tandrel {

/// A screen over a game that waits. It's built anew each time it's shown, so it's never out of date and
/// costs a game nothing before.
class MinigameHushUI : public MinigameUI {
 protected:
  /// What lies in front of what.
  enum Order { Question, Help, Pause };
  /// Something to choose, and the key of the recording that names it.
  struct Choice {
    Ref<Component> shown;
    std::string voice;
  };

  explicit MinigameHushUI(Order order = Question, bool dims = true);

  virtual void Build(Hush& hush) = 0;

  /// Has the button close the screen to fingers, store its answer and move the flow on.
  void LeadOn(const Ref<Button>& button, const Ref<Node>& from, std::function<void()> store = {});
  /// For a screen that comes before the game, and so before its pause button.
  void OfferWayBack(Hush& hush);

  /// Runs what the screen has to say in place of what it was saying. Hiding cuts it short.
  void Speak(Routine speech);
  /// Lasts as long as the voice, however that ends. The puffin's beak moves meanwhile.
  Routine Say(Ref<VOXAudioEvent> voice, Ref<Puffin> speaker = {});
  /// Has it swell for a moment.
  static void StepForward(const Ref<Component>& shown);
  /// Each choice steps forward while it's named, for those who can't read.
  Routine Name(std::vector<Choice> choices);
  Routine Ask(std::string question, std::vector<Choice> choices);

  Needs<MinigameFlow> flow{*this};

 private:
  void OnShow() final;
  void OnHide() final;
  void FallSilent();

  const bool _dims;
  Ref<Hush> _hush;
  RoutineHandle _speech;
  Ref<VOXAudioEvent> _voice;
};

}  // namespace Tandrel
