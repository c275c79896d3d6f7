#pragma once

#include "engine/ui/Label.h"
#include "teamplay/games/GameContentRepository.h"
#include "teamplay/games/GameFlow.h"

namespace Tandrel::Multiplayer {

/// Scenes show their overlays from this call until the connection ends.
void BeginPlayTesting();
bool IsPlayTesting();

/// A box of small lines at the left edge, written anew each frame.
class DebugOverlay : public MinigameModule {
 public:
  const std::string& text() const { return _label->text(); }

 protected:
  using Lines = std::vector<std::string>;

  /// In canvas units below the way back.
  explicit DebugOverlay(float top = 0);
  virtual Lines Describe() const = 0;

 private:
  void OnLateFrame() override;

  Ref<Label> _label;
};

/// The connection, the room and each flow of a game.
class DebugDisplayController : public DebugOverlay {
  Lines Describe() const override;
};

/// The connection, the lobby and the room in the zone.
class TPZDebugDisplayController : public DebugOverlay {
  Lines Describe() const override;
};

/// The targets of all rounds. The key A has the master client draw five more.
class SearchDebugController : public DebugOverlay {
 public:
  SearchDebugController() : DebugOverlay(240) {}

 private:
  void OnFrame() override;
  Lines Describe() const override;

  Needs<IGameContentRepository> _gameContentRepository{*this};
};

}  // namespace Tandrel::Multiplayer
