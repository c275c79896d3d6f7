#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Scene.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/rounds/MinigameContentFactory.h"
#include "minigames/search-shooters/picker/Galley.h"
#include "minigames/search-shooters/picker/PickerMinigameController.h"
#include "progress/LessonPosition.h"

namespace Tandrel::Picker {

TEMPLATE(pictureBiscuit, ImageSelectionDisplay&) {}
TEMPLATE(wordBiscuit, WordSelectionDisplay&) {}
TEMPLATE(soundBiscuit, PhonemeSelectionDisplay&) {}

/// The first number for a beginner, the second for a child who is doing well.
static IntReference BySkill(const std::string& name, int easier, int harder) {
  const auto variable = MakeAsset<LerpVariable<GenericArrayLerp<int>>>("Picker " + name);
  variable->lerp = {{easier, harder, harder}, MinigameVariables::gamingAdaptiveness};
  return variable;
}

template <class Logic>
static Ref<Minigame> AddPicker(Scene& scene, const std::string& title, const Ref<SceneObject>& biscuit,
                               const std::string& instructions, MinigameType type = MinigameType::Minigame) {
  const auto game = scene.Add<Minigame>(title, type);
  game->Explain(instructions);
  game->OfferHelp(std::chrono::seconds(20));
  game->Add<PickerAudio>()->select = FindEffect("picker-select");
  game->Add<Galley>(*game->backdrop);
  game->Add<PickerSelectionUI>(MakeAsset<SimpleSpawner>("Picker biscuits", biscuit));
  game->Add<PickerSelectionUIController>();
  game->Add<Logic>();
  const auto controller = game->Add<PickerMinigameController>();
  if (type == MinigameType::Minigame) {
    controller->introduction = FindVoice(instructions);
  } else {
    game->info->hasEnding = false;  // the baker cheers, and the lesson goes on
  }
  return game;
}

SCENE(PicturePicker) {
  const auto game =
      AddPicker<GameElementPickerGameLogic>(scene, "Picture Biscuits", pictureBiscuit, "picker.pictures.1");
  game->info->promptMode = MinigamePromptMode::Visual;
  game->GetBelow<PickerSelectionUI>()->hideOnPrompt = true;
  game->Add<MinigameLiteracyAnalyticsTrigger>();
  Rounds::Pictures(*game, {.decoys = BySkill("decoys", 2, 3)});
}

SCENE(WordPicker) {
  const auto game =
      AddPicker<GameElementPickerGameLogic>(scene, "Word Biscuits", wordBiscuit, "picker.words.1");
  game->Add<MinigameLiteracyAdaptivenessDriver>();
  game->Add<MinigameLiteracyAnalyticsTrigger>();
  Rounds::Words(*game, {.decoys = 2})->decoyPopulator =
      std::make_shared<WordOrAudioDecoyPopulatorStrategy>(true);  // a picked one says its word
}

SCENE(SoundPicker) {
  const auto game =
      AddPicker<SoundPickerMinigameLogic>(scene, "Sound Biscuits", soundBiscuit, "picker.sounds.1");
  game->GetBelow<Galley>()->showsOrders = true;
  Rounds::FirstSounds(*game, 1, BySkill("sounds", 3, 4));
}

/// Opened alone, a narrated game asks for each of the examples in turn, with the others as decoys.
template <class Example>
static void AddNarratedRounds(Minigame& game, const std::vector<std::pair<Example, const char*>>& examples) {
  const auto rounds = Rounds::Narrated(game);
  if (TandrelBackend::LessonPosition::isLessonRunning->value()) return;
  for (const auto& asked : examples) {
    RoundElements round{.targets = {{}}};
    for (const auto& example : examples) {
      const GameElementRef element = MinigameContentFactory::CreateGameElement(example.first);
      if (element->phonemeKey != PhonemeKey::NONE) round.phonemeKeys.push_back(element->phonemeKey);
      if (&example == &asked) {
        element->audio = FindClip(example.second);
        round.targets[0].target = element;
      } else {
        element->audio = FindClip("picker.examplewrong.1.en-GB");
        round.targets[0].decoys.push_back(element);
      }
    }
    rounds->AddRound(round);
  }
}

SCENE(NarrativeWordPicker) {
  const auto game = AddPicker<GameElementPickerGameLogic>(scene, "Word Biscuits", wordBiscuit,
                                                          "picker.words.1", MinigameType::NarrativeMinigame);
  AddNarratedRounds<GPCText>(*game, {{GPCText::Parse("p-p/i-i1/n-n"), "picker.exampleword.1.en-GB"},
                                     {GPCText::Parse("p-p/a-a1/n-n"), "picker.exampleword.2.en-GB"},
                                     {GPCText::Parse("t-t/i-i1/n-n"), "picker.exampleword.3.en-GB"}});
}

SCENE(NarrativeSoundPicker) {
  const auto game = AddPicker<SoundPickerMinigameLogic>(scene, "Sound Biscuits", soundBiscuit,
                                                        "picker.friends.1", MinigameType::NarrativeMinigame);
  AddNarratedRounds<PhonemeKey>(*game, {{PhonemeKey::S, "picker.examplesound.1.en-GB"},
                                        {PhonemeKey::T, "picker.examplesound.2.en-GB"},
                                        {PhonemeKey::P, "picker.examplesound.3.en-GB"}});
}

}  // namespace Tandrel::Picker
