#include "literacy/characters/SoundFriends.h"

#include "engine/core/Scene.h"
#include "engine/test/TestApp.h"
#include "literacy/characters/MicroAnimation.h"
#include "literacy/phonics/GPCTextObject.h"
#include "literacy/phonics/LetterLoadableSet.h"

namespace Zelmor {
namespace {

using SoundFriendsTest = TestApp;

TEST_F(SoundFriendsTest, EverySoundAndLetterIsWhole) {
  Await(soundFriends->LoadAsync());
  for (const PhonemeKey key : PhonemeKeyUtility::Keys()) {
    const LumaglyphCharacter character = soundFriends->Item(key);
    EXPECT_TRUE(!character.characterName.empty() && character.idlePose && character.animationInfo.index() &&
                character.plainAudio && character.rhymeAudio && character.soundAudio)
        << PhonemeKeyUtility::WrittenForm(key);
  }
  EXPECT_TRUE(soundFriends->Item(PhonemeKey::MISSING).idlePose);
  EXPECT_FALSE(soundFriends->Item(PhonemeKey::NONE).idlePose);

  Await(alphabet->LoadAsync());
  for (const LetterKey key : LetterLoadableSet::Keys()) EXPECT_TRUE(alphabet->Item(key).audio);
  EXPECT_EQ(alphabet->Item(LetterKey::A).audio, soundFriends->Item(PhonemeKey::A1).soundAudio);
  EXPECT_EQ(alphabet->Item(LetterKey::Z).pronunciation, PhonemeSequence{PhonemeKey::Z});
  EXPECT_THROW(alphabet->Item(LetterKey::NONE), KeyNotFoundError);
}

TEST_F(SoundFriendsTest, AMissingOrRepeatedRecordingShiftsNoOther) {
  const auto audios = MakeAsset<LetterAudioDirectory>("");
  audios->directory = {{LetterKey::A, {"phonemes", "none", 1}},
                       {LetterKey::B, {"phonemes", "c", 1}},
                       {LetterKey::C, {"phonemes", "c", 1}}};
  std::vector<int> steps;
  audios->progress = [&](int step, int) { steps.push_back(step); };
  Await(audios->LoadAsync());
  EXPECT_EQ(TakeErrors(), 1);
  EXPECT_EQ(steps, (std::vector{1, 2, 3}));
  EXPECT_FALSE(audios->GetAudioClip(LetterKey::A));
  EXPECT_EQ(audios->GetAudioClip(LetterKey::C)->name(), "phonemes.c.1.en-GB");
  EXPECT_FALSE(audios->GetAudioClip(LetterKey::D));
}

TEST_F(SoundFriendsTest, SoundsAndLettersBecomeTexts) {
  EXPECT_EQ(GPCTextObject::Create(PhonemeKey::TH)->gPCString(), "t-th");
  EXPECT_EQ(GPCTextObject::Create(PhonemeKey::NONE)->text(), "");
  EXPECT_EQ(GPCTextObject::Create(LetterKey::B)->gPCString(), "b-a1");
  const auto pieces = GPCTextObject::CreateSequenceObjects(GPCText::Parse("sh-sh/i-i1/p-p"));
  ASSERT_EQ(pieces.size(), 3);
  EXPECT_EQ(pieces[1]->gPCString(), "i-i1");
}

TEST_F(SoundFriendsTest, FiguresThatShareASetEachFidgetOnTheirOwn) {
  const Ref<Scene> scene = app.scenes.Create("Friends");
  const auto data = std::get<AnimationData>(soundFriends->Item(PhonemeKey::S).animationInfo);
  data.microAnimationSet->items = {{"hop", 2, 2, true}, {"wiggle", 3, 3}};
  std::map<std::string, int> played[2];
  for (auto& counts : played) {
    const auto figure = scene->Add<SkeletonAnimation>();
    figure->skeleton(data.skeleton);
    figure->Attach<MicroAnimationSetPlayer>()->animations = data.microAnimationSet;
    figure->onComplete += [&counts](int track, std::string name) { ++counts[name + std::to_string(track)]; };
  }
  Run(5);
  for (const auto& counts : played)
    EXPECT_EQ(counts, (std::map<std::string, int>{{"hop1", 3}, {"wiggle2", 1}}));
}

}  // namespace
}  // namespace Zelmor
