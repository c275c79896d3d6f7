#include "literacy/characters/SoundFriends.h"

#include "literacy/characters/MicroAnimation.h"

namespace Zelmor {

std::string PictureOf(PhonemeKey sound) {
  static const std::string prefix = "sound-";
  return prefix + PhonemeKeyUtility::WrittenForm(sound);
}

namespace {

/// Makes a skeleton whose only part is the pose, pivoted at its feet. Its animations scale, move or turn that
/// part, so one of each kind can play at the same time on different tracks.
SkeletonRef FigureOf(const PictureRef& pose) {
  using enum PartMovement::Kind;
  const Vec2 size = pose->area.Size(), feet{.5f, .1f};
  Skeleton figure{.name = pose->name, .size = size, .parts = {{"body", pose, feet, size * feet}}};
  const auto add = [&](const char* animation, PartMovement::Kind kind, std::vector<PartMovement::Key> keys) {
    figure.clips[animation] = {keys.back().time, {{0, kind, keys}}};
  };
  add("idle", Scale, {{0, {1, 1}}, {1.2f, {1.025f, .97f}}, {2.4f, {1, 1}}});
  add("talk", Scale, {{0, {1, 1}}, {.16f, {.95f, 1.08f}}, {.34f, {1.05f, .95f}}, {.5f, {1, 1}}});
  add("hop", Move, {{0, {}}, {.2f, {0, 34}}, {.4f, {}}, {.52f, {0, 10}}, {.64f, {}}});
  add("wiggle", Turn, {{0, {}}, {.15f, {7}}, {.4f, {-7}}, {.62f, {4}}, {.8f, {}}});
  return std::make_shared<Skeleton>(std::move(figure));
}

const AssetOf<MicroAnimationSet> fidgets("Fidgets of the sound friends", [](MicroAnimationSet& set) {
  set.items = {{"hop", 4, 8, true}, {"wiggle", 3, 6}};
});

const AssetOf<VisualDirectorySet> looks("Looks of the sound friends", [](VisualDirectorySet& set) {
  using enum PhonemeKey;
  set.names = {{MISSING, "Stranger"},
               {A1, "Apple"},
               {A2, "Acorn"},
               {A3, "Car"},
               {A4, "Air"},
               {B, "Bee"},
               {C, "Cat"},
               {CH, "Chick"},
               {CR, "Crab"},
               {D, "Dog"},
               {DH, "Feather"},
               {DR, "Drum"},
               {E1, "Egg"},
               {E2, "Eagle"},
               {E3, "Earth"},
               {E4, "Ear"},
               {F, "Fish"},
               {G, "Goat"},
               {H, "Hedgehog"},
               {I1, "Igloo"},
               {I2, "Ice cream"},
               {J, "Jam"},
               {K, "Kite"},
               {L, "Lion"},
               {M, "Mouse"},
               {N, "Nest"},
               {NG, "Ring"},
               {O1, "Octopus"},
               {O2, "Ocean wave"},
               {O3, "Moon"},
               {O4, "Book"},
               {O5, "Orca"},
               {O6, "Owl"},
               {O7, "Oyster"},
               {P, "Pig"},
               {Q, "Queen"},
               {R, "Rabbit"},
               {S, "Snake"},
               {SC, "Skunk"},
               {SH, "Sheep"},
               {ST, "Star"},
               {T, "Turtle"},
               {TH, "Thumb"},
               {TR, "Tree"},
               {U1, "Umbrella"},
               {U2, "Sleepyhead"},
               {V, "Volcano"},
               {W, "Watermelon"},
               {X, "Box"},
               {Y, "Yacht"},
               {Z, "Zebra"}};
  for (const PhonemeKey key : LumaglyphCharacterSet::Keys()) {
    const PictureRef pose = set.poses[key] = FindPicture(PictureOf(key));
    if (pose) set.animations[key] = AnimationData{FigureOf(pose), "idle", fidgets};
  }
  set.animations[CR] = AnimationDoubleKey{C, R};
  set.animations[DR] = AnimationDoubleKey{D, R};
  set.animations[SC] = AnimationDoubleKey{S, C};
  set.animations[ST] = AnimationDoubleKey{S, T};
  set.animations[TR] = AnimationDoubleKey{T, R};
});

Ref<PhonemeAudioDirectory> RecordingsOf(const std::string& keySet) {
  const auto recordings = MakeAsset<PhonemeAudioDirectory>(keySet);
  for (const PhonemeKey key : PhonemeKeyUtility::Keys()) {
    recordings->directory[key] = {keySet, PhonemeKeyUtility::WrittenForm(key), 1};
  }
  return recordings;
}

// Games ask for a friend by its plain recording. That is its sound too: whoever heard "Moon" would only have
// to find the moon.
const AssetOf<AudioDirectorySet> voices("Voices of the sound friends", [](AudioDirectorySet& set) {
  using enum AudioDirectorySet::AudioType;
  const Ref<PhonemeAudioDirectory> sounds = RecordingsOf("phonemes");
  set.directories = {{Plain, sounds}, {Rhyme, RecordingsOf("characterrhymes")}, {Sound, sounds}};
});

}  // namespace

const AssetOf<LumaglyphCharacterLoadableSet> soundFriends("Sound friends",
                                                          [](LumaglyphCharacterLoadableSet& set) {
                                                            set.visualSet = looks;
                                                            set.audioSet = voices;
                                                          });

}  // namespace Zelmor
