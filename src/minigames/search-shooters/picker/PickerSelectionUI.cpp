#include "minigames/search-shooters/picker/PickerSelectionUI.h"

namespace Tandrel::Picker {

PickerSelectionUI::PickerSelectionUI(Ref<Spawner> spawner) : _spawner(spawner) {
  _row = At(Centre, {0, -295}).Add<Visual>();
  Named("Bell").At(Left, {0, 42}).Add<IconButton>("order-bell")->onClicked +=
      {this, [this] { onBackButtonClicked(); }};
}

void PickerSelectionUI::InitializeGameElementSelections(const GameElementSet& gameElements) {
  DespawnSelections();
  for (const GameElementRef& element : gameElements) AddSelection(element, PhonemeKey::NONE);
  LayOut();
  onSelectionsInitialized();
}

void PickerSelectionUI::InitializePhonemeSelections(const std::vector<PhonemeKey>& phonemeKeys) {
  DespawnSelections();
  for (const PhonemeKey key : phonemeKeys) AddSelection(nullptr, key);
  LayOut();
  onSelectionsInitialized();
}

void PickerSelectionUI::AddSelection(GameElementRef gameElement, PhonemeKey phonemeKey) {
  const Ref<SelectionDisplay> display = _selectionItems.emplace_back(_spawner->Spawn<SelectionDisplay>());
  display->object().SetParent(_row->object(), false);
  display->SetContent(std::move(gameElement), phonemeKey);
  display->onSelectionDisplaySelected +=
      {this, [this](GameElementRef element, PhonemeKey key) { onSelectionDisplaySelected(element, key); }};
  display->onTappedWhileLocked += {this, [=, this] { onTappedWhileLocked(display); }};
}

// A lesson may write out more choices than the counter has room for; the row then shrinks.
void PickerSelectionUI::LayOut() {
  constexpr float room = 1840, gap = 30;
  if (_selectionItems.empty()) return;
  const float count = float(_selectionItems.size()), step = _selectionItems.front()->rect().size.x + gap;
  float x = -step * (count - 1) / 2;
  for (const Ref<SelectionDisplay>& display : _selectionItems) {
    display->object().anchoredPosition({x, 0});
    x += step;
  }
  _row->object().localScale(std::min(1.f, room / (step * count)));
}

void PickerSelectionUI::ShowFrom(size_t index) {
  if (index < _selectionItems.size())
    _selectionItems[index]->juice().Show([=, this] { ShowFrom(index + 1); });
}

void PickerSelectionUI::HideSelections() {
  for (const Ref<SelectionDisplay>& display : _selectionItems) display->juice().Hide();
}

void PickerSelectionUI::DespawnSelections() {
  for (const Ref<SelectionDisplay>& display : std::exchange(_selectionItems, {})) {
    display->juice().Hide([=, this] { _spawner->Despawn(display); });
  }
}

void PickerSelectionUIController::OnEnableModule() {
  Listen(_ui->onSelectionsInitialized, [this] {
    if (_ui->hideOnPrompt) return;
    ShowLocked();
    _ui->ShowSelections();
  });
  Listen(_flow->roundPrompt->onVisit, &PickerSelectionUIController::OnPrompt);
  Listen(_flow->roundPrompt->onResume, &PickerSelectionUIController::OnPrompt);
  Listen(_flow->roundStart->onResume, &PickerSelectionUIController::OnRoundStartResume);
  Listen(_flow->roundStart->onLeave, [this] { _ui->Hide(); });
  Listen(_flow->roundEnd->onVisit, [this] { _ui->DespawnSelections(); });
  for (const Ref<Node>& node : {_flow->gameEnd, _flow->gamePause, _flow->helpScreen}) {
    Listen(node->onVisit, [this] { _ui->Hide(); });
  }
  Listen(_ui->onBackButtonClicked, [this] {
    _ui->canvasGroup()->interactable(false);
    _flow->roundPrompt->Push();
  });
  Listen(_ui->onTappedWhileLocked, [this](Ref<SelectionDisplay> display) {
    if (_flow->roundPrompt->isCurrent()) _earlyPick = display;
  });
}

void PickerSelectionUIController::OnPrompt() {
  _earlyPick = nullptr;
  if (!_ui->hideOnPrompt) return ShowLocked();
  _ui->HideSelections();
  _ui->Hide();
}

void PickerSelectionUIController::OnRoundStartResume() {
  ShowLocked();
  if (_ui->hideOnPrompt) _ui->ShowSelections();
  _ui->canvasGroup()->interactable(!_inputCommitmentTracker->userHasCommittedAnInput());
  if (const Ref<SelectionDisplay> display = std::exchange(_earlyPick, nullptr))
    display->After(0, [=] { display->Click(); });
}

void PickerSelectionUIController::ShowLocked() {
  if (!_ui->isShown()) _ui->Show();
  _ui->canvasGroup()->interactable(false);
}

}  // namespace Tandrel::Picker
