#include "engine/core/Scene.h"

#include <algorithm>

#include "engine/core/App.h"

namespace Engine {

Scene::Scene(std::string name) : _root(std::move(name)), _handle(App::Current().NextSceneHandle()) {
  _root._scene = this;
}

Scene::~Scene() = default;

void Scene::Build(const std::function<void(Scene&)>& build) {
  Assembly assembly;
  _isLoaded = true;
  if (build) Guard("scene " + name(), [&] { build(*this); });
  // Its components come alive in the tree's order, not in that of the builder's steps.
  App& app = App::Current();
  std::erase_if(app._fresh,
                [this](const Ref<Component>& component) { return component->object().isBelow(_root); });
  app._awaken.insert(app._awaken.begin(), _root);
}

void Scene::TearDown() {
  _isLeaving = true;
  _root.Leave();
  _isLoaded = false;
}

namespace {

std::vector<SceneEntry>& entries() {
  static std::vector<SceneEntry> entries;
  return entries;
}

}  // namespace

SceneEntry::SceneEntry(std::string name, void (*build)(Scene&)) : name(std::move(name)), build(build) {
  auto& all = entries();
  const auto place = std::ranges::lower_bound(all, this->name, {}, &SceneEntry::name);
  if (place != all.end() && place->name == this->name) Log::Fatal("Two scenes are called " + this->name);
  all.insert(place, *this);
}

const std::vector<SceneEntry>& SceneEntry::all() { return entries(); }

const SceneEntry* SceneEntry::Find(std::string_view name) {
  const auto found = std::ranges::find(entries(), name, &SceneEntry::name);
  return found == entries().end() ? nullptr : &*found;
}

Scenes::Scenes() = default;
Scenes::~Scenes() = default;

SceneOperationHandle Scenes::Queue(std::function<void(SceneOperation&)> change) {
  auto operation = std::make_shared<SceneOperation>();
  _changes.push_back({operation, std::move(change)});
  return operation;
}

SceneOperationHandle Scenes::Load(const std::string& name) {
  return Queue([=, this](SceneOperation& operation) {
    if (!SceneEntry::Find(name)) throw ArgumentError("There is no scene " + name, "name");
    while (!_loaded.empty()) TearDown(_loaded.size() - 1);
    operation.scene = Build(name);
  });
}

// Two fingers can leave a scene and load another beside it in the same frame. The second scene is then not
// loaded.
SceneOperationHandle Scenes::LoadBeside(const std::string& name, bool becomesActive) {
  std::vector<Ref<Scene>> hosts;
  for (const auto& scene : _loaded) hosts.push_back(scene.get());
  return Queue([=, this](SceneOperation& operation) {
    const auto isThere = [](const Ref<Scene>& host) { return bool(host); };
    operation.isDone = !hosts.empty() && std::ranges::none_of(hosts, isThere);
    if (!operation.isDone) operation.scene = Build(name, becomesActive);
  });
}

SceneOperationHandle Scenes::Unload(const Ref<Scene>& scene) {
  return Queue([=, this](SceneOperation& operation) {
    const auto found =
        std::ranges::find(_loaded, scene.Get(), [](const auto& loaded) { return loaded.get(); });
    operation.isDone = found == _loaded.end();  // it has gone in the same frame
    if (operation.isDone) return;
    TearDown(found - _loaded.begin());
    ChooseActive();
  });
}

Ref<Scene> Scenes::Create(const std::string& name) {
  Scene& scene = *_loaded.emplace_back(std::make_unique<Scene>(name));
  scene.Build(nullptr);
  ChooseActive();
  return scene;
}

Ref<Scene> Scenes::Build(const std::string& name, bool becomesActive) {
  const SceneEntry* entry = SceneEntry::Find(name);
  if (!entry) throw ArgumentError("There is no scene " + name, "name");
  Scene& scene = *_loaded.emplace_back(std::make_unique<Scene>(name));
  if (becomesActive) active(scene);
  ChooseActive();
  scene.Build(entry->build);
  onLoaded(scene);
  return scene;
}

void Scenes::TearDown(size_t index) {
  const int handle = _loaded[index]->handle();
  _loaded[index]->TearDown();
  const std::unique_ptr<Scene> untilReturn = std::move(_loaded[index]);
  _loaded.erase(_loaded.begin() + index);
  untilReturn->Vanish();
  onUnloaded(handle);
}

Ref<Scene> Scenes::Find(std::string_view name) const {
  const auto found =
      std::ranges::find(_loaded, name, [](const auto& scene) -> std::string_view { return scene->name(); });
  return found == _loaded.end() ? nullptr : found->get();
}

/// The active scene stays active, unless it is only an empty one from `Create`.
static constexpr auto isProper = [](const auto& scene) { return SceneEntry::Find(scene->name()) != nullptr; };

bool Scenes::hasSeveral() const { return std::ranges::count_if(_loaded, isProper) > 1; }

void Scenes::ChooseActive() {
  if (_loaded.empty() || (_active && isProper(_active))) return;
  const auto proper = std::ranges::find_if(_loaded, isProper);
  active(proper == _loaded.end() ? *_loaded.front() : **proper);
}

void Scenes::active(const Ref<Scene>& scene) {
  if (_active == scene) return;
  const Ref<Scene> before = std::exchange(_active, scene);
  onActiveChanged(before, scene);
}

void Scenes::ApplyChanges() {
  for (const auto& [operation, run] : std::exchange(_changes, {})) {
    Guard("scene change", [&] {
      run(*operation);
      if (!operation->isDone) operation->progress = 1;
    });
    operation->isDone = true;
    if (operation->progress == 1) operation->onCompleted();
  }
}

void Scenes::EndAll() {
  while (!_loaded.empty()) TearDown(_loaded.size() - 1);
  if (_persistent) _persistent->TearDown();
}

void KeepAcrossScenes(SceneObject& object) { object.SetParent(App::Current().scenes.persistent().root()); }

}  // namespace Engine
