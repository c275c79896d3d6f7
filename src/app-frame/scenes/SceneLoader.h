#pragma once

#include "engine/core/Scene.h"
#include "foundation/collections/CollectionAsset.h"

namespace Zelmor {

/// The app has no scene to load under the name.
class SceneLoadException : public Error {
  using Error::Error;
};

/// Brings one scene in and takes it out; everything that changes scenes goes through such an asset.
///
///   const AssetOf<SceneLoader> dashboard("ShipDashboard");
class SceneLoader : public Asset {
 public:
  std::string sceneName;  ///< The asset's own name unless the content says otherwise.

  /// Nothing while the scene isn't loaded.
  Ref<Scene> sceneInstance() const;

  /// Replaces every loaded scene. Like the others, it tells when that is done.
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
