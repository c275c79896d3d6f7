#pragma once

#include "app-frame/screens/IScreen.h"
#include "app-frame/screens/ScreenKey.h"
#include "engine/core/Component.h"
#include "engine/data/OrderedMap.h"

namespace Zelmor {

/// Shows the screens of a scene, one alone or one on top of others, and lets only a fully shown screen take
/// input. It sits on their canvas:
///
///   auto screens = canvas->Attach<ScreenHandler>();
///   screens->screensLookup[lessonStart] = canvas->Fill().Add<LessonStartUI>();
///   screens->startingScreenKey = lessonStart;
///
/// An `onComplete` runs once, when the screen is fully shown or hidden. It never runs for a screen that is
/// shown already. If the opposite move interrupts the screen, it runs within that call or not at all.
class ScreenHandler : public Component {
 public:
  /// The screens by their keys. A template among them is replaced by a copy on the canvas at creation.
  OrderedMap<Ref<ScreenKey>, Ref<IScreen>> screensLookup;
  Ref<ScreenKey> startingScreenKey;

  /// The screen on top of the stack.
  Ref<IScreen> currentScreen() const;

  /// Hides all other screens and shows this one.
  void ShowScreen(const Ref<ScreenKey>& key, Event<> onComplete = {});
  template <class T>
  void ShowScreen(const Ref<ScreenKey>& key, const T& data, Event<> onComplete) {
    UpdateData(key, data);
    ShowScreen(key, std::move(onComplete));
  }
  /// Shows the screen on top of the others.
  void AppendScreen(const Ref<ScreenKey>& key, Event<> onComplete = {});
  template <class T>
  void AppendScreen(const Ref<ScreenKey>& key, const T& data, Event<> onComplete) {
    UpdateData(key, data);
    AppendScreen(key, std::move(onComplete));
  }

  void HideScreen(const Ref<ScreenKey>& key, Event<> onComplete = {}) {
    Hide(Find(key), std::move(onComplete));
  }
  void HideCurrentScreen(Event<> onComplete = {}) { Hide(currentScreen(), std::move(onComplete)); }
  /// Hides the screens from the top down.
  void HideAllScreen() { HideAllScreenExcept(nullptr); }
  void HideAllScreenExcept(const Ref<ScreenKey>& key);

 private:
  void OnCreate() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnDisabled() override;

  Ref<IScreen> Find(const Ref<ScreenKey>& key) const;
  void Attend(const Ref<IScreen>& screen);
  void Hide(const Ref<IScreen>& screen, Event<> onComplete);
  void Move(const Ref<IScreen>& screen, void (IScreen::*move)(), Subscription onComplete);
  template <class T>
  void UpdateData(const Ref<ScreenKey>& key, const T& data) {
    if (const Ref<IScreenOf<T>> screen = As<IScreenOf<T>>(Find(key))) screen->UpdateData(data);
  }

  std::vector<Ref<IScreen>> _screenStack;               // the top one first
  OrderedMap<Ref<IScreen>, Subscription> _completions;  // the `onComplete` of each screen's latest move
};

}  // namespace Zelmor
