#include "app-frame/mornel/ImageButton.h"
#include "app-frame/mornel/ItemContainer.h"
#include "app-frame/mornel/Loader.h"
#include "app-frame/mornel/ModalUI.h"
#include "app/gallery/Gallery.h"
#include "engine/core/Time.h"

using namespace Mornel;

namespace {

/// A loading job that takes two seconds.
class Game : public Mornel::ILoadable {
 public:
  explicit Game(std::string name) : _name(std::move(name)) {}

  void Load() override { _start = Time::now(); }
  bool isDone() const override { return share() >= 1; }
  std::string progress() const override { return std::to_string(int(share() * 100)) + "%"; }
  std::string details() const override { return _name; }

 private:
  double share() const { return (Time::now() - _start) / 2; }

  const std::string _name;
  double _start = 0;
};

class Notice : public Column {
 public:
  Notice() {
    Add<Label>("That was fun! Come back tomorrow.", Theme::title);
    Add<Button>("See you!")->onClicked += {this, [this] { GetAbove<ModalUI>()->Hide(); }};
  }
};

TEMPLATE(gameButton, ImageButton&) {}
TEMPLATE(notice, Notice&) {}

}  // namespace

GALLERY_PAGE(Zone, "teddy-bear") {
  ItemContainer<ImageButton, ImageButtonSetting> games;
  games.original = gameButton;
  games.container = page.Card("Choose a game")->Add<Row>()->object();
  std::vector<ImageButtonSetting> settings;
  for (const auto& [name, picture] : {std::pair{"Catch", "soccer-ball"}, {"Drum", "drum"}}) {
    settings.push_back({.mainImage = FindPicture(picture), .mainLabel = name, .onPressed = [=] {
                          Loader::With(loaderUI)->Run({std::make_shared<Game>(name)});
                        }});
  }
  games.Set(settings);

  const Ref<Column> frames = page.Card("Frames");
  const auto addFrame = [&](const std::string& name, const Ref<ModalUI>& frame) {
    frames->Add<Button>(name, Theme::secondary)->onClicked +=
        [=] { ModalUIBuilder<Notice>(name, frame, notice).modalUI->Show(); };
  };
  addFrame("Whole screen", ModalUITemplates::fullScreen);
  addFrame("Low", ModalUITemplates::XLargeYSmallStretch);
  addFrame("High", ModalUITemplates::XLargeYLargeStretch);
}
