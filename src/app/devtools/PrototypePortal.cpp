#include "app/devtools/PrototypePortal.h"

#include "app-frame/forms/Form.h"
#include "engine/ui/Button.h"
#include "literacy/curriculum/LessonStep.h"

namespace Tandrel::ModalWindows {

/// Every game that a lesson can name, and some places that no lesson leads to.
static bool IsPrototype(const std::string& scene) {
  using namespace TandrelDatabase;
  constexpr std::string_view narrated = "Narrative";
  constexpr const char* others[] = {"EyeTracking",       "FunZone",
                                    "Gallery",           "LetterPronunciation",
                                    "RabbitRunAR",       "RabbitRunTwoPlayer",
                                    "VadodErorodude",    "SpellDrive",
                                    "LessonPlayTest",    "TeamSearch",
                                    "TeamSharedSearch",  "TeamZonePlayTest",
                                    "SnapTwoPlayer",     "SpriteCardSnap",
                                    "ZiduZezudorTuning", "ListeningFingerDanceRace",
                                    "OwnWordBuilder"};
  return EnumNames<MinigameSelection>::Parse(scene) ||
         EnumNames<NonLiteracyMinigameSelection>::Parse(scene) ||
         (scene.starts_with(narrated) &&
          EnumNames<NarrativeMinigameSelection>::Parse(scene.substr(narrated.size()))) ||
         std::ranges::count(others, scene);
}

const AssetOf<SceneLoaderSet> prototypes("Prototypes", [](SceneLoaderSet& set) {
  for (const SceneEntry& scene : SceneEntry::all()) {
    if (IsPrototype(scene.name)) set.items.push_back(AssetOf<SceneLoader>(scene.name));
  }
});

PrototypePortalModalWindow::PrototypePortalModalWindow() {
  const auto card = At(Centre).Add<Form>("");
  card->rect().size.x = 1832;
  const auto head = card->Add<Row>();
  head->Grow().Add<Label>("Prototypes", Theme::title, Align::Start);
  head->Add<Button>("Hide", Theme::compact)->onClicked += {this, &ModalWindowBase::Hide};
  _container = card->Add<Grid>(3, Theme::tightGap);
  onTintPressed += {this, &ModalWindowBase::Hide};
}

void PrototypePortalModalWindow::OnInit() {
  for (const Ref<Button>& button : _container->GetAllBelow<Button>()) button->object().Destroy();
  for (const Ref<SceneLoader>& loader : prototypes->items) {
    if (!loader) continue;
    _container->Add<Button>(loader->name(), Theme::otherCompact)->onClicked += {this, [=, this] {
                                                                                  loader->LoadScene();
                                                                                  Hide();
                                                                                }};
  }
}

}  // namespace Tandrel::ModalWindows
