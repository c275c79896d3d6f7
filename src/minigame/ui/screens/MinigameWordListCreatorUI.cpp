#include "minigame/ui/screens/MinigameWordListCreatorUI.h"

#include "app-frame/forms/Form.h"
#include "engine/data/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "minigame/models/words/GameWordsPopulator.h"

namespace Tandrel {

static constexpr float listHeight = 240;  // three words; with more, the form itself would scroll

MinigameWordListCreatorUI::MinigameWordListCreatorUI() : MinigameUI(Layer::Modal) {
  canvas()->Fill().Add<Panel>(Theme::tint);
  const Ref<Form> form = canvas()->At(Centre).Add<Form>("Your own words");
  _wordInputField = form->Add<TextField>("Word");
  form->Add<Button>("Add", Theme::otherCompact)->onClicked +=
      {this, &MinigameWordListCreatorUI::AddTypedWord};
  _list = form->Height(listHeight).Add<ScrollView>();
  _list->content->gap = Theme::tightGap;
  _submitButton = form->Add<Button>("Play with these");
  _submitButton->onClicked += {this, &MinigameWordListCreatorUI::Submit};
  Refresh();
}

std::vector<std::string> MinigameWordListCreatorUI::wordList() const {
  std::vector<std::string> words;
  for (const auto& [word, row] : _wordLookup) words.push_back(word);
  return words;
}

bool MinigameWordListCreatorUI::TryAddWord(const std::string& word) {
  const GameWordsDirectory* directory = gameWordsDatabase->data();
  if (_wordLookup.Find(word) || !directory || !directory->Find(word)) return false;
  const Ref<Row> row = _list->Add<Row>();
  row->Grow().Add<Label>(word, Theme::body, Align::Start);
  const Ref<Button> remove = row->Named("Remove " + word).Add<Button>("Remove", Theme::quiet);
  remove->onClicked += [=, this] {
    RemoveWord(word);
    onRemoveFromList(word);
  };
  _wordLookup.Add(word, row);
  Refresh();
  LayOutCanvases();
  _list->Show(row->object());
  return true;
}

void MinigameWordListCreatorUI::RemoveWord(const std::string& word) {
  if (const Ref<Row>* row = _wordLookup.Find(word)) (*row)->object().Destroy();
  _wordLookup.Remove(word);
  Refresh();
}

void MinigameWordListCreatorUI::OnShow() {
  gameWordsDatabase->LoadAsync();
  _wordInputField->Focus();
}

void MinigameWordListCreatorUI::AddTypedWord() {
  const std::string word(Trim(_wordInputField->text()));
  _wordInputField->text("");
  _wordInputField->Focus();
  if (TryAddWord(word)) {
    _wordInputField->Error("");
    onAddToList(word);
  } else if (!word.empty()) {
    const bool isListed = _wordLookup.Find(word);
    _wordInputField->Error(
        Format(isListed ? "\"{0}\" is on the list already." : "The games don't know \"{0}\".", word));
  }
}

void MinigameWordListCreatorUI::Submit() {
  if (_variableContentProvider && _variableContentProvider->contentProvider()) {
    const auto populator = _variableContentProvider->contentProvider()->Get<GameWordsExplicitPopulator>();
    if (populator) populator->words = wordList();
  }
  onSubmit();
}

void MinigameWordListCreatorUI::Refresh() { _submitButton->interactable(!_wordLookup.isEmpty()); }

}  // namespace Tandrel
