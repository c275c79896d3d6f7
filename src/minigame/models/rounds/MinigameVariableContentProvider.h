#pragma once

#include "engine/core/Task.h"
#include "minigame/models/rounds/MinigameContentProvider.h"

namespace Tandrel {

/// Which kind of content the player has chosen: 0 for any words, 1 for a list of their own.
class MinigameContentMode : public MinigameModule {
 public:
  Event<int> onModeIndexChanged;

  int modeIndex() const { return _modeIndex; }
  void modeIndex(int value) { onModeIndexChanged(_modeIndex = value); }

 private:
  int _modeIndex = 0;
};

/// Stands for one of several providers, and changes it with the content mode. A provider that is chosen after
/// the game's content was loaded is loaded at once, and the game waits for it.
class MinigameVariableContentProvider : public MinigameContentProviderBase {
 public:
  /// One for each mode; each carries a provider.
  std::vector<Ref<SceneObject>> contentProviderTemplates;
  bool isSetupOnAwake = true;

  /// It stays among the templates, and counts from the next `Setup`.
  int contentProviderIndex() const;
  void contentProviderIndex(int value) { _contentProviderIndex = value; }
  Ref<MinigameContentProviderBase> contentProvider() const { return _contentProvider; }
  /// Puts a new provider in place of the present one. It has yet to be loaded.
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
  std::optional<Task<>> _loading;  ///< The latest.
  int _contentProviderIndex = 0;
};

}  // namespace Tandrel
