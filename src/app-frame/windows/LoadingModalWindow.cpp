#include "app-frame/windows/LoadingModalWindow.h"

#include "app/scenery/Afloat.h"
#include "app/scenery/Porthole.h"
#include "engine/ui/Theme.h"

namespace Zelmor {

LoadingModalWindow::LoadingModalWindow() {
  const Ref<Column> column = At(Centre).Add<Column>();
  const Ref<Tandrel::RoundWindow> sea = column->Add<Tandrel::RoundWindow>(420);
  sea->At(Centre, {0, -10}).Add<Image>("sailboat", 200)->Attach<Tandrel::Afloat>();
  sea->At(Bottom, {0, -80}).Add<Image>("waves", 200, Theme::sea);
  _bar = column->Width(420).Add<ProgressBar>();
  _description = column->Add<Label>("", Theme::sign);
}

void LoadingModalWindow::SetContent(float loadingProgress, const std::string& description) {
  _bar->fillAmount = Clamp01(loadingProgress);
  _bar->SetActive(loadingProgress > 0);
  _description->text(shouldShowLoadingLogs ? description : "");
}

void LoadingModalWindow::OnEnabled() { Listen(App::Current().scenes.onUnloaded, &LoadingModalWindow::Hide); }

void LoadingModalWindowBuilder::Show() {
  _isShowing = true;
  ModalWindowBuilderBase::Show();
}

void LoadingModalWindowBuilder::Hide() {
  _isShowing = false;
  ModalWindowBuilderBase::Hide();
}

void LoadingModalWindowBuilder::Clear() {
  loadingProgress = 0;
  description.clear();
}

void LoadingModalWindowBuilder::UpdateLoadingProgress(float value) {
  loadingProgress = value;
  Refresh();
}

void LoadingModalWindowBuilder::UpdateDescription(std::string text) {
  description = std::move(text);
  Refresh();
}

void LoadingModalWindowBuilder::Refresh() {
  if (_isShowing) SetContent(*GetWindow());
}

}  // namespace Zelmor
