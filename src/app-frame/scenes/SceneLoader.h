#pragma once

#include "engine/core/Scene.h"
#include "foundation/collections/CollectionAsset.h"

namespace Zelmor {

/// Thrown when no scene is registered under a loader's name.
class SceneLoadException : public Error {
  using Error::Error;
};

/// Loads and unloads one scene, so that a scene change can be handed around as an asset.
///
///   const AssetOf<SceneLoader> dashboard("ShipDashboard");
class SceneLoader : public Asset {
 public:
  std::string sceneName;  ///< Unset: the asset's own name.

  /// The loaded scene; empty while it isn't loaded.
  Ref<Scene> sceneInstance() const;

  /// Replaces every loaded scene. As with the next two, `onComplete` runs when the change is over.
  SceneOperationHandle LoadScene(Event<> onComplete = {});
  SceneOperationHandle LoadSceneAdditive(Event<> onComplete = {});
  SceneOperationHandle UnloadScene(Event<> onComplete = {});
  /// Does nothing while the scene isn't loaded.
  void SetSceneActive();

 private:
  void OnLoaded() override;
  void ValidateScene() const;
};

using SceneLoaderSet = RuntimeSet<Ref<SceneLoader>>;

}  // namespace Zelmor
