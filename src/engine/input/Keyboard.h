#pragma once

#include <string>
#include <vector>

#include "engine/core/Ref.h"

namespace Engine {

/// A letter's or digit's key is its character in lower case: `Key('a')`.
enum class Key {
  Backspace = 8,
  Tab = 9,
  Return = 13,
  Escape = 27,
  Space = 32,
  Delete = 127,
  Home = 0x4000004A,
  End = 0x4000004D,
  Right = 0x4000004F,
  Left,
  Down,
  Up,
  KeypadEnter = 0x40000058,
  Control = 0x400000E0,
  RightControl = 0x400000E4,
  Back = 0x4000010E,  ///< A phone's back key.
};

/// A component that is typed into while it has the focus.
class IKeyHandler {
 public:
  virtual void OnFocus(bool hasFocus) = 0;
  virtual void OnText(const std::string& text) = 0;
  /// A word that an input method is still composing. The next draft, or the finished word, takes its place.
  virtual void OnDraft(const std::string& draft) = 0;
  virtual void OnKey(Key key) = 0;

 protected:
  ~IKeyHandler() = default;
};

/// The keys. What the window tells between two frames reaches the scene in the next one.
class Keyboard {
 public:
  static Keyboard& Current();

  /// Called again and again while the key is held.
  void Press(Key key) { _news.push_back({News::Press, key, {}}); }
  void Release(Key key) { _news.push_back({News::Release, key, {}}); }
  void Type(std::string text) { _news.push_back({News::Text, {}, std::move(text)}); }
  void Draft(std::string draft) { _news.push_back({News::Draft, {}, std::move(draft)}); }
  void TellScene();

  /// Whether the key was pressed in this frame.
  bool wentDown(Key key) const;
  bool isHeld(Key key) const;

  /// An on-screen keyboard comes up when something takes the focus, and its Return key says "Done".
  bool isOnScreen = false;

  const Ref<IKeyHandler>& focused() const { return _focused; }
  void Focus(const Ref<IKeyHandler>& handler);
  /// Whether the focus went elsewhere while a draft was shown, as when a window opens. The draft stays in its
  /// field, and the text that still comes for it is dropped until `ForgetDraft`.
  bool hasLeftDraft() const { return _hasLeftDraft; }
  void ForgetDraft() { _hasLeftDraft = false; }

 private:
  struct News {
    enum Kind { Press, Release, Text, Draft } kind;
    Key key;
    std::string text;
  };

  std::vector<News> _news;
  std::vector<Key> _held, _wentDown;
  Ref<IKeyHandler> _focused;
  bool _hasDraft = false, _hasLeftDraft = false;
};

}  // namespace Engine
