#pragma once

#include <optional>

#include "minigame/framework/MinigameModule.h"
#include "minigame/framework/motion/SimpleAI.h"

namespace Tandrel {

/// Sends agents about between points, never two to the same one: now and then one of them, or all at once.
class MinigameRoamingAIAgent2DGroup : public MinigameModule {
 public:
  using Agent = Ref<SimpleAIAgent2D>;

  FloatReference agentMoveSpeed = 2, agentCollectiveMoveSpeed = 4;
  FloatReference agentMoveFrequency = .5f;  ///< Seconds from one agent's turn to the next one's.
  FloatReference agentMoveChance = .3f;     ///< Its turn moves an agent with a chance of one half less this.

  Event<Agent> onAgentMove, onAgentArrived;

  const std::vector<Agent>& agents() const { return _agents; }
  /// Takes the agent beside each of them; one without is passed over.
  template <class T>
  void SetAgents(const std::vector<Ref<T>>& objects) {
    ClearAgents();
    for (const Ref<T>& object : objects) AddAgent(object->template Get<SimpleAIAgent2D>());
  }

  /// All are free, whoever stands there.
  void SetPoints(const std::vector<Vec3>& points);
  const std::vector<Vec3>& freePoints() const { return _freePoints; }
  std::vector<Vec3> usedPoints() const;
  std::optional<Vec3> UseRandomFreePoint();
  void ReleasePoint(Vec3 point);

  // Each of these ends the others.
  void Roam();
  void MoveCollective(Event<> onCollectiveArrive = {});
  void Stop();

  /// It stays while no point is free.
  void MoveAgentToRandomPoint(const Agent& agent);

 private:
  struct UsedPoint {
    Vec3 point;
    Agent agent = {};  ///< Nobody: the game took it.
  };

  void ClearAgents();
  void AddAgent(const Agent& agent);
  Routine RoamRoutine();
  Routine AwaitArrival(Event<> onArrived);

  std::vector<Agent> _agents;
  std::vector<Subscription> _listening;
  std::vector<Vec3> _freePoints;
  std::vector<UsedPoint> _usedPoints;
  RoutineHandle _routine;
};

}  // namespace Tandrel
