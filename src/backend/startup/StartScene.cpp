#include "backend/startup/StartingSceneLoader.h"
#include "scenery/Logo.h"
#include "scenery/Moving.h"
#include "scenery/Sea.h"
#include "scenery/Ship.h"

namespace Tandrel {

static const AssetOf<SceneLoader> signIn("SignIn"), firstLaunch("FirstLaunch"), rememberMe("RememberMe");

SCENE(Start) {
  const auto canvas = scene.Add<Canvas>(Layer::Backdrop);
  Scenery::OpenSea(*canvas, -150);
  const auto voyage = canvas->At(Centre, {-260, -150}).Size(0, 0).Add<Visual>();
  voyage->Animate({.seconds = 3, .ease = EaseType::EaseOutSine, .step = [=](float share) {
                     voyage->object().anchoredPosition({-260 * (1 - share), -150});
                   }});
  const auto ship = voyage->At(Centre).Add<Ship>(std::vector<std::string>{"s", "a", "t", "p", "i", "n"});
  ship->object().localScale(.56f);
  ship->Attach<Moving>(Moving::Way{.move = {0, 6}, .turn = 1, .seconds = 1.6f});
  Scenery::Waves(*canvas, -390);
  Scenery::Waves(*canvas, -520, Scenery::nearer);
  Scenery::Sunbeams(*canvas);
  canvas->At(Centre, {0, 350}).Add<Logo>();

  const auto loader = scene.Add<StartingSceneLoader>();
  loader->defaultScene = signIn;
  loader->firstAppLaunchScene = firstLaunch;
  loader->rememberMeScene = rememberMe;
}

}  // namespace Tandrel
