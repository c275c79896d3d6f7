#include "app-frame/audio/AudioEvent.h"
#include "app/gallery/Playground.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "minigame/models/MinigameInfo.h"
#include "minigames/runners-builders/letterquest/LetterQuestInputUI.h"
#include "minigames/runners-builders/letterquest/LetterQuestObstacles.h"
#include "minigames/runners-builders/letterquest/LettersController.h"
#include "minigames/runners-builders/platformer/PlatformerSpawnOnDestroy.h"
#include "minigames/runners-builders/platformer/Scrollers.h"

namespace Tandrel::LetterQuest {

namespace {

constexpr float pageFloorY = -2.4f;

/// Makes a seat's buttons work: holding one charges a hop to its side, and letting go on its arrow makes the
/// hop a steep one.
class HopSeat : public LetterQuestPlayerInputUI {
 public:
  HopSeat(Row& controls, Ref<LetterQuestPlayer> frog) : _frog(frog) {
    leftTouchArrows = {controls.Add<Image>("up-left-arrow", 110)->object()};
    jumpLeftButton = AddJumpButton(controls, "back", -1);
    confirmLeftButton = controls.Add<IconButton>("tick");
    jumpRightButton = AddJumpButton(controls, "next", 1);
    rightTouchArrows = {controls.Add<Image>("up-right-arrow", 110)->object()};
    holdImages = {frog->At({0, 2.8f}).Add<Sprite>("bright-star", 1)->object()};
  }

 private:
  Ref<HoldButton> AddJumpButton(Row& controls, const char* picture, float side) {
    const Ref<HoldButton> button = controls.Add<HoldButton>(picture);
    button->onPressedDown += {this, [this] { _frog->isAiming = true; }};
    button->onPressedUp += {this, [=, this] { Hop(side); }};
    return button;
  }

  void OnFrame() override {
    float& charge = _frog->movementDistanceFactor;
    charge = _frog->isAiming ? std::min(charge + Time::delta(), 1.f) : 0;
  }

  void Hop(float side) {
    _frog->isAiming = false;
    if (!_frog->isGrounded()) return;
    _frog->Move(_frog->middle() + Vec2{side * Blend(2.f, 6.f, _frog->movementDistanceFactor), 0});
    _frog->StartJump(GetTouchArrowIndex() < 0 ? .3f : 1);
  }

  const Ref<LetterQuestPlayer> _frog;
};

/// Sparkles once, and is gone.
class Puff : public Particles {
 public:
  Puff() : Particles(ParticleStyles::sparkle) {}

 private:
  void OnFirstFrame() override {
    Play();
    After(2, [this] { object().Destroy(); });
  }
};

TEMPLATE(fadingPuff, Puff&) {}

TEMPLATE(letterInFlower, Lumaglyph& letter) {
  letter.modifier = LumaglyphModifiers::lettersOnly;
  letter.order = 7;
  letter.Add<LetterQuestTarget>()->isRightTarget = true;
}

TEMPLATE(letterInThorns, Lumaglyph& letter) {
  letter.modifier = LumaglyphModifiers::lettersOnly;
  letter.order = 7;
  letter.At({0, -.95f}).Add<Sprite>("jungle-thorns", .8f);
  letter.Attach<BoxCollider>(Vec2{1, 1})->isTrigger = true;
  letter.Attach<LetterQuestLumaglyphDecoy>();
  letter.Attach<Platformer::PlatformerSpawnOnDestroy>()->objectToSpawn = fadingPuff;
}

Ref<SceneObject> AddBlock(Builder& level, Rect place, const std::string& layer) {
  constexpr Surface moss{.top = 0x8CCB66_rgb, .bottom = 0x3F9150_rgb, .radius = 12};
  const Ref<Collider> block = level.At(place.Centre()).Add<BoxCollider>(place.Size());
  block->object().layer = LayerNamed(layer);
  const float height = std::max(place.Height(), .3f);
  block->At({0, (place.Height() - height) / 2}).Size(place.Width(), height).Add<Panel>(moss);
  return block->object();
}

Ref<LettersController> LaySector(GalleryPage& page) {
  for (const std::string& layer : {groundLayer, pathLayer})
    AddBlock(page, {{-20, -9}, {40, pageFloorY}}, layer);
  for (const float x : {-9.f, 22.f}) AddBlock(page, {{x, pageFloorY}, {x + 1, 12}}, groundLayer);

  const auto sector = page.Add<LettersController>();
  for (const float x : {-2.f, 3.f, 8.f}) {
    AddBlock(*sector, {{x - 1.2f, -.06f}, {x + 1.2f, 0}}, standLayer);
    sector->sectorLetters.push_back(sector->At({x, LetterQuestTarget::heightAboveStand}).Add("Stand"));
  }
  sector->barrier = AddBlock(*sector, {{11, pageFloorY}, {12, 12}}, groundLayer);
  sector->barrierDestroyedVFX = fadingPuff;
  sector->targetTemplate = letterInFlower;
  sector->decoyTemplate = letterInThorns;
  sector->After(0, [=] {
    const auto element = [](const char* gpc) { return MakeGameElement({.gPCText = GPCText::Parse(gpc)}); };
    sector->SetTarget(*element("s-s"));
    sector->SetDecoys({element("t-t"), element("p-p")});
  });

  const auto guard = page.At({17, pageFloorY}).Add<LetterQuestSentryObstacle>();
  guard->stateRun = AssetOf<Platformer::PlatformerState>("Gallery guard");
  guard->stateRun->audioEvent = FindEffect("rabbitrun-step");
  guard->stateRun->isAudioLooping = true;
  return sector;
}

/// The seats open at the start of a game, so the page has a game's flow and goes there at once.
void SeatPlayer(GalleryPage& page, Ref<LetterQuestPlayer> frog, Ref<HopSeat> seat) {
  page.Attach<MinigameBehaviour>();
  page.Add<MinigameInfo>();
  const auto flow = page.Add<MinigameFlow>();
  flow->After(.1f, [=] { flow->gameStart->Set(); });
  const auto players = page.Add<MinigamePlayer>();
  const auto player = players->Add<LetterQuestPlayerData>();
  player->playerInstance = frog;
  players->players = {player};
  page.Add<LetterQuestInputUI>()->playerInputs = {seat};
  seat->SetActive(false);
}

}  // namespace

GALLERY_PAGE(Platformer, "frog") {
  const auto ground = Playground::Lay(page, {}, "Reach the flower: hold to hop, slide to an arrow to leap");
  const Ref<LettersController> sector = LaySector(page);

  const auto frog = page.At({-6, pageFloorY}).Add<LetterQuestPlayer>();
  frog->jumpSettings = AssetOf<Platformer::JumpSettings>("Gallery jump");
  frog->playerMovement.moveSpeed = 6;
  const auto camera = page.Add<Camera>()->Attach<Platformer::CameraFollow>();
  camera->target = frog->object();
  camera->deadZoneSize = {6, 0};

  const auto seat = ground->controls->Attach<HopSeat>(*ground->controls, frog);
  seat->confirmLeftButton->onClicked += {sector, [=] {
                                           sector->LettersSetActive(false);
                                           sector->BarrierHide();
                                         }};
  SeatPlayer(page, frog, seat);
}

}  // namespace Tandrel::LetterQuest
