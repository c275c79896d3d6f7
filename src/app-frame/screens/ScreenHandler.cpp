#include "app-frame/screens/ScreenHandler.h"

#include "engine/core/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

void ScreenHandler::OnCreate() {
  for (auto& [key, screen] : screensLookup) {
    if (!screen || screen->canvasGroup()->object().isInScene()) continue;
    const Ref<SceneObject> made = screen->canvasGroup()->object(), copy = Copy(made, object());
    copy->name(made->name());
    screen = copy->Get<IScreen>();
  }
}

void ScreenHandler::OnEnabled() {
  for (const auto& [key, screen] : screensLookup) {
    key->Register(this);
    if (screen) Attend(screen);
  }
}

/// Makes the screen active and interactable according to the stack, and keeps it so. It may have missed a
/// completion while the handler was disabled.
void ScreenHandler::Attend(const Ref<IScreen>& screen) {
  const Ref<CanvasGroup> group = screen->canvasGroup();
  const bool isShown = Contains(_screenStack, screen);
  group->interactable(isShown);
  group->SetActive(isShown);
  Listen(screen->onShow(), [=] {
    group->interactable(false);
    group->SetActive(true);
  });
  Listen(screen->onShowComplete(), [=] { group->interactable(true); });
  Listen(screen->onHide(), [=] { group->interactable(false); });
  Listen(screen->onHideComplete(), [=] { group->SetActive(false); });
}

void ScreenHandler::OnFirstFrame() {
  if (startingScreenKey) ShowScreen(startingScreenKey);
}

void ScreenHandler::OnDisabled() {
  for (const auto& [key, screen] : screensLookup) key->Deregister(this);
}

Ref<IScreen> ScreenHandler::Find(const Ref<ScreenKey>& key) const {
  const Ref<IScreen>* found = screensLookup.Find(key);
  return found ? *found : nullptr;
}

Ref<IScreen> ScreenHandler::currentScreen() const {
  const auto top =
      std::ranges::find_if(_screenStack, [](const Ref<IScreen>& screen) { return bool(screen); });
  return top == _screenStack.end() ? nullptr : *top;
}

void ScreenHandler::ShowScreen(const Ref<ScreenKey>& key, Event<> onComplete) {
  if (!Find(key)) return;
  HideAllScreenExcept(key);
  AppendScreen(key, std::move(onComplete));
}

void ScreenHandler::AppendScreen(const Ref<ScreenKey>& key, Event<> onComplete) {
  const Ref<IScreen> screen = Find(key);
  if (!screen || Contains(_screenStack, screen)) return;
  _screenStack.insert(_screenStack.begin(), screen);
  Move(screen, &IScreen::Show, screen->onShowComplete().Once(std::move(onComplete)));
}

void ScreenHandler::HideAllScreenExcept(const Ref<ScreenKey>& key) {
  const Ref<IScreen> kept = Find(key);
  for (const Ref<IScreen>& screen : std::vector(_screenStack)) {
    if (screen != kept) Hide(screen, {});
  }
}

void ScreenHandler::Hide(const Ref<IScreen>& screen, Event<> onComplete) {
  if (!Remove(_screenStack, screen) || !screen) return;
  Move(screen, &IScreen::Hide, screen->onHideComplete().Once(std::move(onComplete)));
}

/// Shows or hides the screen. The `onComplete` of its previous move may still run within this call, and is
/// dropped afterwards.
void ScreenHandler::Move(const Ref<IScreen>& screen, void (IScreen::*move)(), Subscription onComplete) {
  const Subscription before = std::exchange(_completions[screen], std::move(onComplete));
  ((*screen).*move)();
  if (before) before->Remove();
}

}  // namespace Zelmor
