#include "app/gallery/Playground.h"
#include "engine/core/Template.h"
#include "engine/ui/Toggle.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/motion/Movers.h"
#include "minigame/framework/targets/LumaglyphTarget2D.h"
#include "minigame/framework/targets/SpriteGroupLayout.h"

using namespace Tandrel;

static constexpr std::array cardWords{"a-a1/t-t", "sh-sh/i-i1/p-p", "c-c/a-a1/t-t", "s-s/p-p/l-l/a-a1/sh-sh",
                                      "m-m/u-u1/d-d"};

TEMPLATE(galleryWordCard, LumaglyphTarget2D& card) {
  card.Attach<SpriteGroup>()->sizeTargets = {card.Add<Panel>(Theme::page)};
  card.lumaglyph(card.At({0, -.45f}).Add<Lumaglyph>(GPCText(), 110));
}

GALLERY_PAGE(Targets, "placard") {
  const Ref<Row> controls = Playground::Lay(page, "lagoon", "Tap a card: it grows with its word")->controls;
  const Ref<HorizontalSpriteGroupLayout> row = page.At({-9, 0}).Add<HorizontalSpriteGroupLayout>();
  row->spacing = .4f;
  row->Attach<PingPongMovement>(1, .3f);
  const Ref<Toggle> faint = controls->Add<Toggle>("Faint"), sunny = controls->Add<Toggle>("Sunny");
  for (int i = 0; i < 4; ++i) {
    const Ref<LumaglyphTarget2D> card = row->Add(galleryWordCard);
    card->gPCText(GPCText::Parse(cardWords[i]));
    card->Attach<Button>()->onClicked +=
        {card, [=]() mutable { card->gPCText(GPCText::Parse(cardWords[++i % cardWords.size()])); }};
    faint->onValueChanged += {card, [=](bool isOn) { card->opacity(isOn ? .5f : 1); }};
    sunny->onValueChanged +=
        {card,
         [=](bool isOn) { card->spriteGroup()->color((isOn ? Theme::sun : white).Alpha(card->opacity())); }};
  }
}
