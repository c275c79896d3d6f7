#include "teamplay/games/NetworkTargets.h"

#include "engine/drawing/View.h"

namespace Tandrel::Multiplayer {

static void SetupGameTarget(GameTarget& target, const GameElementRef& element, bool isRight) {
  if (!element->name.empty()) {
    target.object().name(element->name);
  } else if (const std::string text = element->gPCText.text(); !text.empty()) {
    target.object().name(text + " - " + element->gPCText.phonemesString());
  } else if (element->image) {
    target.object().name(element->image->name);
  } else if (element->audio) {
    target.object().name(element->audio->name());
  }
  target.gameElement(element);
  target.isRightTarget = isRight;
  target.Refresh();
}

Ref<SceneObject> NetworkSpawner::SpawnServer(Vec3 position, Vec3 angles) const {
  if (!roomService().isMasterClient()) return nullptr;
  return NetworkView::Instantiate(GetTemplate(), position, angles, NetworkView::Owner::Room);
}

Ref<SceneObject> NetworkSpawner::SpawnClient(Vec3 position, Vec3 angles) const {
  return NetworkView::Instantiate(GetTemplate(), position, angles, NetworkView::Owner::LocalPlayer);
}

NetworkTargets::NetworkTargets(Ref<NetworkSpawner> spawner) : spawner(spawner) {
  _view->On("SetAllTargetsValidRPC", this, &NetworkTargets::SetAllTargetsValidRPC);
  _view->On("DespawnAllServerRPC", this, &NetworkTargets::DespawnAllServerRPC);
}

NetworkTargets::Targets NetworkTargets::Select(bool isRight) const {
  Targets selected = allTargets;
  std::erase_if(selected,
                [&](Ref<GameTarget> target) { return !target || target->isRightTarget != isRight; });
  return selected;
}

bool NetworkTargets::IsCorrectTarget(const Ref<SceneObject>& object) {
  const auto target = object->Get<GameTarget>();
  return target && target->isRightTarget;
}

bool NetworkTargets::HasCorrectTarget(const std::vector<Ref<SceneObject>>& objects) {
  return std::ranges::any_of(objects, IsCorrectTarget);
}

bool NetworkTargets::IsAllTargetsOffscreen() const {
  return std::ranges::none_of(allTargets, [](Ref<GameTarget> target) {
    return target && View::Current().area().Contains(target->object().position().xy());
  });
}

void NetworkTargets::SpawnServer(int roundIndex, const std::vector<Vec3>& points) {
  NetworkUtilities::RunIfMasterClient([&] {
    for (const auto& processor : std::vector(_requestProcessors))
      processor->OnSpawnServerRequest(roundIndex, points);
  });
}

void NetworkTargets::DespawnAllServer() {
  NetworkUtilities::RunIfMasterClient([&] {
    for (const Ref<GameTarget>& target : allTargets) {
      if (target) spawner->Despawn(target->object());
    }
    _view->CallAll("DespawnAllServerRPC");
  });
}

void NetworkTargets::SetAllTargetsValidRPC(bool value) {
  for (const Ref<GameTarget>& target : allTargets) {
    if (target) target->isRightTarget = value;
  }
}

void NetworkTargetMarker::OnCreate() {
  MinigameBehaviour::Get(scene().handle())
      ->GetModel<NetworkTargets>()
      ->allTargets.push_back(Get<GameTarget>());
}

NetworkTargetsRequestProcessor::NetworkTargetsRequestProcessor() {
  _view->On("SetupAllTargetsRPC", this, &NetworkTargetsRequestProcessor::SetupAllTargetsRPC);
}

void NetworkTargetsRequestProcessor::OnDisableModule() {
  if (_networkTargets) _networkTargets->RemoveRequestProcessor(this);
}

// Where there are fewer points than objects, the points are used again.
void NetworkTargetsRequestProcessor::OnSpawnServerRequest(int roundIndex, const std::vector<Vec3>& points) {
  const Target* first = _gameContentRepository->GetFirstTarget(roundIndex);
  if (!first) return Log::Warning("There is no round to spawn");
  for (size_t i = 0; i <= first->decoys.size(); ++i)
    _networkTargets->SpawnServer(points.empty() ? Vec3() : points[i % points.size()]);
  _view->CallAll("SetupAllTargetsRPC", roundIndex);
}

void NetworkTargetsRequestProcessor::SetupAllTargetsRPC(int roundIndex) {
  const Target* first = _gameContentRepository->GetFirstTarget(roundIndex);
  if (!first) throw InvalidDataError("There is no such round");
  const NetworkTargets::Targets& all = _networkTargets->allTargets;
  for (size_t i = 0; i < all.size() && i <= first->decoys.size(); ++i) {
    if (all[i]) SetupGameTarget(*all[i], i == 0 ? first->target : first->decoys[i - 1], i == 0);
  }
}

}  // namespace Tandrel::Multiplayer
