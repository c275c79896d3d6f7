#include "library/common/PictureQuestion.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Units.h"

namespace Tandrel {

void PictureQuestion::OnEnabled() {
  pointer->SetActive(false);
  interactiveImage->enabled(false);
  Listen(interactiveImage->onClickIsInsideShape, &PictureQuestion::OnClickIsInsideShape);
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
}

void PictureQuestion::OnClickIsInsideShape(bool isInside) {
  interactiveImage->enabled(false);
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
