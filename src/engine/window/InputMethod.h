#pragma once

#include <SDL2/SDL_events.h>

#include <deque>
#include <string>

namespace Engine {

/// Tells the keyboard what an input method composes, as for Vietnamese or Korean. It shows a draft of each
/// word, and hands the word over only after the key or press that ends it. Such an event, and all that
/// follow, wait for the word here, but not for long.
class InputMethod {
 public:
  InputMethod();

  /// Switches it on while a field has the focus; to be called before the events of a frame are taken.
  void FollowFocus();
  /// The next event of this frame; answers no when there is none. Text goes to the keyboard by itself.
  bool Next(SDL_Event& event);

 private:
  bool TakeNext(SDL_Event& event);
  void TakeDraft(std::string draft);
  void TakeText(const SDL_Event& event);
  void ShowDraft();
  void Await();
  /// Without an answer in time, the draft becomes the word.
  void AskForWord();
  /// Whether the key that waits has typed this by itself, and the word is still to come.
  bool IsOfWaitingKey(const SDL_Event& text) const;

  std::string _draft, _shown;
  std::deque<SDL_Event> _waiting;
  bool _isAwaited = false, _isAsked = false;
  Uint32 _end = 0;
};

}  // namespace Engine
