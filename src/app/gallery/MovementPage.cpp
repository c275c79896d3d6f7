#include "app/gallery/Gallery.h"
#include "engine/core/App.h"
#include "engine/ui/Button.h"

using namespace Tandrel;

/// A boat that crosses its line again and again.
static void AddRace(Column& card, std::string name, EaseType ease) {
  const Ref<Row> line = card.Add<Row>();
  line->Width(250).Add<Label>(std::move(name), Theme::caption, Align::Start);
  constexpr float length = 520;
  const Ref<Panel> sea = line->Size(length, 92).Add<Panel>(Theme::plate);
  const Ref<Image> boat = sea->At(Left).Add<Image>("sailboat", 80);
  const auto sail = [=](float share) { boat->object().anchoredPosition({share * (length - 92), 0}); };
  boat->Animate({.seconds = 1.6f, .ease = ease, .step = sail, .repeats = -1, .pingPong = true});
}

static void Turn(const Ref<SceneObject>& card) {
  const float from = card->localAngles().y, by = from < 90 ? 180 : -180;
  const auto step = [=](float share) { card->localAngles({0, from + by * share, 0}); };
  App::Current().tweens.Start(card, {.seconds = .6f, .ease = EaseType::EaseInOutCubic, .step = step});
}

/// A card that turns its other side to whoever taps it.
static void AddCard(Row& row, const char* face) {
  const Ref<SceneObject> card = row.Size(220, 300).Add("Card");
  const Ref<Panel> front = card->Fill().Add<Panel>(Theme::card), back = card->Fill().Add<Panel>(Theme::brass);
  front->Attach<OneSided>();
  front->At(Centre).Add<Image>(face, 150);
  back->Attach<OneSided>();
  back->object().localAngles({0, 180, 0});
  back->At(Centre).Add<Image>("anchor", 120);
  card->Attach<Button>()->onClicked += {card, [=] { Turn(card); }};
}

GALLERY_PAGE(Movement, "sailboat") {
  const Ref<Column> races = page.Card("Eases");
  AddRace(*races, "Linear", EaseType::Linear);
  AddRace(*races, "EaseInOutCubic", EaseType::EaseInOutCubic);
  AddRace(*races, "EaseOutBack", EaseType::EaseOutBack);
  AddRace(*races, "EaseOutBounce", EaseType::EaseOutBounce);
  AddRace(*races, "EaseOutElastic", EaseType::EaseOutElastic);

  const Ref<Column> turning = page.Card("Turn them");
  for (const auto& pair : {std::pair("fox", "bear"), std::pair("rabbit-face", "penguin")}) {
    const Ref<Row> row = turning->Add<Row>();
    AddCard(*row, pair.first);
    AddCard(*row, pair.second);
  }
}
