#include "minigames/cards-memory/fishing/Boat.h"

#include "engine/core/Scene.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Panel.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Gestures.h"
#include "foundation/movement/Sway.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/targets/SpriteGroupLayout.h"
#include "minigames/cards-memory/fishing/Motions.h"

namespace Tandrel::Fishing {

static constexpr Vec2 mooring{-2.7f, 1.45f};
static constexpr float windowWidth = 1.7f, windowSpacing = .14f, roomForWindows = 6.3f, roomForWord = 2.3f;

Surface Water(float radius) { return {.top = 0x9BE8E4_rgb, .bottom = 0x3AAFC0_rgb, .radius = radius}; }

Boat::Boat() {
  object().localPosition(mooring - Vec2{2.5f, 0});
  const auto arrival = Attach<MoveToTargetOneShotAnimation>();
  arrival->target = scene().At(mooring).Add("Mooring");
  arrival->movementEase = {EaseType::EaseOutCubic, 2.5f};

  _deck = Add("Deck");
  const auto rocking = Attach<PingPongRotationOneShotAnimation>();
  rocking->transform = _deck;
  rocking->endEulerAngle = {0, 0, 2.5f};
  rocking->rotationCount = 2;
  rocking->rotationEase = {EaseType::EaseOutQuad, .7f};

  _deck->At({-1.9f, 2.2f}).Add<Sprite>("toy-mast", 3.4f);
  sail = _deck->At({-1.9f, 2.3f}).Add("Sail");
  sail->Add<Sprite>("white-sail", 2.15f);
  _word = sail->At({0, -.2f}).Add<Lumaglyph>(GPCText(), 96.f);
  _word->Attach<RotationLock>();
  angler = _deck->At({2.35f, 2.2f}).Add<SkeletonAnimation>("angler", 2.6f);
  angler->SetAnimation("Idle", true);
  rodTip = angler->object().Find("Parts/body/arm")->At({408, 334}).Add("Tip");
  _deck->Add<Sprite>("toy-hull", 3.1f)->color = Theme::coral;
  _boatCardsContainer = _deck->Add<HorizontalSpriteGroupLayout>();
  _boatCardsContainer->spacing = windowSpacing;
  _boatCardsContainer->isAutoLayout = false;
}

void Boat::SailIn() { Get<MoveToTargetOneShotAnimation>()->MoveToTarget(); }
void Boat::Rock() { Get<PingPongRotationOneShotAnimation>()->Rotate(); }

void Boat::OnFrame() { _deck->localPosition({0, .06f * Sway(1.6f)}); }

void Boat::Prepare(int windowCount, const GameElement& wanted) {
  for (const Ref<SceneObject>& old : std::exchange(_windows, {})) {
    old->parent()->SetActive(false);
    old->parent()->Destroy();
  }
  for (int i = 0; i < windowCount; ++i) {
    const auto rim = _boatCardsContainer->Size(windowWidth, windowWidth).Add<Panel>(Theme::brass);
    rim->Attach<SpriteGroup>(Vec2{windowWidth, windowWidth});
    rim->Add<Particles>(ParticleStyles::sparkle);  // from behind the glass, so that the letters stay clear
    const auto glass = rim->Size(1.46f, 1.46f).Add<Panel>(Water(999));
    glass->Attach<Mask>(999);
    glass->Add<Sprite>("fish-skin", .8f)->color = Theme::sea.Alpha(.45f);
    _windows.push_back(glass->object());
  }
  const float width = float(windowCount) * (windowWidth + windowSpacing) + windowSpacing;
  _boatCardsContainer->padding = {-width / 2, 0};
  _boatCardsContainer->object().localPosition({0, .2f});
  _boatCardsContainer->object().localScale(std::min(1.f, roomForWindows / width));
  _boatCardsContainer->AutoLayout();

  _word->SetActive(false);
  _word->gPCText(wanted.gPCText);
  _word->object().localScale(std::min(1.f, roomForWord / (_word->SizeOf(wanted.gPCText.text()).x + .01f)));
  if (_picture) _picture->object().Destroy();
  _picture = sail->At({0, .05f}).Add<Sprite>(wanted.image, 1.5f);
  _picture->color = wanted.imageColor;
  Gestures::PopUp(_picture->object(), .5f);
}

Ref<SceneObject> Boat::window(int index) const { return ItemAt(_windows, index); }

void Boat::PointOut(int index) {
  const Ref<SceneObject> rim = window(index)->parent();
  rim->GetBelow<Particles>()->Play();
  Gestures::Swell(*rim, .55f, .3f);
}

void Boat::Celebrate() {
  if (!_picture) return;
  _word->SetActive(true);
  _picture->object().SetParent(object());
  _picture->order = 5;
  _picture->Add<Particles>(ParticleStyles::confetti)->Play();
  StartRoutine(FloatAway(std::exchange(_picture, {})->object()));
}

Routine Boat::FloatAway(Ref<SceneObject> thing) {
  const Vec3 from = thing->position(), water{3.4f, 1.5f};
  co_await EaseMachine{{}, 1}.Play([=](float share) {
    thing->position(Gestures::Arc(from, water, 1.5f, share));
    thing->angles({0, 0, -360 * share});
  });
  co_await EaseMachine{EaseType::EaseInSine, 4}.Play([=](float share) {
    thing->position(water + Vec3(11 * share, .1f * std::sin(share * 30)));
    thing->angles({0, 0, 6 * std::sin(share * 24)});
  });
  thing->Destroy();
}

}  // namespace Tandrel::Fishing
