#include "engine/core/Scene.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Collider.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/ui/input/DefaultPlayPlayerInputUIController.h"
#include "minigame/ui/input/DiskMechanics.h"
#include "minigame/ui/input/LookingGlass.h"

namespace Tandrel {

namespace {

constexpr auto leftHand = InputOrientation::Left, rightHand = InputOrientation::Right;

struct Shot : Bullet {
  void Fire() override {}
  void Pause() override {}
  void Resume() override {}
};
TEMPLATE(shot, Shot&) {}

}  // namespace

class InputTest : public TestApp {
 protected:
  InputTest() {
    {
      const Assembly assembly;
      game = scene->Add<MinigameBehaviour>();
      info = game->Add<MinigameInfo>();
      info->hasOnBoarding = info->hasHandedness = false;
      flow = game->Add<MinigameFlow>();
      players = game->Add<MinigamePlayer>();
      players->players = {game->Add<MinigamePlayerData>(), game->Add<MinigamePlayerData>(),
                          game->Add<MinigamePlayerData>()};
      players->spawnPoints = {game->Add("Left"), game->Add("Right")};
      disks = game->Add<MinigameInputDiskUI>("hop");
      lollipops = game->Add<MinigameInputLollipopUI>();
      game->Add<MinigameAmbidextrousInputController>();
      mechanic = game->Add<DiskFinderMechanic>();
      game->Add<MinigameSpyglass>()->Attach<Spyglass>()->onTargetSearch +=
          [this](const SpyglassHit& hit) { searches.push_back(hit); };
    }
    left = disks->orientationLookup[leftHand];
    right = disks->orientationLookup[rightHand];
    lollipop = lollipops->orientationLookup[rightHand];
    disks->onDown += [this] { heard += "down "; };
    disks->onExecute += [this] { heard += "execute "; };
    disks->onUp += [this] { heard += "up "; };
    disks->onCutOff += [this] { heard += "cut "; };
    Run(1);
  }

  void GoTo(const Ref<Node>& node) {
    node->Set();
    Run(.1f);
  }
  void Aim(Finger& finger) {
    finger.Press(*right);
    Run(.3f);
    finger.MoveTo({2, -1});
  }
  bool isAiming() const { return lollipop->object().anchoredPosition().y > -1500; }
  std::string Heard() { return std::exchange(heard, ""); }

  const Ref<Scene> scene = Play([](Scene&) {});
  Ref<MinigameBehaviour> game;
  Ref<MinigameInfo> info;
  Ref<MinigameFlow> flow;
  Ref<MinigamePlayer> players;
  Ref<MinigameInputDiskUI> disks;
  Ref<MinigameInputLollipopUI> lollipops;
  Ref<DiskMechanic> mechanic;
  Ref<DiskUI> left, right;
  Ref<LollipopUI> lollipop;
  Finger finger, second{1};
  std::string heard;
  std::vector<SpyglassHit> searches;
};

TEST_F(InputTest, ADiskTellsATapFromAHoldAndHeedsOneFinger) {
  right->delay(1);
  finger.Press(*right);
  Run(.5f);
  second.Press(*right);
  second.Release();
  finger.Release();
  EXPECT_NEAR(right->hold(), .55f, .05f);
  Run(1);
  EXPECT_EQ(Heard(), "down up ");
  EXPECT_TRUE(searches.empty());

  finger.Press(*right);
  Run(.9f);
  EXPECT_EQ(Heard(), "down ");
  Run(2);
  finger.MoveTo({0, 0});
  finger.Release();
  EXPECT_EQ(Heard(), "execute up ");
}

TEST_F(InputTest, ASecondFingerTakesTheDiskOverOnceTheFirstLetsGo) {
  finger.Press(*right);
  second.Press(*right);
  EXPECT_EQ(Heard(), "down ");
  finger.Release();
  EXPECT_EQ(Heard(), "up down ");

  finger.Press(*right);
  disks->canvasGroup()->interactable(false);
  EXPECT_EQ(Heard(), "cut ");
  finger.Release();
  disks->canvasGroup()->interactable(true);
  disks->TakeRestingFingers();
  EXPECT_EQ(Heard(), "down ") << "The finger that held it is still there";
  second.Release();
  EXPECT_EQ(Heard(), "up ");
}

TEST_F(InputTest, TheLollipopIsAtTheFingerInTheSameFrameAndSearchesUnderItsRing) {
  lollipop->reticleAngle(0);
  const auto thing = scene->At({-3, 2.6f}).Add<CircleCollider>();
  const PictureRef plain = lollipop->reticleSprite();
  Aim(finger);
  EXPECT_LT(Length(lollipop->object().position() - Vec3(2, -1)), .001f);
  EXPECT_EQ(lollipop->reticleSprite(), plain);

  finger.MoveTo({-3, 0});
  EXPECT_EQ(lollipop->reticleSprite(), lollipop->reticleHitSprite);
  lollipop->shouldDetect = false;
  Run(.1f);
  EXPECT_EQ(lollipop->reticleSprite(), plain);

  finger.Release();
  ASSERT_EQ(searches.size(), 1u);
  EXPECT_EQ(searches[0].hits, std::vector{Ref(thing->object())});
  EXPECT_FALSE(isAiming());
}

TEST_F(InputTest, WhateverCutsAHoldOffTheNextOneActsOnce) {
  const struct {
    const char* name;
    std::function<void()> cut, mend;
  } cases[] = {
      {"pause", [&] { flow->gamePause->Push(); }, [&] { flow->gamePause->PopUntilRemoved(); }},
      {"help", [&] { flow->helpScreen->Push(); }, [&] { flow->helpScreen->PopUntilRemoved(); }},
      {"round's end", [&] { flow->roundEnd->Set(); }, [&] { flow->roundStart->Set(); }},
      {"focus", [&] { app.TellFocus(false); }, [&] { app.TellFocus(true); }},
      {"background", [&] { app.TellPause(true); }, [&] { app.TellPause(false); }},
      {"switched off", [&] { right->SetActive(false); }, [&] { right->SetActive(true); }},
  };
  GoTo(flow->roundStart);
  for (const auto& [name, cut, mend] : cases) {
    SCOPED_TRACE(name);
    searches.clear();
    Aim(finger);
    ASSERT_TRUE(isAiming());
    cut();
    Run(.5f);
    EXPECT_FALSE(isAiming());
    mend();
    Run(.5f);

    Aim(second);  // while the first finger still lies on the screen
    finger.Release();
    EXPECT_TRUE(isAiming());
    second.Release();
    EXPECT_EQ(Heard(), "down execute cut down execute up ");
    EXPECT_EQ(searches.size(), 1u);
  }

  finger.Press(*right);
  disks->canvasGroup()->interactable(false);
  Run(1);
  EXPECT_EQ(Heard(), "down cut ");
}

TEST_F(InputTest, AMechanicOrASceneThatGoesUnderTheFingerLeavesNothingBehind) {
  Aim(finger);
  mechanic->SetActive(false);
  EXPECT_FALSE(isAiming());
  mechanic->SetActive(true);
  finger.Release();
  EXPECT_TRUE(searches.empty());

  Aim(finger);
  Play([](Scene&) {});
  finger.Release();
  EXPECT_TRUE(searches.empty());
}

TEST_F(InputTest, TheShooterHomesOnTheNearestBodyOrFiresIntoTheDistance) {
  mechanic->SetActive(false);
  const auto gun = game->Add<MinigameGun>()->Attach<Gun>(MakeAsset<SimpleSpawner>("Shots", shot));
  game->Add<DiskShooterMechanic>();
  lollipop->detectionMode = LollipopUI::DetectionMode::ThreeD;
  lollipop->reticleAngle(0);
  const auto fire = [&] {
    Aim(finger);
    finger.Release();
    return gun->GetAllBelow<Shot>().back();
  };

  const Ref<Shot> miss = fire();
  EXPECT_FALSE(miss->isHoming);
  EXPECT_LT(Length(miss->start - Vec3(2, 1.6f)), .01f);
  EXPECT_LT(Length(miss->destination - Vec3(2, 1.6f, 995)), .01f);

  scene->At({2, 1.6f, 3}).Add<SphereCollider3D>();
  const auto near = scene->At({2, 1.6f, 1}).Add<SphereCollider3D>();
  gun->Attach<GunMuzzle>()->points = {scene->At({-7, -3}).Add("Muzzle")};
  const Ref<Shot> hit = fire();
  EXPECT_TRUE(hit->isHoming);
  EXPECT_EQ(hit->target, Ref(near->object()));
  EXPECT_EQ(hit->start, Vec3(-7, -3));
}

TEST_F(InputTest, TheRingFindsWhatIsSeenInItThroughATurnedPerspectiveCamera) {
  scene->At({30, 2, -4}).Add<PerspectiveCamera>()->object().angles({10, 70, 0});
  lollipop->detectionMode = LollipopUI::DetectionMode::ThreeD;
  lollipop->detectionDistance = 50;
  lollipop->reticleAngle(0);
  const View view = View::Current();
  const auto far = scene->At(view.Behind({2, 1.6f}, 30)).Add<SphereCollider3D>();
  const auto near = scene->At(view.Behind({2, 1.6f}, 12)).Add<SphereCollider3D>();
  scene->At(view.Behind({3, 1.6f}, 12)).Add<SphereCollider3D>();
  scene->At({2, 1.6f}).Add<SphereCollider3D>();
  Aim(finger);
  ASSERT_EQ(lollipop->hits().size(), 2u);
  EXPECT_EQ(lollipop->hits()[0].collider, near);
  EXPECT_EQ(lollipop->hits()[1].collider, far);
  finger.Release();
}

TEST_F(InputTest, OnePlayerKeepsOneSideAndTwoKeepBoth) {
  const auto sides = [&] {
    std::string there;
    for (const auto side : {leftHand, rightHand}) {
      const bool hasDisk = disks->orientationLookup[side]->isActiveAndEnabled();
      EXPECT_EQ(lollipops->orientationLookup[side]->isActiveAndEnabled(), hasDisk);
      if (hasDisk) there += side == leftHand ? "L" : "R";
    }
    return there;
  };
  const auto startAnew = [&] {
    GoTo(flow->roundStart);
    GoTo(flow->gameStart);
  };
  const auto tap = [&](const DiskUI& disk) {
    finger.Press(disk);
    finger.Release();
    return sides();
  };
  disks->Revert();
  const PictureRef own = FindPicture("slap");
  right->sprite(own);

  startAnew();
  EXPECT_EQ(right->sprite(), left->sprite());
  EXPECT_EQ(tap(*right), "R");
  startAnew();
  EXPECT_EQ(tap(*left), "L");

  players->playerCount(2);
  startAnew();
  EXPECT_EQ(right->sprite(), own);
  EXPECT_EQ(tap(*right), "LR");

  players->playerCount(1);
  disks->shouldBeAmbidextrous = true;
  startAnew();
  EXPECT_EQ(tap(*right), "LR");

  info->hasHandedness = true;
  game->Add<MinigameHandedness>()->isRightHanded(false);
  startAnew();
  EXPECT_EQ(sides(), "L");
  disks->SetOrientation(rightHand, true);
  EXPECT_EQ(sides(), "R");
}

TEST_F(InputTest, AThumbThatLiesOnADiskLeavesThePlayToTheOtherHand) {
  const auto play = [&](const DiskUI& disk) {
    second.Press(disk);
    Run(.3f);
    second.MoveTo({0, 0});
    EXPECT_TRUE(isAiming());
    second.Release();
  };
  for (const Ref<DiskUI>& lainOn : {left, right}) {
    GoTo(flow->roundStart);
    GoTo(flow->gameStart);
    finger.Press(*lainOn);
    Run(3);
    searches.clear();
    play(*right);
    play(*right);
    EXPECT_EQ(searches.size(), 2u);
    EXPECT_EQ(disks->disks(), std::vector{right});
    finger.Release();
  }
}

TEST_F(InputTest, TheShownRingTakesNoPressFromTheDiskUnderIt) {
  lollipop->AimAt(right->object().position());
  finger.Press(*right);
  EXPECT_EQ(Heard(), "down ");
  finger.Release();
}

TEST_F(InputTest, InputOpensAndClosesWithTheFlow) {
  const auto state = [&] {
    Run(.1f);
    return std::string(disks->isShown() ? "shown" : "hidden") + (left->IsInteractable() ? ", open" : "");
  };
  EXPECT_EQ(state(), "shown, open");
  flow->roundSetup->Set();
  EXPECT_EQ(state(), "shown");
  GoTo(flow->roundStart);

  using enum MinigamePromptMode;
  for (const auto& [mode, wasOpen, during, after] : {std::tuple{Audio, true, "shown", "shown, open"},
                                                     {Visual, false, "shown, open", "shown, open"},
                                                     {Custom, false, "shown", "shown"}}) {
    info->promptMode = mode;
    disks->canvasGroup()->interactable(wasOpen);
    flow->roundPrompt->Push();
    EXPECT_EQ(state(), during);
    flow->roundPrompt->PopUntilRemoved();
    EXPECT_EQ(state(), after);
  }

  for (const auto& [wasOpen, staysDisabled, after] :
       {std::tuple{true, false, "shown, open"}, {false, false, "shown"}, {true, true, "shown"}}) {
    disks->canvasGroup()->interactable(wasOpen);
    disks->shouldInputStayDisabled = staysDisabled;
    flow->gamePause->Push();
    EXPECT_EQ(state(), "hidden");
    flow->gamePause->PopUntilRemoved();
    EXPECT_EQ(state(), after);
  }
  flow->gameEnd->Set();
  EXPECT_EQ(state(), "hidden");
}

TEST_F(InputTest, EachPlayerKeepsTheirOwnControl) {
  players->playerCount(2);
  const auto control = [&](int player, int index) {
    return game->Add<DefaultPlayPlayerInputUIController>(player, index);
  };
  const auto first = control(0, 0), other = control(1, 0);
  EXPECT_FALSE(control(0, 1)->isActiveAndEnabled());
  EXPECT_FALSE(control(2, 0)->isActiveAndEnabled());
  players->SetPlayerInputEnabled(1, false);
  EXPECT_TRUE(first->canvasGroup()->interactable());
  EXPECT_FALSE(other->canvasGroup()->interactable());
  EXPECT_EQ(players->GetPlayingPlayers().size(), 2u);

  Pointer& pointer = Pointers::Current().primary();
  first->UsePointer(pointer);
  EXPECT_TRUE(first->IsPointerCurrent(pointer));
  EXPECT_FALSE(other->isPlayerPointerInUse());
  first->ReleasePointer(pointer);
  EXPECT_FALSE(first->isPlayerPointerInUse());

  std::vector<int> scores;
  players->players[0]->onScoreSet += [&](int score) { scores.push_back(score); };
  players->AddPlayerScore(0, 8);
  players->DeductPlayerScore(0, 10);
  players->SetPlayerScore(7, 1);
  players->ResetPlayersData();
  EXPECT_EQ(scores, (std::vector{8, -2, 0}));
  EXPECT_TRUE(other->canvasGroup()->interactable());

  EXPECT_NE(players->GetUniqueRandomSpawnPoint(), players->GetUniqueRandomSpawnPoint());
  EXPECT_TRUE(players->GetRandomSpawnPoint());
  EXPECT_FALSE(players->GetSpawnPoint(2));
}

TEST_F(InputTest, TheLookingGlassKeepsItsPlaceInTheHandAndDoesNotSearchWhenCutOff) {
  const auto glass = scene->Add<LookingGlass>(0.f, [](SceneObject&) {});
  std::vector<Vec2> places;
  glass->onSearch += [&](Vec2 place) { places.push_back(place); };
  finger.Press({0, -3});
  finger.MoveTo({.1f, -3});
  EXPECT_NEAR(glass->object().position().x, .1f, .001f);
  finger.Release();
  finger.Press({0, -3});
  app.TellFocus(false);
  finger.MoveTo({4, 0});
  finger.Release();
  EXPECT_EQ(places, std::vector{glass->object().position().xy()});
}

}  // namespace Tandrel
