#include "minigame/models/rounds/MinigameVariableContentProvider.h"

#include "engine/core/Template.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

int MinigameVariableContentProvider::contentProviderIndex() const {
  return std::max(0, std::min(_contentProviderIndex, int(contentProviderTemplates.size()) - 1));
}

void MinigameVariableContentProvider::Setup() {
  if (_contentProvider) _contentProvider->object().Destroy();
  const Ref<SceneObject> original = ItemAt(contentProviderTemplates, contentProviderIndex());
  const Ref<SceneObject> copy = Copy(original, object());
  copy->name(original->name());
  populator = _contentProvider = copy->Get<MinigameContentProviderBase>();
  _contentProvider->onTargetHandedOut += {this, [this](GameElementRef target) { onTargetHandedOut(target); }};
}

const MinigameContentProviderBase& MinigameVariableContentProvider::source() const {
  if (_contentProvider) return *_contentProvider;
  return *this;
}

bool MinigameVariableContentProvider::isLoadingRounds() const {
  return (_loading && !_loading->isDone()) || (_contentProvider && _contentProvider->isLoadingRounds());
}

Task<> MinigameVariableContentProvider::LoadAsync() {
  return _loading.emplace(MinigameContentProviderBase::LoadAsync());
}

void MinigameVariableContentProvider::OnEnableModule() {
  if (_contentMode) {
    Listen(_contentMode->onModeIndexChanged, [this](int index) {
      contentProviderIndex(index);
      Setup();
      if (_loading) LoadAsync();
    });
  }
  if (isSetupOnAwake && !_contentProvider) Setup();
}

}  // namespace Tandrel
