#include "minigame/ui/screens/MinigameHushUI.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/juice/JuiceUIScreen.h"
#include "app-frame/scenery/PressedBySlides.h"

namespace Tandrel {

MinigameHushUI::MinigameHushUI(Order order, bool dims) : MinigameUI(Layer::Modal, order), _dims(dims) {
  Get<JuiceUIScreen>()->onHideComplete() += {this, [this] {
                                               if (_hush && !isShown()) _hush->object().Destroy();
                                             }};
}

void MinigameHushUI::OnShow() {
  if (_hush) _hush->object().Destroy();
  _hush = Fill().Add<Hush>(_dims);
  Build(*_hush);
}

void MinigameHushUI::OnHide() { FallSilent(); }

void MinigameHushUI::LeadOn(const Ref<Button>& button, const Ref<Node>& from, std::function<void()> store) {
  button->GetOrAttach<PressedBySlides>();
  button->onClicked += {this, [=, this] {
                          canvasGroup()->interactable(false);
                          if (store) store();
                          from->Next();
                        }};
}

void MinigameHushUI::OfferWayBack(Hush& hush) {
  hush.rect().padding = rect().padding;
  hush.Named("Back").At(TopLeft).Add<IconButton>("back")->onClicked += {flow->quit, &Node::Set};
}

void MinigameHushUI::Speak(Routine speech) {
  FallSilent();
  _speech = StartRoutine(std::move(speech));
}

void MinigameHushUI::FallSilent() {
  StopRoutine(_speech);
  if (const auto voice = std::exchange(_voice, {})) voice->Skip();
}

Routine MinigameHushUI::Say(Ref<VOXAudioEvent> voice, Ref<Puffin> speaker) {
  if (speaker) speaker->Talk();
  co_await AudioChannel::Say(_voice = voice);
  _voice = {};
  if (speaker) speaker->Rest();
}

void MinigameHushUI::StepForward(const Ref<Component>& shown) {
  shown->Animate({.seconds = .4f,
                  .ease = EaseType::EaseInOutSine,
                  .step = [shown](float share) { shown->object().localScale(1 + .12f * share); },
                  .pingPong = true});
}

Routine MinigameHushUI::Name(std::vector<Choice> choices) {
  for (const Choice& choice : choices) {
    StepForward(choice.shown);
    co_await Say(FindVoice(choice.voice));
    co_await Seconds(.2f);
  }
}

// A child who has missed the question would find no way on.
Routine MinigameHushUI::Ask(std::string question, std::vector<Choice> choices) {
  for (const double patience : {15, 30, 0}) {
    co_await Say(FindVoice(question));
    co_await Name(choices);
    co_await RealSeconds(patience);
  }
}

}  // namespace Tandrel
