#include "app-frame/console/ScreenConsole.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace Zelmor {

ScreenConsole::ScreenConsole(int maxLogCount, float windowWidth)
    : _maxLogCount(maxLogCount), _windowWidth(windowWidth) {
  const Ref<Screen> screen = Add<Screen>();
  screen->Get<SortingGroup>()->layer = Layer::Modal;
  screen->Get<SortingGroup>()->order = INT32_MAX;
  _window = screen->At(TopRight).Add<Column>(Theme::list);  // leaves the middle of the screen free
  _window->align = Align::Fill;
  _speed = _window->Add<Label>("", Theme::caption);
  _log = _window->Grow().Add<ScrollView>();
  _log->content->gap = 4;
  _button = _window->Add<Button>("", Theme::secondary);
  _button->onClicked += {this, [this] { Minimize(!_isMinimized); }};
  Minimize(false);
}

Ref<ScreenConsole> ScreenConsole::Create(int maxLogCount, float windowWidth) {
  return App::Current()
      .scenes.persistent()
      .Named("Screen Console")
      .Add<ScreenConsole>(maxLogCount, windowWidth);
}

void ScreenConsole::OnEnabled() {
  _window->SetActive(true);
  _defaultLogHandler = Log::SetHandler(
      [this](LogKind kind, std::string_view text) { _news.push_back({kind, std::string(text)}); });
}

void ScreenConsole::OnDisabled() {
  _window->SetActive(false);
  Log::SetHandler(std::move(_defaultLogHandler));
}

void ScreenConsole::Minimize(bool value) {
  _isMinimized = value;
  _log->SetActive(!value);
  _button->label->text(value ? "Maximize" : "Minimize");
  RectTransform& rect = _window->rect();
  rect.anchorMin.y = value ? 1 : 0;  // at the top, or as high as the screen
  rect.anchoredPosition = value ? Vec2() : Vec2{-Theme::margin, -Theme::margin};
  rect.size = value ? Vec2() : Vec2{_windowWidth, -2 * Theme::margin};
}

void ScreenConsole::OnLateFrame() {
  _deltaTime += (Time::unscaledDelta() - _deltaTime) * .1f;
  _speed->text(Format("{0:0.0} ms ({1:0.} fps)", _deltaTime * 1000, 1 / std::max(_deltaTime, 1e-3f)));
  if (_news.empty()) return;
  for (const Message& message : std::exchange(_news, {})) Show(message);
  const auto& lines = _log->content->object().children();
  for (int i = 0; i < int(lines.size()) - _maxLogCount; ++i) lines[i]->Destroy();
  LayOutCanvases();
  _log->verticalNormalizedPosition(0);
}

void ScreenConsole::Show(const Message& message) {
  const bool isPlain = message.kind == LogKind::Log, isWarning = message.kind == LogKind::Warning;
  const Color back = isPlain                              ? Color()
                     : isWarning                          ? Theme::sun
                     : message.kind == LogKind::Exception ? Theme::ink
                                                          : Theme::wrong;
  const Ref<Column> line = _log->Add<Column>(Surface{.top = back, .radius = 10, .padding = {12, 4}});
  line->align = Align::Fill;
  const Ref<Label> label = line->Add<Label>(message.text, Theme::caption, Align::Start);
  label->color = isPlain || isWarning ? Theme::ink : white;
}

}  // namespace Zelmor
