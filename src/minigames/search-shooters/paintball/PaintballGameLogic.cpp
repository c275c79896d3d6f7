#include "minigames/search-shooters/paintball/PaintballGameLogic.h"

#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "minigames/search-shooters/paintball/Boat.h"

namespace Tandrel::Paintball {

static constexpr int pointCount = 30;
static constexpr float coverRadius = .8f;

static void SoundCover(const SceneObject& thing, const Ref<SFXAudioEvent>& bush,
                       const Ref<SFXAudioEvent>& rock) {
  if (thing.Get<Boat>()) return;  // a boat is named after its word
  if (thing.name().find("Bush") != std::string::npos) AudioChannel::Play(bush);
  if (thing.name().find("Rock") != std::string::npos) AudioChannel::Play(rock);
}

void PaintballGameLogic::OnEnableModule() {
  AimingGameLogic::OnEnableModule();
  Listen(onDiskUp, [this] { AudioChannel::Play(_audio->paintballShoot); });
  Listen(_gun->value()->onBulletHit, &PaintballGameLogic::OnGunBulletHit);
  Listen(_roamingAgents->onAgentArrived, &PaintballGameLogic::OnAgentArrived);
}

void PaintballGameLogic::SetupGame() {
  CleanupGame();
  _screenPoints->Generate(pointCount);
  _obstacles->Spawn(_screenPoints->shuffledOnScreenPoints());
}

void PaintballGameLogic::CleanupGame() {
  _obstacles->DespawnAll();
  _roamingAgents->Stop();
  targets->DespawnAll();
}

void PaintballGameLogic::SpawnTargets(const RoundElements& roundElements) {
  _roamingAgents->Stop();
  targets->DespawnAll();
  targets->Spawn(roundElements, _screenPoints->shuffledOffScreenPoints());
  MinigameTargets::Targets boats = targets->allTargets();
  Random::Shuffle(boats);  // or the right one would be the first to roam
  _roamingAgents->SetAgents(boats);
}

void PaintballGameLogic::SetupRound(const RoundElements& roundElements) {
  SpawnTargets(roundElements);
  _roamingAgents->SetPoints(_screenPoints->shuffledOnScreenPoints());
  _roamingAgents->MoveCollective({this, [this] { _roamingAgents->Roam(); }});
}

void PaintballGameLogic::SetupOnboardingRound(const RoundElements& roundElements) {
  SpawnTargets(roundElements);
  std::vector<Vec3> farthest = _screenPoints->shuffledOnScreenPoints();
  std::ranges::stable_sort(farthest, std::greater(), &Vec3::y);
  farthest.resize(std::min(farthest.size(), targets->allTargets().size()));
  _roamingAgents->SetPoints(farthest);
  _roamingAgents->MoveCollective();
}

void PaintballGameLogic::OnGunBulletHit(const BulletHitResult& hitResult) {
  AudioChannel::Play(_audio->objectHit);
  for (const Ref<SceneObject>& hit : hitResult.hits) SoundCover(*hit, _audio->bushHit, _audio->rockHit);
  Judge(hitResult.hits, hitResult.impactPoint);

  const Ref<Boat> boat = As<Boat>(hitTarget());
  if (!boat) return;
  if (boat->isRightTarget) {
    const Color paint = hitResult.bullet->Get<Sprite>()->color;
    boat->Soak(paint);
    onSailPainted(paint);
  } else {
    boat->Giggle();
    AudioChannel::Play(_audio->giggle);
  }
}

void PaintballGameLogic::OnAgentArrived(const Ref<SimpleAIAgent2D>& agent) {
  for (const Ref<Collider>& near : Physics::OverlapCircle(agent->object().position().xy(), coverRadius)) {
    SoundCover(near->object(), _audio->bushEnter, _audio->rockEnter);
  }
}

void PaintballGameLogic::StartMoveTargetsOffscreenRoutine(Event<> onAllOffscreen) {
  StopRoutine(_moveTargetsOffscreenRoutine);
  _moveTargetsOffscreenRoutine = StartRoutine(MoveTargetsOffscreen(std::move(onAllOffscreen)));
}

Routine PaintballGameLogic::MoveTargetsOffscreen(Event<> onAllOffscreen) {
  _roamingAgents->SetPoints(_screenPoints->shuffledOffScreenPoints());
  _roamingAgents->MoveCollective();

  // A boat that has stopped counts as gone, since a very wide screen may show the off-screen points.
  const auto isLeaving = [](const Ref<SimpleAIAgent2D>& boat) {
    const Rect seen = View::Current().area().Grown(Boat::widest / 2);
    return boat->state == SimpleAIAgent2D::State::Move && seen.Contains(boat->object().position().xy());
  };
  co_await While([=, this] { return std::ranges::any_of(_roamingAgents->agents(), isLeaving); });
  onAllOffscreen();
}

}  // namespace Tandrel::Paintball
