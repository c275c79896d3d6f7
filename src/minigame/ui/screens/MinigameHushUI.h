#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/Hush.h"
#include "minigame/ui/MinigameUI.h"

namespace Tandrel {

/// A screen over a game that waits. Its contents are built each time that it is shown, so they are never out
/// of date and cost nothing before.
class MinigameHushUI : public MinigameUI {
 protected:
  /// The drawing order of these screens, from back to front.
  enum Order { Question, Help, Pause };
  /// Something to choose, and the key of the recording that names it.
  struct Choice {
    Ref<Component> shown;
    std::string voice;
  };

  explicit MinigameHushUI(Order order = Question, bool dims = true);

  virtual void Build(Hush& hush) = 0;

  /// Makes a click on the button stop further input, run `store` and move the flow on from that node.
  void LeadOn(const Ref<Button>& button, const Ref<Node>& from, std::function<void()> store = {});
  /// Adds a back button that quits the game, for screens that come before the HUD and its pause button.
  void OfferWayBack(Hush& hush);

  /// Starts the screen's speech, and ends any earlier one. Hiding the screen ends it too.
  void Speak(Routine speech);
  /// Waits until the voice ends, however it ends. The speaker's beak moves meanwhile.
  Routine Say(Ref<VOXAudioEvent> voice, Ref<Puffin> speaker = {});
  /// Enlarges the thing for a moment.
  static void StepForward(const Ref<Component>& shown);
  /// Says each choice's name while it steps forward, for children who can't read.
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
