#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "library/common/BookContents.h"
#include "library/common/InteractiveImage.h"

namespace Engine {
class Button;
class Particles;
}  // namespace Engine

namespace Tandrel {

/// A question that the child answers by tapping a place in a picture, as often as it takes. Taps count once
/// it has been asked, and not during an answer to the last one.
class PictureQuestion : public Component {
 public:
  Ref<InteractiveImage> interactiveImage;
  Ref<SceneObject> pointer;  ///< Shows the right place after a wrong tap.
  Ref<Particles> cheer;      ///< Plays at that place after a right tap.
  Ref<Button> again;         ///< Asks the question once more. It shows while a tap is awaited.

  Event<bool> onTapped;  ///< Its argument is true for a right tap.
  Event<> onAnswered;    ///< Raised once the praise for a right tap has ended.

  /// Shows the picture and plays the question. The picture's outline marks the place to tap.
  void Ask(const Books::Assessment& assessment, PictureRef picture, Ref<RuntimeVOXAudioEvent> audioEvent);

 private:
  void OnEnabled() override;
  void OnClickIsInsideShape(bool isInside);
  void WaitForTap();
  void AskAgain();
  Routine Remind();

  Books::Assessment _assessment;
  Ref<RuntimeVOXAudioEvent> _audioEvent;
  RoutineHandle _reminding;
};

}  // namespace Tandrel
