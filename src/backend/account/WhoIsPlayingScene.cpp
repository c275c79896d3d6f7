#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "app-frame/forms/NameLabel.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Porthole.h"
#include "app-frame/scenery/Puffin.h"
#include "app-frame/scenery/Rope.h"
#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Signpost.h"
#include "app-frame/scenery/Ways.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/LearnerList.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/lms/LMSManager.h"
#include "engine/core/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/movement/Gestures.h"
#include "literacy/characters/SoundFriends.h"

namespace Tandrel {
namespace {

void ShowAtWindow(SceneObject& area, const LMS::LearnerProfile& learner) {
  const float own = float(learner.id % 6);
  area.At(Top)
      .Add<RoundWindow>(284.f, learner.color)
      ->At(Centre, {0, -4})
      .Add<Image>(PictureOf(FaceOf(learner)), 190)
      ->Attach<Moving>(
          Moving::Way{.move = {0, 7}, .turn = 4, .seconds = 1.3f + .15f * own, .delay = .2f * own});
  const auto plate = area.At(Bottom, {0, 10}).Add<Row>(Theme::plate);
  plate->rect().padding.x = 22;
  const auto name = plate->Add<NameLabel>(ShortNameOf(learner), Theme::heading);
  name->rect().size = {std::clamp(name->Measure(0).x + 12, 80.f, 246.f), 62};
}

TEMPLATE(learnerWindow, LearnerListItem& window) {
  window.rect().size = {290, 360};
  window.show = ShowAtWindow;
  window.Get<Button>()->onClicked +=
      {&window, [self = Ref(window)] { Gestures::Swell(self->object(), Theme::pop.seconds, .18f); }};
}

/// Two arrows beside the windows, which lead round and round: a child who can't read looks for its own face.
void AddArrows(Component& side, const Ref<PageController>& pages) {
  pages->Attach<CanvasGroup>()->alpha = 0;  // its numbers are for those who read
  pages->Get<CanvasGroup>()->blocksRaycasts = false;
  for (const int step : {-1, 1}) {
    const auto arrow = AddSignpost(side.At(Centre, {step * 856.f, -150}), step);
    arrow->onClicked += {pages, [=] {
                           AudioChannel::Play(FindEffect("slide"));
                           pages->SetPage((pages->page() + step + pages->pageCount()) % pages->pageCount());
                         }};
  }
}

/// Shows children who have come aboard on another device. It looks for them as the scene opens, and as the
/// app wakes up in it.
class RollCall : public AccountCall {
 public:
  explicit RollCall(Ref<PageController> pages) : AccountCall(fetchTeamCaller) {
    shouldRunOnStart = true;
    Then(teamProcessor) += {pages, [pages] {
                              const auto& learners = LMSManager::currentTeam()->learners;
                              if (learners.size() == learnerList->items.size()) return;
                              if (pages->pageCount() == 1) return To("WhoIsPlaying")();
                              // They stand last, so no child on this page moves from under a finger.
                              const int page = pages->page();
                              learnerList->SetContent(RecordsOf(learners));
                              pages->SetPage(page);
                            }};
  }

 private:
  void OnAppPause(bool isPaused) override {
    if (!isPaused) Run();
  }
};

}  // namespace

SCENE(WhoIsPlaying) {
  const LMS::Teams::Team* team = LMSManager::currentTeam();
  if (!team) return GoToAccount();
  if (team->learners.isEmpty()) return GoToCurrentTeam();
  const auto canvas = scene.Add<Canvas>(Layer::Backdrop);
  Scenery::OpenSea(*canvas, 60);
  Scenery::Sunbeams(*canvas);
  const auto lines = canvas->At(Top).Size(1920, 2).Add("Lines");
  HangBunting(*lines, {-760, 26}, {-170, 26}, 62, {"s", "a", "t", "p"}, 5);
  HangBunting(*lines, {170, 26}, {760, 26}, 62, {}, 5);
  const auto puffin = canvas->At(Centre, {0, 250}).Add<Puffin>(560);
  const auto question = canvas->At(Centre).Size(0, 0).Add<Visual>();
  question->After(.4f,
                  [=] { question->StartRoutine(SayWhileShown([puffin] { puffin->Say("who.ask.1"); })); });
  canvas->At(Centre, {0, -330}).Add<Image>("ship-side", 1240);
  const auto windows = canvas->At(Centre, {0, -180}).Add<Row>(14.f);
  Scenery::Waves(*canvas, -424);
  Scenery::Waves(*canvas, -590, Scenery::nearer);

  const auto screen = scene.Add<Screen>();
  screen->Named("Grown-ups")
      .At(TopLeft)
      .Add<GrownUpsButton>("Grown-ups: hold for your team and settings")
      ->onHeld += To("Learners");
  learnerList->SetContent(RecordsOf(team->learners));
  const auto pages = screen->At(Bottom, {0, -24}).Add<PageController>();
  const auto children = windows->Attach<LearnerListPagination>(learnerWindow, pages);
  if (int(learnerList->items.size()) > children->itemsPerPage) {
    children->itemsPerPage = 5;  // leaves room for the arrows
    AddArrows(*canvas, pages);
  }
  const auto choice = children->choice;
  choice->Then() += {puffin, [=] {
                       question->SetActive(false);
                       AudioChannel::Play(FindVoice("who.welcome.1"));
                       puffin->Cheer();
                       puffin->After(1.2f, To("ShipDashboard"));
                     }};
  choice->onFailure += {puffin, [puffin](const std::string&) { puffin->Say("who.trouble.1"); }};
  const auto rollCall = scene.Add<RollCall>(pages);
  choice->onAPICallStart += {rollCall, [=] { rollCall->object().Destroy(); }};
}

}  // namespace Tandrel
