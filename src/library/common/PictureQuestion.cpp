#include "library/common/PictureQuestion.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Units.h"
#include "engine/ui/Button.h"

namespace Tandrel {

void PictureQuestion::OnEnabled() {
  pointer->SetActive(false);
  interactiveImage->enabled(false);
  again->SetActive(false);
  Listen(interactiveImage->onClickIsInsideShape, &PictureQuestion::OnClickIsInsideShape);
  Listen(again->onClicked, &PictureQuestion::AskAgain);
}

void PictureQuestion::Ask(const Books::Assessment& assessment, PictureRef picture,
                          Ref<RuntimeVOXAudioEvent> audioEvent) {
  _assessment = assessment;
  _audioEvent = audioEvent;
  interactiveImage->SetSprite(std::move(picture));
  AudioChannel::Play(_audioEvent, _assessment.questionAudio, {this, &PictureQuestion::WaitForTap});
}

void PictureQuestion::WaitForTap() {
  interactiveImage->enabled(true);
  pointer->SetActive(false);
  again->SetActive(true);
  _reminding = StartRoutine(Remind());
}

/// The child may answer before the question has been repeated to its end.
void PictureQuestion::AskAgain() { AudioChannel::Play(_audioEvent, _assessment.questionAudio); }

/// Repeats the question for a child who has missed it, at ever longer intervals.
Routine PictureQuestion::Remind() {
  for (float patience = 10;; patience *= 2) {
    co_await Seconds(patience);
    AskAgain();
  }
}

void PictureQuestion::OnClickIsInsideShape(bool isInside) {
  interactiveImage->enabled(false);
  again->SetActive(false);
  StopRoutine(_reminding);
  const Vec3 place = interactiveImage->GetShapeCenter() / canvasUnitsPerFieldUnit;
  if (isInside) {
    cheer->object().position(place);
    cheer->Play();
    AudioChannel::Play(_audioEvent, _assessment.correctAudio, {this, [this] { onAnswered(); }});
  } else {
    pointer->SetActive(true);
    pointer->position(place);
    AudioChannel::Play(_audioEvent, _assessment.incorrectAudio, {this, &PictureQuestion::WaitForTap});
  }
  onTapped(isInside);
}

}  // namespace Tandrel
