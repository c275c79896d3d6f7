#include "lessons/narrative/LumaglyphCharacterAnimator.h"

#include "literacy/characters/MicroAnimation.h"
#include "literacy/characters/SoundFriends.h"

namespace Tandrel::Lessons {

void LumaglyphCharacterAnimator::SetAnimation(PhonemeKey phonemeKey) {
  for (const AnimationPlayer& player : std::exchange(_animationPlayers, {}))
    player.figure->object().Destroy();
  if (_pairsOwnFace) _pairsOwnFace->object().Destroy();
  const auto play = [this](PhonemeKey key, float x, float height) {
    const CharacterAnimationInfo info = soundFriends->Item(key).animationInfo;
    if (const auto* data = std::get_if<AnimationData>(&info)) Play(*data, x, height);
  };
  const CharacterAnimationInfo info = soundFriends->Item(phonemeKey).animationInfo;
  const auto* pair = std::get_if<AnimationDoubleKey>(&info);
  if (!pair) return play(phonemeKey, 0, 440);
  play(pair->key1, -180, 360);
  play(pair->key2, 180, 360);
  _pairsOwnFace = At(Centre, {0, 450}).Add<Image>(PictureOf(phonemeKey), 210);
}

void LumaglyphCharacterAnimator::Play(const AnimationData& data, float x, float height) {
  const auto figure = At(Centre, {x, height * .46f}).Add<SkeletonAnimation>("", height);
  figure->skeleton(data.skeleton);
  figure->SetAnimation(data.mainAnimation, true);
  figure->Attach<MicroAnimationSetPlayer>()->animations = data.microAnimationSet;
  _animationPlayers.push_back({figure, data.mainAnimation});
}

void LumaglyphCharacterAnimator::Talk() {
  for (const AnimationPlayer& player : _animationPlayers) player.figure->SetAnimation("talk", true);
}

void LumaglyphCharacterAnimator::Rest() {
  for (const auto& [figure, mainAnimation] : _animationPlayers) figure->SetAnimation(mainAnimation, true);
}

void LumaglyphCharacterAnimator::Hop() {
  for (const AnimationPlayer& player : _animationPlayers) player.figure->SetAnimation("hop", false, 1);
}

}  // namespace Tandrel::Lessons
