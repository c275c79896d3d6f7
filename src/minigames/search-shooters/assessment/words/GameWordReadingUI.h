#pragma once

#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigames/search-shooters/assessment/office/CounterUI.h"

namespace Tandrel::ReadingAssessor {

/// The prompt of the word games: a letter on the line, with the word on its front and room for a mark on its
/// back. Its button ends the prompt.
class EnvelopeUI : public CounterUI {
 public:
  static constexpr Vec2 middle{322, 90};

  EnvelopeUI();

  Ref<Button> nextButton;

  const std::string& word() const { return _word->text(); }
  void word(const std::string& value);
  float plainTextFontSize() const { return _fontSize; }
  /// Holds from the next time that the word is shown.
  void plainTextFontSize(float value) { _fontSize = value; }

  void ShowWord();
  void ShowBack();
  bool isWordShown() const { return isShown() && _isWordShown; }
  void ShowNextButton(bool value) { nextButton->SetActive(value); }

 private:
  void Turn(bool toWord);

  Ref<SceneObject> _letter, _front, _back;
  Ref<Label> _word;
  float _fontSize = 200;
  bool _isWordShown = false;
  double _wordShownAt = 0;
};

/// The answer screen of the word games.
class GameWordReadingUI : public CounterUI {
 public:
  enum class DisplayState { YesNo, NextButtonOnly, Clear };

  GameWordReadingUI();

  Ref<RubberStamps> stamps;
  Ref<Button> nextButton;  ///< Leads on within a tutorial, and clears the screen.

  void SetDisplayState(DisplayState state);
};

/// Asks "Is this the word?" and says the round's word.
class GameWordReadingAudio : public MinigameModule {
 public:
  Ref<AudioClip> currentRoundAudio;  ///< Nothing in a picture round.

  Event<> onAudioPromptStart, onAudioPromptFinish;

  /// From its beginning; does nothing without a word.
  void PlayIsThisTheWordPrompt();
  /// Ends the question without its finish.
  void StopPrompt() { StopRoutine(_question); }

 private:
  Routine Ask();

  Needs<PostOffice> _office{*this};
  RoutineHandle _question;
};

/// The bar of the word games. Its prompt button repeats the spoken question, and that and the help are live
/// only from the end of the question until the answer, and after the help.
class GameWordReadingHUDController : public MinigameHUDUI {
  void FollowPrompts() override;
  void OnPromptClicked() override;

  Needs<GameWordReadingAudio> _audio{*this};
  Needs<GameWordReadingUI> _wordReadingUI{*this};
};

}  // namespace Tandrel::ReadingAssessor
