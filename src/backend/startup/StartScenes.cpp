#include "app-frame/forms/Form.h"
#include "app-frame/scenery/Logo.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ship.h"
#include "app-frame/scenery/Ways.h"
#include "app-frame/scenes/LoadingOperator.h"
#include "backend/account/calls/AccountVariables.h"
#include "backend/analytics/AnalyticsEvent.h"
#include "backend/analytics/FirstAppLaunchTrigger.h"
#include "backend/analytics/SceneNameVariable.h"
#include "backend/startup/DeviceSetup.h"
#include "backend/startup/StartingSceneLoader.h"

namespace Tandrel {

static const AssetOf<SceneLoader> signIn("SignIn"), firstLaunch("FirstLaunch"), rememberedUser("RememberMe");
static const AssetOf<AssetSystemInitializer> content("Content");
static const AssetOf<AnalyticsEvent> firstLaunchEvent("First launch", [](AnalyticsEvent& event) {
  event.Define("App", {"FirstLaunch"}, "Started", {{"scene", StringReference(activeSceneName)}});
});

/// The thing comes to its place from so far to the right, or from the left if that is negative.
static void ComeIn(Visual& thing, float from, float seconds) {
  const Vec2 place = thing.object().anchoredPosition();
  thing.Animate(
      {.seconds = seconds,
       .ease = EaseType::EaseOutSine,
       .step = [&thing, place,
                from](float share) { thing.object().anchoredPosition(place + Vec2{from * (1 - share), 0}); },
       .isPrompt = true});
}

/// The ship sails in and comes to rest under the app's name, which stands so far from the screen's middle.
static Ref<Logo> AddArrival(Scene& scene, float place, float from, float seconds) {
  const auto canvas = scene.Add<Canvas>(Layer::Backdrop);
  Scenery::OpenSea(*canvas, -150);
  const auto voyage = canvas->At(Centre, {place, -150}).Size(0, 0).Add<Visual>();
  ComeIn(*voyage, from, seconds);
  const auto ship = voyage->At(Centre).Add<Ship>(std::vector<std::string>{"s", "a", "t", "p", "i", "n"});
  ship->object().localScale(.56f);
  ship->Attach<Moving>(Moving::Way{.move = {0, 6}, .turn = 1, .seconds = 1.6f});
  Scenery::Waves(*canvas, -390);
  Scenery::Waves(*canvas, -520, Scenery::nearer);
  Scenery::Sunbeams(*canvas);
  return canvas->At(Centre, {place, 350}).Add<Logo>();
}

SCENE(Start) {
  AddArrival(scene, 0, -260, 3);
  scene.Add<QualitySettingsManager>();
  const auto loading = scene.Add<LoadingOperator>();
  loading->loadables.push_back(content);
  loading->shouldLoadOnStart = true;
  const auto loader = scene.Add<StartingSceneLoader>();
  loader->defaultScene = signIn;
  loader->firstAppLaunchScene = firstLaunch;
  loader->rememberMeScene = rememberedUser;
}

SCENE(FirstLaunch) {
  // Ship and name stand in the middle when the splash ends, and make room for the card.
  constexpr float place = -430, seconds = .8f;
  ComeIn(*AddArrival(scene, place, -place, seconds), -place, seconds);
  const auto trigger = scene.Add<FirstAppLaunchTrigger>();
  trigger->isFirstAppLaunch = AccountVariables::isFirstStart;
  trigger->onFirstAppLaunch += [] {
    firstLaunchEvent->LogAnalyticsEvent();
    AccountVariables::isFirstStart->SetValueWithNotification(false);
  };
  const auto card = scene.Add<Screen>()->At(Centre, {510, 0}).Add<Form>("Welcome aboard");
  ComeIn(*card, 1200, seconds);
  card->Add<Label>(
      "The wind has blown the ship's\nletters away. Your child sails out\nto find them, and learns to "
      "read\non the way.",
      Theme::body);
  card->Add<Label>("First a grown-up makes an account, one\nfor the family, so that no progress is lost.",
                   Theme::caption);
  card->Add<Button>("Get started")->onClicked += To("Register");
}

}  // namespace Tandrel
