#include "engine/input/Keyboard.h"

#include <algorithm>

#include "engine/core/App.h"

namespace Engine {

Keyboard& Keyboard::Current() { return RunState<Keyboard>(); }

bool Keyboard::wentDown(Key key) const { return std::ranges::count(_wentDown, key); }
bool Keyboard::isHeld(Key key) const { return std::ranges::count(_held, key); }

void Keyboard::TellScene() {
  _wentDown.clear();
  for (const News& news : std::exchange(_news, {})) {
    if (news.kind == News::Release) {
      std::erase(_held, news.key);
      continue;
    }
    if (news.kind == News::Press && !isHeld(news.key)) {
      _held.push_back(news.key);
      _wentDown.push_back(news.key);
    }
    Guard("key", [&] {
      if (!_focused) return;
      if (news.kind == News::Press) return _focused->OnKey(news.key);
      if (_hasLeftDraft) return;
      _hasDraft = news.kind == News::Draft && !news.text.empty();
      if (news.kind == News::Draft) {
        _focused->OnDraft(news.text);
      } else {
        _focused->OnText(news.text);
      }
    });
  }
}

void Keyboard::Focus(const Ref<IKeyHandler>& handler) {
  if (handler == _focused) return;
  const Ref<IKeyHandler> before = std::exchange(_focused, handler);
  if (std::exchange(_hasDraft, false)) _hasLeftDraft = true;
  if (before) before->OnFocus(false);
  if (_focused == handler && handler) handler->OnFocus(true);
}

}  // namespace Engine
