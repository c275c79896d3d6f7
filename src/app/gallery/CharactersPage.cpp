#include "app-frame/audio/AudioChannel.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/Button.h"
#include "literacy/characters/MicroAnimation.h"
#include "literacy/characters/SoundFriends.h"

namespace Tandrel {

static const AssetOf<RuntimeVOXAudioEvent> characterVoice("Gallery character");

/// Characters that stand for two sounds have no figure of their own, so they show their still picture.
static void AddCharacter(Spot spot, PhonemeKey key) {
  constexpr float height = 108;
  const CharacterAnimationInfo info = soundFriends->Item(key).animationInfo;
  const auto* data = std::get_if<AnimationData>(&info);
  if (!data) {
    spot.Add<Image>(PictureOf(key), height);
    return;
  }
  const auto figure = spot.Add<SkeletonAnimation>("", height);
  figure->skeleton(data->skeleton);
  figure->SetAnimation(data->mainAnimation, true);
  figure->Attach<MicroAnimationPlayer>()->animation = {"wiggle", 2, 12};
}

GALLERY_PAGE(Characters, "sound-p") {
  const Ref<Grid> grid =
      page.Card("A character for each phoneme: touch one for its rhyme")->Add<Grid>(10, 0.f);
  for (const PhonemeKey key : PhonemeKeyUtility::Keys()) {
    const Ref<Button> tile = grid->Size(146, 156).Add<Button>();
    AddCharacter(tile->At(Top), key);
    tile->At(Bottom).Add<Label>(PhonemeKeyUtility::WrittenForm(key), Theme::caption);
    tile->onClicked += [key] { AudioChannel::Play(characterVoice, soundFriends->Item(key).rhymeAudio); };
  }
}

}  // namespace Tandrel
