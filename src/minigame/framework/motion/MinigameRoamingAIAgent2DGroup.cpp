#include "minigame/framework/motion/MinigameRoamingAIAgent2DGroup.h"

#include "foundation/collections/ListExtensions.h"
#include "foundation/tools/RandomUtility.h"

namespace Tandrel {

static bool IsWalking(const Ref<SimpleAIAgent2D>& agent) {
  return agent && agent->isActiveAndEnabled() && agent->state == SimpleAIAgent2D::State::Move;
}

void MinigameRoamingAIAgent2DGroup::ClearAgents() {
  for (const Subscription& handler : std::exchange(_listening, {})) handler->Remove();
  _agents.clear();
}

void MinigameRoamingAIAgent2DGroup::AddAgent(const Agent& agent) {
  if (!agent) return;
  _agents.push_back(agent);
  _listening.push_back(agent->onMove.Add({this, [=, this] { onAgentMove(agent); }}));
  _listening.push_back(agent->onArrived.Add({this, [=, this] { onAgentArrived(agent); }}));
}

void MinigameRoamingAIAgent2DGroup::SetPoints(const std::vector<Vec3>& points) {
  _freePoints = points;
  _usedPoints.clear();
}

std::vector<Vec3> MinigameRoamingAIAgent2DGroup::usedPoints() const {
  const auto points = _usedPoints | std::views::transform(&UsedPoint::point);
  return {points.begin(), points.end()};
}

std::optional<Vec3> MinigameRoamingAIAgent2DGroup::UseRandomFreePoint() {
  if (_freePoints.empty()) return {};
  Random::Shuffle(_freePoints);
  return _usedPoints.emplace_back(TakeLast(_freePoints)).point;
}

void MinigameRoamingAIAgent2DGroup::ReleasePoint(Vec3 point) {
  const auto used = std::ranges::find(_usedPoints, point, &UsedPoint::point);
  if (used == _usedPoints.end()) return;
  _usedPoints.erase(used);
  _freePoints.push_back(point);
}

void MinigameRoamingAIAgent2DGroup::MoveAgentToRandomPoint(const Agent& agent) {
  if (_freePoints.empty()) return;
  // The agent's own point is looked up by its holder: since the last `SetPoints`, its destination may have
  // been given to another agent.
  const auto held = std::ranges::find_if(_usedPoints, [&](const UsedPoint& used) {
    return used.agent ? used.agent == agent : used.point.xy() == agent->destination;
  });
  const std::optional<Vec3> left = held == _usedPoints.end() ? std::nullopt : std::optional(held->point);
  const Vec3 taken = *UseRandomFreePoint();
  _usedPoints.back().agent = agent;
  if (left) ReleasePoint(*left);
  agent->Move(taken);
}

void MinigameRoamingAIAgent2DGroup::Stop() {
  StopRoutine(_routine);
  for (const Agent& agent : std::vector(_agents)) {
    if (agent) agent->Stop();
  }
}

void MinigameRoamingAIAgent2DGroup::Roam() {
  Stop();
  _routine = StartRoutine(RoamRoutine());
}

Routine MinigameRoamingAIAgent2DGroup::RoamRoutine() {
  while (true) {
    for (size_t i = 0; i < _agents.size(); ++i) {
      if (const Agent agent = _agents[i]) {
        agent->moveSpeed = agentMoveSpeed;
        if (RandomUtility::CoinToss(true, false, agentMoveChance) && !IsWalking(agent)) {
          MoveAgentToRandomPoint(agent);
        }
      }
      co_await Seconds(agentMoveFrequency);
    }
    co_await Seconds(agentMoveFrequency);
  }
}

void MinigameRoamingAIAgent2DGroup::MoveCollective(Event<> onCollectiveArrive) {
  Stop();
  for (const Agent& agent : std::vector(_agents)) {
    if (!agent) continue;
    agent->moveSpeed = agentCollectiveMoveSpeed;
    MoveAgentToRandomPoint(agent);
  }
  _routine = StartRoutine(AwaitArrival(std::move(onCollectiveArrive)));
}

Routine MinigameRoamingAIAgent2DGroup::AwaitArrival(Event<> onArrived) {
  while (std::ranges::any_of(_agents, IsWalking)) co_await NextFrame();
  co_await NextFrame();
  onArrived();
}

}  // namespace Tandrel
