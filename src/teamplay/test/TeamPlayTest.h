#pragma once

#include "backend/test/BackEndTest.h"
#include "backend/test/RawClient.h"
#include "teamplay/search/SearchMultiplayerController.h"

namespace Tandrel::Multiplayer {

/// Another device of the family, which says what a test wants. Each step returns once the server has done it.
class ScriptedPeer {
 public:
  ScriptedPeer(int port, const Family& family, const std::string& name, int avatar = int(PhonemeKey::B));

  /// Answers all that has arrived since the last step.
  std::vector<JSONNode> Say(const std::string& message);
  /// Takes the boat with that emblem, and answers the room's description.
  JSONNode Join(const std::string& emblem, int maxPlayers = 8);

 private:
  RawClient _client;
  const Family _family;
};

/// An app whose clock stands while the room service is being asked.
class TeamPlayTest : public TestApp {
 protected:
  void Step();
  void Pass(float seconds);
  /// Fails with an InvalidOperationError after many minutes of real time.
  void PassUntil(const std::function<bool()>& condition);
  void Tap(const std::string& look);

  static bool IsIn(const std::string& scene);
  static bool IsInPhase(const std::string& phase);
  /// Whether these words are to be seen.
  static bool Shows(const std::string& text);
  /// Taps the boat of Team Lion once it is there, and waits for its room.
  void BoardTheLion();
  /// The round's wanted friend is the first.
  void TapTarget(size_t index);
};

}  // namespace Tandrel::Multiplayer
