#include "app/gallery/Playground.h"
#include "engine/core/Template.h"
#include "engine/data/Format.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Button.h"
#include "minigame/framework/levels/LevelGenerator.h"
#include "minigame/framework/levels/LevelPieceProvider.h"
#include "minigame/framework/motion/Movers.h"

using namespace Tandrel;

static void Chart(LevelPiece& piece, const char* picture, float height) {
  using enum LevelPiece::Direction;
  piece.boundsSize = {5.5f, 4.5f};
  for (const auto side : {Up, Down, Left, Right}) {
    piece.neighborsToGenerate[side] = AssetOf<UniqueLevelPieceProvider>("GalleryWaters");
  }
  piece.At({Random::Range(-.8f, .8f), Random::Range(-.5f, .5f)}).Add<Sprite>(picture, height);
}

TEMPLATE(homeWater, LevelPiece& piece) { Chart(piece, "ship-above", 1.5f); }
TEMPLATE(palmWater, LevelPiece& piece) { Chart(piece, "isle-palms", 3.4f); }
TEMPLATE(villageWater, LevelPiece& piece) { Chart(piece, "isle-village", 3.4f); }
TEMPLATE(volcanoWater, LevelPiece& piece) { Chart(piece, "isle-volcano", 3.4f); }
TEMPLATE(rockWater, LevelPiece& piece) { Chart(piece, "rocks-above", 1.6f); }
TEMPLATE(whaleWater, LevelPiece& piece) { Chart(piece, "whale-above", 1.2f); }

static const AssetOf<UniqueLevelPieceProvider> waters("GalleryWaters", [](UniqueLevelPieceProvider& waters) {
  waters.pieces = {palmWater, villageWater, volcanoWater, rockWater, whaleWater};
});

GALLERY_PAGE(Levels, "desert-island") {
  const Ref<Playground> sea = Playground::Lay(page, "sea-above", "Drag the sea: it never ends");
  const Ref<CameraPan> pan = page.Add<Camera>()->Attach<CameraPan>();
  pan->isEnabled(true);
  const Ref<LevelGenerator2D> chart = page.Add<LevelGenerator2D>();
  chart->rootPieces = {chart->Add(homeWater)};
  chart->generationArea = {{-2, -1}, {2, 1}};
  chart->isGenerateImmediatelyAtStart = true;

  sea->controls->Add<Button>("New sea", Theme::secondary)->onClicked += {chart, [=] {
                                                                           pan->object().position({});
                                                                           chart->Clear();
                                                                           chart->GenerateImmediately();
                                                                         }};
  const Ref<Label> told = sea->controls->Width(460).Add<Label>("", Theme::body);
  const auto count = [=](float) {
    const std::vector<Ref<LevelPiece>> pieces = chart->GetAllBelow<LevelPiece>();
    const auto awake = std::ranges::count_if(pieces, [](auto piece) { return piece->isActiveAndEnabled(); });
    told->text(Format("{0} pieces, {1} awake", int(pieces.size()), int(awake)));
  };
  told->Animate({.seconds = 1, .step = count, .repeats = -1});
}
