#pragma once

#include "app-frame/scenery/NightDeck.h"
#include "engine/drawing/Particles.h"
#include "minigame/ui/actors/FireworksController.h"
#include "teamplay/search/SearchMultiplayerController.h"

namespace Tandrel::Multiplayer {

/// What there is to see and hear of the search. The bat says which friend is wanted; after each round that
/// friend comes down to the deck, where the five of them celebrate at the end.
class SearchSky : public MinigameModule {
 public:
  SearchSky();

  /// Asks for the wanted friend, while a round is open.
  void Prompt();

 private:
  void OnEnableModule() override;

  void OnGameStartVisit();
  void OnRoundEndVisit();
  void OnGameEndVisit();
  void OnTapped(Ref<GameTarget> target);
  Routine RepeatPrompt();
  Routine BringDown(Ref<SceneObject> seat, GameElementRef wanted, Vec3 from);
  /// The line, and then the friend's name and sound, if there is one.
  void Say(const std::string& line, const GameElementRef& named = {});
  GameElementRef wanted() const;

  Needs<IGameFlow> _flow{*this};
  Needs<IGameContentRepository> _rounds{*this};
  Needs<NetworkTargets> _targets{*this};
  Needs<SearchMultiplayerController> _controller{*this};

  const Ref<NightDeck> _deck;
  Ref<Particles> _sparkle;
  Ref<FireworksController> _fireworks;
  std::vector<Ref<SceneObject>> _seats;
  RoutineHandle _prompting;
  bool _hasFoundIt = false;
};

}  // namespace Tandrel::Multiplayer
