#include "lessons/zones/FunZoneSelectionUI.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Signpost.h"

namespace Tandrel::FunZone {

namespace {

constexpr int stallsInSight = 4;
constexpr float stallWidth = 444, pageWidth = 2500;

/// The big wheel turns slowly, and its gondolas stay upright.
void AddBigWheel(SceneObject& fair, Vec2 place, float size) {
  fair.At(Centre, place + Vec2{0, -size * .29f}).Add<Image>("wheel-stand", size * .6f);
  const auto wheel = fair.At(Centre, place).Add<Image>("big-wheel", size);
  std::vector<Ref<Image>> gondolas;
  for (int i = 0; i < 8; ++i) {
    const float angle = i * pi / 4;
    const Vec2 at = Vec2{std::cos(angle), std::sin(angle)} * (size * .43f);
    const auto hook = wheel->At(Centre, at).Size(2, 2).Add("Hook");
    gondolas.push_back(
        hook->At(Centre, {0, -size * .05f}).Add<Image>("gondola", size * .15f, Theme::bright[i % 7]));
  }
  wheel->Animate({.seconds = 40,
                  .step =
                      [wheel](float share) {
                        wheel->object().localAngles({0, 0, 360 * share});
                        for (const auto& hook : wheel->object().children())
                          hook->localAngles({0, 0, -360 * share});
                      },
                  .repeats = -1});
}

void AddFair(Component& canvas) {
  canvas.Fill().Add<Panel>(Surface{.top = 0x4A4A9C_rgb, .bottom = 0x574F92_rgb});
  canvas.At(Centre, {0, 390}).Add<Image>("sunset", 900);
  canvas.At(Centre, {-760, 36}).Add<Image>("cloud-bank", 190, 0xF7A8A8_rgb);
  canvas.At(Centre, {860, 26}).Add<Image>("cloud-bank", 170, 0xE793A6_rgb);
  canvas.At(Centre, {0, -280}).Add<Image>("sunset-sea", 440);
  const auto fair = canvas.At(Centre).Size(1920, 1080).Add("Fair");
  AddBigWheel(*fair, {330, 200}, 720);
  canvas.At(Centre, {0, -520}).Add<Image>("pier", 460);
  canvas.At(Top, {0, 0}).Add<Image>("string-lights", 200);
}

/// A game's stall, with one of the crew behind the counter.
Ref<Button> AddStall(Spot spot, const GameInfo& game, int index) {
  const char* crew[] = {"cat-face", "bear", "panda", "fox", "koala", "dog-face", "rabbit-face"};
  const char* keeper = crew[index % std::size(crew)];
  const Color color = Theme::bright[2 * index % Theme::bright.size()];
  const auto stall = spot.Size(420, 640).Add<Button>();
  stall->At(Centre, {0, -40}).Add<Image>("stall", 542);
  stall->At(Centre, {0, 22})
      .Add<Image>(keeper, 188)
      ->Attach<Moving>(Moving::Way{.move = {0, 6}, .turn = 5, .seconds = 1.2f + color.r * .4f});
  stall->At(Centre, {0, -40}).Add<Image>("stall-counter", 542);
  stall->At(Centre, {0, 226}).Add<Image>("awning", 172);
  stall->At(Centre, {0, 226}).Add<Image>("awning-stripes", 172, color);
  const auto sign = stall->At(Centre, {0, -150}).Size(190, 190).Add<Panel>(Theme::brass);
  sign->Fill(14).Add<Panel>(Theme::plate);
  game.Show(sign->At(Centre).Add<Image>("", 122));
  stall->At(Centre, {0, -286}).Add<Row>(Theme::plate)->Add<Label>(game.name, Theme::caption);
  return stall;
}

}  // namespace

FunZoneSelectionUI::FunZoneSelectionUI(std::vector<GameInfo> sceneDirectory)
    : _sceneDirectory(std::move(sceneDirectory)) {
  const auto canvas = Add<Canvas>(Layer::Backdrop);
  AddFair(*canvas);
  _pier = canvas->At(Centre, {0, -40}).Size(2, 2).Add("Stalls");

  const auto screen = Add<Screen>();
  screen->Named("Back").At(TopLeft).Add<IconButton>("back")->onClicked += {this, [this] { onBack(); }};
  _earlier = AddSignpost(screen->At(BottomLeft), -1);
  _further = AddSignpost(screen->At(BottomRight), 1);
  _earlier->onClicked += {this, [this] { Walk(-1); }};
  _further->onClicked += {this, [this] { Walk(1); }};
}

void FunZoneSelectionUI::SetupButtons() {
  const int count = int(_sceneDirectory.size());
  for (int i = 0; i < count; ++i) {
    const int page = i / stallsInSight, neighbours = std::min(stallsInSight, count - page * stallsInSight);
    const float x = page * pageWidth + (i % stallsInSight - (neighbours - 1) / 2.f) * stallWidth;
    const GameInfo game = _sceneDirectory[i];
    AddStall(_pier->At(Centre, {x, 0}), game, i)->onClicked += {this, [=, this] { onButtonClicked(game); }};
  }
  Walk(0);
}

void FunZoneSelectionUI::ClearButtons() {
  for (const auto& stall : _pier->children()) stall->Destroy();
}

void FunZoneSelectionUI::Walk(int pages) {
  _page += pages;
  _earlier->SetActive(_page > 0);
  _further->SetActive((_page + 1) * stallsInSight < int(_sceneDirectory.size()));
  if (pages) AudioChannel::Play(FindEffect("slide"));
  const auto step = [this, from = _pier->anchoredPosition()](float share) {
    _pier->anchoredPosition(Blend(from, Vec2{-_page * pageWidth, from.y}, share));
  };
  Animate({.seconds = .6f, .ease = EaseType::EaseInOutCubic, .step = step, .aspect = Aspect::Place});
}

}  // namespace Tandrel::FunZone
