#pragma once

#include "minigame/models/MinigameInfo.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// Ends a game that has no score. The last words, letters or sounds that the child has found come down on
/// cards and are named, while the puffin cheers; where there are none, stars come instead.
class MinigameEndingUI : public MinigameHushUI {
 public:
  /// The flow controller calls this with the elements of each right answer. Elements without text are
  /// ignored.
  void Collect(const GameElementSet& elements);

 private:
  void OnEnableModule() override;
  void Build(Hush& hush) override;
  Ref<Button> LetDownCard(Hush& hush, int index);
  Routine Celebrate(Ref<Puffin> puffin, std::vector<Ref<Button>> cards);
  Routine NameCard(Ref<Component> card, GameElementRef element);

  Needs<MinigameInfo> _info{*this};
  GameElementSet _found;
};

}  // namespace Tandrel
