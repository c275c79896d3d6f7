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
  /// An agent moves on its turn with a probability of 0.5 minus this value.
  FloatReference agentMoveChance = .3f;

  Event<Agent> onAgentMove, onAgentArrived;

  const std::vector<Agent>& agents() const { return _agents; }
  /// Takes the `SimpleAIAgent2D` on each of these objects; an object without one is skipped.
  template <class T>
  void SetAgents(const std::vector<Ref<T>>& objects) {
    ClearAgents();
    for (const Ref<T>& object : objects) AddAgent(object->template Get<SimpleAIAgent2D>());
  }

  /// Replaces the points. All of them count as free, even where an agent stands.
  void SetPoints(const std::vector<Vec3>& points);
  const std::vector<Vec3>& freePoints() const { return _freePoints; }
  std::vector<Vec3> usedPoints() const;
  std::optional<Vec3> UseRandomFreePoint();
  void ReleasePoint(Vec3 point);

  // Each of these three ends the roaming or the collective move that is under way.
  void Roam();
  void MoveCollective(Event<> onCollectiveArrive = {});
  void Stop();

  /// The agent stays where it is if no point is free.
  void MoveAgentToRandomPoint(const Agent& agent);

 private:
  struct UsedPoint {
    Vec3 point;
    Agent agent = {};  ///< Empty when the game itself took the point.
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
