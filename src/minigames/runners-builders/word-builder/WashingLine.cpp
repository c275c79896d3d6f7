#include "minigames/runners-builders/word-builder/WashingLine.h"

#include "app-frame/pointer/PointerEvents.h"
#include "app-frame/scenery/Moving.h"
#include "engine/drawing/Line.h"
#include "engine/ui/Theme.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Gestures.h"
#include "literacy/words/Words.h"

namespace Tandrel::WordBuilder {

static constexpr float towelX = -6.72f, shirtX = 6.75f;

float WashingLine::HeightAt(float x) { return 3.2f + .26f * (x / 9) * (x / 9); }

WashingLine::WashingLine() {
  std::vector<Vec2> points;
  for (int x = -9; x <= 9; ++x) points.push_back({float(x), HeightAt(float(x))});
  Add<Line>(.075f, points)->color = 0xFFF3D6_rgb;

  const auto towel = At({towelX, HeightAt(towelX)}).Add("Towel");
  towel->At({0, -1.28f}).Add<Sprite>("towel", 2.7f);
  _picture = towel->At({0, -1.26f}).Add<Sprite>(PictureRef(), 1.5f);
  towel->Attach<OnPointerClickEvent>()->onDoPointerClick += {this, [this] { _hud->RepeatPrompt(); }};
  AddPegs(*towel, towelX, 1.9f, .62f);

  _shirt = At({shirtX, HeightAt(shirtX)}).Add("Shirt");
  _shirt->At({0, -1.1f}).Add<Sprite>("sailor-shirt", 2.3f);
  _shirt->Attach<Moving>(Moving::Way{.turn = 2.5f, .seconds = 1.9f});
  AddPegs(*_shirt, shirtX, 1.04f, .62f);

  raccoon = At({-7.75f, -2.75f}).Add<SkeletonAnimation>("raccoon", 4.5f);
  raccoon->Get<SortingGroup>()->order = 12;
  raccoon->SetAnimation("idle", true);
  _confetti = At({0, 1}).Add<Particles>(ParticleStyles::confetti);
  _confetti->order = 17;
}

/// `parent` stands on the line at `x`.
void WashingLine::AddPegs(Builder& parent, float x, float apart, float size) {
  for (const float side : {-apart / 2, apart / 2}) {
    const auto peg = parent.At({side, HeightAt(x + side) - HeightAt(x) - .1f}).Add<Sprite>("peg", size);
    peg->order = 20;
    peg->takesTouch = false;
  }
}

void WashingLine::Prepare(const GameElement& word, const std::vector<Rect>& slots) {
  Clear();
  for (const Rect& slot : slots) {
    const float x = slot.Centre().x;
    const auto pair = _pegs.emplace_back(At({x, HeightAt(x)}).Add("Pegs"));
    AddPegs(*pair, x, slot.Width() * .44f, .72f);
    pair->At({0, -1}).Add<Particles>(ParticleStyles::sparkle)->order = 17;  // behind the letters
    Gestures::PopUp(*pair, .4f);
  }
  _shirt->SetActive(slots.empty() || slots.back().max.x <= left + shortWordWidth + .01f);

  // A word that has no picture is only heard.
  const auto* known = TandrelDatabase::Words().Find(word.gPCText.text());
  const PictureRef picture = known ? PictureOf(*known) : nullptr;
  _picture->picture(picture ? picture : FindPicture("speaker"));
  _picture->color = picture ? white : Theme::ink;
  _picture->SetActive(true);
  Gestures::PopUp(_picture->object(), .5f);
}

void WashingLine::Clear() {
  for (const Ref<SceneObject>& pair : std::exchange(_pegs, {})) pair->Destroy();
  _picture->SetActive(false);
}

void WashingLine::PointOut(int index) { Gestures::Swell(*ItemAt(_pegs, index), .6f, .35f); }

void WashingLine::Sparkle(int index) { ItemAt(_pegs, index)->GetBelow<Particles>()->Play(); }

void WashingLine::Celebrate() {
  raccoon->Act("cheer");
  _confetti->Play();
}

}  // namespace Tandrel::WordBuilder
