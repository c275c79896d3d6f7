#pragma once

#include "engine/core/Task.h"
#include "minigame/models/rounds/MinigameContentProvider.h"

namespace Tandrel {

/// Which content the player has chosen, as an index into the templates of the provider below.
class MinigameContentMode : public MinigameModule {
 public:
  /// The two modes that `MinigameContentModeUI` offers.
  enum { RandomWords, WordList };

  Event<int> onModeIndexChanged;

  int modeIndex() const { return _modeIndex; }
  void modeIndex(int value) { onModeIndexChanged(_modeIndex = value); }

 private:
  int _modeIndex = 0;
};

/// Stands in for one of several providers, and changes it with the `MinigameContentMode`. A provider that is
/// chosen after the game's content was loaded is loaded at once, and the game waits for it.
class MinigameVariableContentProvider : public MinigameContentProviderBase {
 public:
  /// One template for each content mode; each carries a provider.
  std::vector<Ref<SceneObject>> contentProviderTemplates;
  bool isSetupOnAwake = true;

  /// The template that the next `Setup` copies, clamped to the list.
  int contentProviderIndex() const;
  void contentProviderIndex(int value) { _contentProviderIndex = value; }
  Ref<MinigameContentProviderBase> contentProvider() const { return _contentProvider; }
  /// Replaces the present provider with a new one, which has yet to be loaded.
  void Setup();

  bool isOutOfRounds() const override { return !_contentProvider || _contentProvider->isOutOfRounds(); }
  bool isLoadingRounds() const override;
  Task<> LoadAsync() override;
  std::optional<RoundElements> GetNextRoundElements() override {
    return _contentProvider->GetNextRoundElements();
  }

 private:
  void OnEnableModule() override;
  const MinigameContentProviderBase& source() const override;

  Needs<MinigameContentMode> _contentMode{*this, Optional};
  Ref<MinigameContentProviderBase> _contentProvider;
  std::optional<Task<>> _loading;  ///< The latest load; empty before the first.
  int _contentProviderIndex = 0;
};

}  // namespace Tandrel
