#include "engine/core/App.h"
#include "engine/data/Format.h"
#include "engine/physics/Physics3D.h"
#include "engine/ui/Button.h"
#include "foundation/collections/ListExtensions.h"
#include "teamplay/playtest/DebugDisplays.h"
#include "teamplay/playtest/GameLauncher.h"
#include "teamplay/prototype/DOvaPlayerBehaviour.h"
#include "teamplay/rooms/ConnectionKeeper.h"

namespace Tandrel::Multiplayer::DOva {

namespace {

constexpr Vec2 onWater{.5f, .05f};

TEMPLATE(sharedSearchPlayer, DOvaPlayerBehaviour& player) {
  player.sail = player.Add<Sprite>("sailboat", 1.8f, onWater);
  player.camera = player.At({0, 4, -8}).Add<PerspectiveCamera>();
  player.camera->object().localAngles({12, 0, 0});
}

/// Launches this device's boat at one of the points.
class DOvaGameSceneManager : public Component {
 public:
  std::vector<Vec3> spawnPoints;

 private:
  void OnFirstFrame() override {
    if (roomService().inRoom())
      NetworkView::Instantiate(sharedSearchPlayer, RandomItem(spawnPoints), {},
                               NetworkView::Owner::LocalPlayer);
  }
};

/// Colours what a player selects, and removes what a player destroys.
class DOvaObjectsHandler : public Component {
 public:
  std::vector<Ref<DOvaObject>> objects;

 private:
  void OnEnabled() override {
    Listen(DOvaPlayerBehaviour::onCreate(), &DOvaObjectsHandler::OnDOvaPlayerCreate);
    Listen(_events.onEvent, &DOvaObjectsHandler::OnEvent);
    _events.AddCallbackTarget();
  }

  void OnDOvaPlayerCreate(DOvaPlayerBehaviour& created) {
    created.selectedObjectId->AddOnUpdateListener(
        {this, [this, player = Ref(created)](int id) { OnPlayerSelectedObjectIdUpdate(*player, id); }});
  }

  void OnPlayerSelectedObjectIdUpdate(const DOvaPlayerBehaviour& player, int value) {
    Log::Info("Player selected object id update");
    const Vec3 color = player.color->value();
    for (const Ref<DOvaObject>& selected : objects) {
      if (!selected || selected->id != value) continue;
      selected->Get<Sprite>()->color = {color.x, color.y, color.z, 1};
      Log::Info(Format("set {0} material color to: ({1:0.00}, {2:0.00}, {3:0.00})", selected->object().name(),
                       color.x, color.y, color.z));
    }
  }

  void OnEvent(int code, const JSONNode& content) {
    if (code != DOvaPlayerBehaviour::destroyEventCode) return;
    const size_t index = size_t(content["i"].integer());
    if (!content["i"].isWhole() || index >= objects.size())
      return Log::Warning("There is no such object to destroy");
    if (objects[index]) objects[index]->object().Destroy();
  }

  EventCallbacksListener _events;
};

void AddSeaInDepth(Scene& scene) {
  const auto sky = scene.Add<Canvas>(Layer::Backdrop);
  sky->Fill().Add<Panel>(Surface{.top = 0x7CCBF0_rgb, .bottom = white});
  const auto sea = scene.At({0, 0, 60}).Add<Panel>(Surface{.top = 0x8FD3EE_rgb, .bottom = Theme::sea});
  sea->size({900, 200});
  sea->layer = Layer::Backdrop;
  sea->object().angles({90, 0, 0});
  for (const Vec3 place : {Vec3{-40, 0, 70}, Vec3{45, 0, 85}})
    scene.At(place).Add<Sprite>("far-island", 11, onWater);
  scene.At({4, 0, 45}).Add<Sprite>("island", 10, onWater);
}

}  // namespace

SCENE(TeamSharedSearch) {
  scene.Add<ConnectionKeeper>();
  if (!roomService().inRoom()) return void(scene.Add<MultiplayerGameScenePlayTest>("TeamSharedSearch"));

  AddSeaInDepth(scene);
  const auto game = scene.Add<MinigameBehaviour>();
  game->Add<NetworkTemplates>(std::vector<Ref<SceneObject>>{sharedSearchPlayer})->areForPlayers = true;
  game->Add<DOvaGameSceneManager>()->spawnPoints = {{-3, 0, 0}, {-1, 0, 0}, {1, 0, 0}, {3, 0, 0}};
  const auto handler = game->Add<DOvaObjectsHandler>();
  for (int id = 0; id < 10; ++id) {
    const Vec3 place{4.5f * (id % 5 - 2) + 2.f * (id / 5), 0, 6.f + 7 * (id / 5) + id % 2 * 2};
    const auto swan = scene.Named(Format("Swan {0}", id)).At(place).Add<Sprite>("swan", 2, onWater);
    swan->Attach<BoxCollider3D>();
    handler->objects.push_back(swan->Attach<DOvaObject>(id));
  }
  game->Add<DebugDisplayController>();

  const auto screen = scene.Add<Screen>();
  screen->Named("Back").At(TopLeft).Add<IconButton>("back")->onClicked += &ConnectionKeeper::ReturnToShip;
  screen->At(Top)
      .Add<Row>(Theme::plate)
      ->Add<Label>("Arrow keys sail. A click paints a swan. E sends it away.", Theme::body);
}

}  // namespace Tandrel::Multiplayer::DOva
