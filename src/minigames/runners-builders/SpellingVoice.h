#pragma once

#include "minigame/models/rounds/GameElement.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel {

/// What the games that put a word together say beside their prompts and praise. Each speech takes over from
/// the one before.
class SpellingVoice : public MinigameModule {
 public:
  /// Sounds the finished word out after the delay; `pointOut` gets the index of each piece as it is said.
  /// Answers how many seconds that takes, the delay included.
  float Review(GameElementRef word, float delay, std::function<void(int)> pointOut,
               std::function<void()> onComplete = {});
  /// Says the sound that the word needs next, a moment apart from the prompt that has just been said.
  void SayWanted(PhonemeKey sound, std::function<void()> pointOut);
  void Stop() { StopRoutine(_speech); }

 private:
  Routine ReviewRoutine(GameElementRef word, float delay, std::function<void(int)> pointOut,
                        std::function<void()> onComplete);

  Needs<MinigameAudio> _audio{*this};
  RoutineHandle _speech;
};

}  // namespace Tandrel
