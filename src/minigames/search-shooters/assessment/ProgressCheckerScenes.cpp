#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "app-frame/forms/Form.h"
#include "app-frame/forms/NameLabel.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "app-frame/scenery/PlayButton.h"
#include "app-frame/scenery/Scenery.h"
#include "app-frame/scenery/Ways.h"
#include "backend/lms/LMSManager.h"
#include "engine/core/Scene.h"
#include "engine/data/Format.h"
#include "minigames/search-shooters/assessment/Section.h"
#include "minigames/search-shooters/assessment/office/PostOffice.h"

namespace Tandrel::ReadingAssessor {

SCENE(ProgressChecker) {
  SectionResults().clear();
  const auto office = scene.Add<PostOffice>();
  office->After(.5f, [=] {
    office->StartRoutine(SayWhileShown([] { AudioChannel::Play(FindVoice("post.welcome.1")); }));
  });
  const auto sequence = scene.Add<SceneSequenceLoader>(progressCheckerScenes);
  scene.Add<Screen>()->Named("Start").At(Centre, {366, 40}).Add<PlayButton>(340)->onClicked +=
      {sequence, &SceneSequenceLoader::LoadNextScene};
  AddWayBack(scene, "ShipDashboard");
}

static void AddOutcome(Form& sheet, const char* section, const char* title, const char* task) {
  const auto row = sheet.Add<Row>();
  const auto about = row->Grow().Add<Column>(0);
  about->align = Align::Start;
  about->Add<Label>(title, Theme::heading, Align::Start);
  about->Add<Label>(task, Theme::caption, Align::Start);

  const auto outcome = row->Add<Column>(0);
  outcome->align = Align::End;
  const auto tell = [&](const std::string& text, const TextStyle& style) {
    outcome->Add<Label>(text, style, Align::End);
  };
  const auto found = SectionResults().find(section);
  if (found == SectionResults().end()) return tell("Left out", Theme::body);
  const auto [asked, right, outOfTime] = found->second;
  if (asked == 0) return tell("No answers given", Theme::body);
  tell(Format("{0} asked, <b>{1} right</b> at the first try", asked, right), Theme::body);
  if (outOfTime > 0) tell(Format("{0} not answered in time", outOfTime), Theme::caption);
}

SCENE(ProgressSheet) {
  Scenery::Planks(*scene.Add<Canvas>(Layer::Backdrop));
  const auto sequence = scene.Add<SceneSequenceLoader>(progressCheckerScenes);
  sequence->onEnded += To("ShipDashboard");
  sequence->After(.5f, [] { AudioChannel::Play(FindVoice("post.sheet.1")); });

  const auto sheet = scene.Add<Screen>()->At(Centre).Add<Form>("For the grown-up");
  sheet->rect().size.x = 1640;
  if (const LMS::Learner* child = LMSManager::currentLearner())
    sheet->Height(70).Add<NameLabel>("", Theme::heading)->Show(child->firstName, child->lastName);
  AddOutcome(*sheet, "AlphabetAwareness", "Letter names",
             "Finding a letter by its name, among six, within six seconds");
  AddOutcome(*sheet, "PhonemicAwareness", "Sounds in words",
             "Hearing whether two words share their first, last or middle sound");
  AddOutcome(*sheet, "WordReading", "Real words", "Matching a written word to a spoken one or a picture");
  AddOutcome(*sheet, "NonsenseWordReading", "Made-up words", "Sounding out words that nobody knows by sight");
  sheet->Add<Label>("Where the answer is yes or no, guessing gets about half right. This sheet isn't saved.",
                    Theme::caption);
  const auto wayBack = sheet->Add<Row>();
  wayBack->Add<Label>("Back to the ship", Theme::body);
  wayBack->Add<GrownUpsButton>("Grown-ups: hold to go back")->onHeld +=
      {sequence, &SceneSequenceLoader::LoadNextScene};
}

}  // namespace Tandrel::ReadingAssessor
