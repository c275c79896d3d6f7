#pragma once

#include "engine/data/OrderedMap.h"
#include "minigame/models/rounds/MinigameVariableContentProvider.h"
#include "minigame/models/words/IGameWordsDirectorySource.h"
#include "minigame/ui/MinigameUI.h"

namespace Engine {
class Button;
class ScrollView;
class TextField;
}  // namespace Engine

namespace Tandrel {

/// Lets an adult type the words that a game is to play with. Submitting hands them to the current provider's
/// `GameWordsExplicitPopulator`, if it has one. Whoever adds this screen shows it, and hides it on
/// `onSubmit`.
class MinigameWordListCreatorUI : public MinigameUI {
 public:
  MinigameWordListCreatorUI();

  GameWordsDirectorySource gameWordsDatabase = OwnGameWords();

  Event<std::string> onAddToList, onRemoveFromList;
  Event<> onSubmit;  ///< Never raised while the list is empty.

  std::vector<std::string> wordList() const;
  /// Refuses a word that is listed, and one that the database doesn't know.
  bool TryAddWord(const std::string& word);
  void RemoveWord(const std::string& word);

 private:
  void OnShow() override;
  void AddTypedWord();
  void Submit();
  void Refresh();

  Needs<MinigameVariableContentProvider> _variableContentProvider{*this, Optional};
  Ref<TextField> _wordInputField;
  Ref<ScrollView> _list;
  Ref<Button> _submitButton;
  OrderedMap<std::string, Ref<Row>> _wordLookup;
};

}  // namespace Tandrel
