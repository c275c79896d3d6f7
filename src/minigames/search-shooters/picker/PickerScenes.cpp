#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Scene.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigames/search-shooters/picker/Galley.h"
#include "minigames/search-shooters/picker/PickerMinigameController.h"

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
  game->Add<MinigameLiteracyAdaptivenessDriver>();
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

SCENE(NarrativeWordPicker) {
  const auto game = AddPicker<GameElementPickerGameLogic>(scene, "Word Biscuits", wordBiscuit,
                                                          "picker.words.1", MinigameType::NarrativeMinigame);
  Rounds::Narrated(*game);
}

SCENE(NarrativeSoundPicker) {
  const auto game = AddPicker<SoundPickerMinigameLogic>(scene, "Sound Biscuits", soundBiscuit,
                                                        "picker.friends.1", MinigameType::NarrativeMinigame);
  Rounds::Narrated(*game);
}

}  // namespace Tandrel::Picker
