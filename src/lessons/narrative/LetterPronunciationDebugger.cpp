#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Scene.h"
#include "lessons/narrative/LetterFigure.h"
#include "lessons/narrative/StoryPlaces.h"
#include "literacy/phonics/LetterLoadableSet.h"

namespace Tandrel::Lessons {

namespace {

const AssetOf<RuntimeVOXAudioEvent> voice("Letter pronunciation");

/// For developers: goes through the alphabet, to hear each letter and see its figure.
class LetterPronunciationDebugger : public Component {
 public:
  Event<LetterKey, PhonemeSequence> onSetLetterIntroContent;

  void Next() { Turn(1); }
  void Previous() { Turn(_letterKeys.size() - 1); }
  void Play() { AudioChannel::Play(voice, alphabet->Item(_letterKeys[_index]).audio); }

 private:
  void OnFirstFrame() override { Turn(0); }
  void Turn(size_t steps) {
    _index = (_index + steps) % _letterKeys.size();
    Play();
    onSetLetterIntroContent(_letterKeys[_index], alphabet->Item(_letterKeys[_index]).pronunciation);
  }

  const std::vector<LetterKey>& _letterKeys = LetterLoadableSet::Keys();
  size_t _index = 0;
};

}  // namespace

SCENE(LetterPronunciation) {
  const auto theatre = scene.Add<Canvas>(Layer::Backdrop)->Fill().Add<Theatre>();
  const auto figure = theatre->floor->At(Centre, Theatre::limelight).Size(2, 2).Add<LetterFigure>();
  const auto debugger = scene.Add<LetterPronunciationDebugger>();
  debugger->onSetLetterIntroContent += [=](LetterKey key, PhonemeSequence sounds) {
    figure->Show({{LetterKeyUtility::GetCharForLetterKey(key)}, sounds.front()});
  };

  const auto buttons = scene.Add<Screen>()->At(BottomRight).Add<Row>();
  buttons->Add<IconButton>("back")->onClicked += {debugger, &LetterPronunciationDebugger::Previous};
  buttons->Add<IconButton>("speaker")->onClicked += {debugger, &LetterPronunciationDebugger::Play};
  buttons->Add<IconButton>("next")->onClicked += {debugger, &LetterPronunciationDebugger::Next};
}

}  // namespace Tandrel::Lessons
