#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace Engine {

/// A tree of scene objects that comes and goes as a whole.
class Scene final : public Object, public Builder {
 public:
  explicit Scene(std::string name);
  ~Scene() override;

  const std::string& name() const { return _root.name(); }
  /// Unique for the run.
  int handle() const { return _handle; }
  bool isLoaded() const { return _isLoaded; }
  /// Its objects are being destroyed: nobody should move them elsewhere now.
  bool isLeaving() const { return _isLeaving; }
  SceneObject& root() { return _root; }
  const SceneObject& root() const { return _root; }

 private:
  friend class App;
  friend class Scenes;

  SceneObject& Carrier() override { return _root; }
  void Build(const std::function<void(Scene&)>& build);
  void TearDown();

  SceneObject _root;
  const int _handle;
  bool _isLoaded = false, _isLeaving = false;
};

/// A scene change under way.
struct SceneOperation {
  float progress = 0;
  bool isDone = false;  ///< True after a failure too.
  Ref<Scene> scene;     ///< What has been loaded.
  Event<> onCompleted;  ///< Not raised after a failure.
};
using SceneOperationHandle = std::shared_ptr<SceneOperation>;

/// A scene that the app knows by name: what SCENE registers. A second one of that name stops the program.
struct SceneEntry {
  SceneEntry(std::string name, void (*build)(Scene&));

  std::string name;
  void (*build)(Scene&);

  /// All of them by name; a scene's place here is its index.
  static const std::vector<SceneEntry>& all();
  static const SceneEntry* Find(std::string_view name);
};

/// Defines and registers a scene: SCENE(SignIn) { scene.Add<Screen>(); }
#define SCENE(Name)                                                      \
  static void Build##Name(Engine::Scene& scene);                         \
  static const Engine::SceneEntry sceneEntry##Name(#Name, &Build##Name); \
  static void Build##Name([[maybe_unused]] Engine::Scene& scene)

/// The scenes that are loaded. A change takes effect before the next frame's hooks; a scene that replaces
/// the others is made after they have gone.
class Scenes {
 public:
  Scenes();
  ~Scenes();

  SceneOperationHandle Load(const std::string& name);
  /// With `becomesActive` the scene is active before it is built, so the objects and sounds that its builder
  /// starts belong to it.
  SceneOperationHandle LoadBeside(const std::string& name, bool becomesActive = false);
  SceneOperationHandle Unload(const Ref<Scene>& scene);
  /// An empty scene beside the others, at once. It's active only while there are no others.
  Ref<Scene> Create(const std::string& name);

  const std::vector<std::unique_ptr<Scene>>& loaded() const { return _loaded; }
  Ref<Scene> Find(std::string_view name) const;
  /// Whether one has been loaded beside another. Those from `Create` don't count.
  bool hasSeveral() const;
  /// Where new objects without a parent go.
  Ref<Scene> active() const { return _active; }
  void active(const Ref<Scene>& scene);
  /// The scene that outlives all others; it exists before the first one is loaded.
  Scene& persistent() { return *_persistent; }

  Event<Ref<Scene>, Ref<Scene>> onActiveChanged;  ///< With the previous and the new active scene.
  Event<Ref<Scene>> onLoaded;
  Event<int> onUnloaded;  ///< The handle of the one that has gone.

 private:
  friend class App;

  SceneOperationHandle Queue(std::function<void(SceneOperation&)> change);
  void ApplyChanges();
  void TearDown(size_t index);
  Ref<Scene> Build(const std::string& name, bool becomesActive = false);
  void ChooseActive();
  void EndAll();

  std::unique_ptr<Scene> _persistent;
  std::vector<std::unique_ptr<Scene>> _loaded;
  Ref<Scene> _active;
  struct Change {
    SceneOperationHandle operation;
    std::function<void(SceneOperation&)> run;
  };
  std::vector<Change> _changes;
};

/// Keeps an object, with all below it, through every change of scene.
void KeepAcrossScenes(SceneObject& object);

/// Every T in a loaded scene, inactive ones included.
template <class T>
std::vector<Ref<T>> FindAll();
/// The first T that `FindAll` would give, or nothing.
template <class T>
Ref<T> FindAny();

}  // namespace Engine
