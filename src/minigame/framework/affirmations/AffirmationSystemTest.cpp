#include <set>

#include "engine/data/Text.h"
#include "engine/test/TestApp.h"
#include "minigame/framework/affirmations/AffirmationAudioSet.h"

namespace Tandrel {

using namespace std::chrono_literals;
using AffirmationSystemTest = TestApp;

// c: correct, s: slowly correct, r: read fast, g: correct in the closing phase, e: slow error, f: fast error,
// m: close miss, t: time-out, a digit: a sequence of so many tasks begins.
TEST_F(AffirmationSystemTest, ChoosesByTheAnswerAndWhatWentBefore) {
  const std::pair<std::string, std::string> cases[] = {
      {"gcsr", "MinigameStart MediumKey LowKey HighKey"},
      {"ecmct", "SlowError CorrectedError CloseMiss CorrectedError TimeOut"},
      {"ffffefcf",
       "FastError FastError MultipleError MultipleError SlowError FastError CorrectedError FastError"},
      {"c6cccccc2cc",
       "MinigameStart MediumKey MediumKey LongTaskUplift LongTaskUplift LongTaskUplift FirstTaskConclusion "
       "MediumKey TaskConclusion"},
      {"c4cccc", "MinigameStart MediumKey MediumKey MediumKey FirstTaskConclusion"},
      {"c5cccec", "MinigameStart MediumKey MediumKey LongTaskUplift SlowError CorrectedError"},
      {"cg", "MinigameStart MinigameFinish"},
      {"c2gg", "MinigameStart MediumKey MinigameFinish"},
  };
  const Ref<Scene> scene = app.scenes.Create("Game");
  scene->Add<MinigameBehaviour>();
  const auto system = scene->Add<AffirmationSystem>();
  std::vector<std::string> heard;
  system->onAffirmation += [&](AffirmationType type) { heard.push_back(ToText(type)); };

  for (const auto& [answers, expected] : cases) {
    system->MinigameStart();
    int tasksLeft = 0;
    for (const char answer : answers) {
      if (std::isdigit(answer)) {
        system->TaskSequenceStart(tasksLeft = answer - '0');
      } else if (answer == 'e' || answer == 'f') {
        system->ErrorEvent(answer == 'e' ? 1001ms : 1000ms);
      } else if (answer == 'm') {
        system->CloseMissEvent();
      } else if (answer == 't') {
        system->TimeOut();
      } else {
        system->CorrectEvent(answer == 'r' ? 100ms : 0ms, answer == 's' ? 9s : 1s,
                             {.taskSequenceFinish = --tasksLeft == 0, .gracePeriod = answer == 'g'});
      }
    }
    EXPECT_EQ(Join(std::exchange(heard, {}), " "), expected) << answers;
  }
}

// A game waits for the end of each affirmation, so a type without a line would hold it up.
TEST_F(AffirmationSystemTest, EveryKindHasItsWordsAlsoThroughAFallback) {
  const auto own = MakeAsset<AffirmationAudioSet>("Own");
  own->fallback = usualAffirmations;
  const Ref<Scene> scene = app.scenes.Create("Game");
  scene->Add<MinigameBehaviour>();
  const auto system = scene->Add<AffirmationSystem>();
  const auto player = scene->Add<AffirmationAudioSetPlayer>();
  player->affirmationAudioSet = own;
  const auto source = player->Get<AudioSource>();
  for (const AffirmationType type : EnumNames<AffirmationType>::All()) {
    system->InvokeEvents(type);
    EXPECT_TRUE(source->isPlaying()) << ToText(type);
    source->Stop();
  }
}

TEST_F(AffirmationSystemTest, NoLineIsHeardTwiceRunningAndEachHasItsTurn) {
  const auto source = app.scenes.persistent().Add<AudioSource>();
  for (const AffirmationType type : EnumNames<AffirmationType>::All()) {
    const Ref<VOXAudioEvent> lines = *usualAffirmations->TryGetValue(type);
    std::set<std::string> heard;
    std::string latest;
    int repeats = 0;
    for (int turn = 0; turn < 60; ++turn) {
      lines->Play(source);
      const std::string line = source->clip()->name();
      repeats += line == latest;
      heard.insert(latest = line);
    }
    EXPECT_EQ(repeats, lines->clips.size() > 1 ? 0 : 59) << ToText(type);
    EXPECT_EQ(heard.size(), lines->clips.size()) << ToText(type);
  }
}

}  // namespace Tandrel
