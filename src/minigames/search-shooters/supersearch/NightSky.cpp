#include "minigames/search-shooters/supersearch/NightSky.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "foundation/movement/Sway.h"

namespace Tandrel::SuperSearch {

static constexpr int starCount = 7;
static constexpr Color starlight = 0xDCE6FF_rgb;

Constellation::Constellation() : _figure(Add("Figure")) {
  Attach<SortingGroup>();
  Attach<CircleCollider>(.68f)->isTrigger = true;
  _glow = _figure->Add<Sprite>("glow", 3);
  _glow->isLight = true;
  _line = _figure->Add<Line>(.018f);
  _picture = _figure->Add<Sprite>(PictureRef(), 1.35f);
  _picture->edge = .03f;
  for (int star = 0; star < starCount; ++star) {
    const float angle = (star + Random::Range(-.25f, .25f)) * 2 * pi / starCount;
    const Vec2 place = Vec2{std::cos(angle), std::sin(angle)} * Random::Range(.84f, .96f);
    _stars.push_back(_figure->At(Vec3(place)).Add<Sprite>("bright-star", .34f));
    _line->points.push_back(place);
  }
  _line->points.push_back(_line->points.front());
}

void Constellation::OnEnabled() {
  GameTarget::OnEnabled();
  _figure->localAngles({});
  Animate({.seconds = .4f, .ease = EaseType::EaseOutBack, .step = [this](float share) {
             _figure->localScale(.5f + .5f * share);
           }});
}

void Constellation::Refresh() {
  if (gameElement()) {
    _picture->picture(gameElement()->image);
    _picture->color = gameElement()->imageColor;
  }
  _picture->color.a = opacity();
  _glow->color.a = .3f * opacity();
  _line->color = starlight.Alpha(.6f * opacity());
  for (const Ref<Sprite>& star : _stars) star->color.a = std::min(1.f, 1.4f * opacity());
}

void Constellation::OnFrame() {
  for (const Ref<Sprite>& star : _stars) {
    const float phase = 9 * star->object().localPosition().x;
    star->object().localScale(.95f + .2f * Sway(3, phase));
  }
}

void Constellation::LightUp() {
  opacity(1);
  Animate({.seconds = .5f, .ease = EaseType::EaseOutBack, .step = [this](float share) {
             _figure->localScale(1 + .25f * share);
           }});
}

void Constellation::Shake() {
  Animate({.seconds = .8f, .step = [this](float share) {
             _figure->localAngles({0, 0, 10 * (1 - share) * std::sin(6 * pi * share)});
           }});
}

// Puffin stands clear of the left hand's disk.
NightSky::NightSky() : _deck(Add<NightDeck>(Vec2{-4.6f, -3.65f}, 30)) {}

/// Whether the child may take the moon in the sea for this picture: one of a moon or of the sleepyhead.
static bool LooksLikeMoon(const Ref<GameTarget>& picture) {
  const GameElementRef element = picture->gameElement();
  return element && (element->phonemeKey == PhonemeKey::O3 || element->phonemeKey == PhonemeKey::U2 ||
                     element->gPCText.text() == "moon");
}

void NightSky::OnEnableModule() {
  Listen(_flow->roundPrompt->onVisit, [this] {
    _deck->bat->Act("say", "listen");
    _deck->moon->SetActive(std::ranges::none_of(_logic->targets->targets(), LooksLikeMoon));
  });
  Listen(_logic->onCorrectTarget, [this] {
    _deck->bat->Act("cheer", "listen");
    As<Constellation>(_logic->hitTarget())->LightUp();
  });
  Listen(_logic->onErrorTarget, [this] {
    if (const Ref<Constellation> decoy = As<Constellation>(_logic->hitTarget())) decoy->Shake();
  });
}

}  // namespace Tandrel::SuperSearch
