#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/audio/BGMPlayer.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/VolumePromptScenario.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "literacy/phonics/PhonemeKey.h"

namespace Tandrel {

static const AssetOf<BGMAudioEvent> music("Gallery music",
                                          [](BGMAudioEvent& music) { music.clip = FindClip("music"); });
static const AssetOf<AddressableVOXAudioEvent> story("Gallery story", [](AddressableVOXAudioEvent& story) {
  story.audioKeys = {{"story", "harbour", 1}, {"story", "harbour", 2}, {"story", "harbour", 3}};
  story.playStrategy = PlayStrategy::Concatenate;
});

/// Takes the radio effect off the voices' AudioSource when the page closes, since that source outlives the
/// page.
class PlainVoicesAfterwards : public Component {
  void OnDestroyed() override {
    if (_voices) _voices->outputGroup = {};
  }

  const Ref<AudioSource> _voices = AudioChannel::GetVOXAudioSource();
};

static void AddSwitch(const Ref<Column>& card, const char* name, const Ref<AudioSwitch>& audioSwitch) {
  card->Add<Toggle>(name, audioSwitch->value())->onValueChanged +=
      {audioSwitch.Get(), [=](bool isOn) { audioSwitch->value(isOn); }};
}

GALLERY_PAGE(Sound, "drum") {
  page.Add<BGMPlayer>()->bGMAudioEvents = {music};
  const Ref<Column> switches = page.Card("Sound");
  AddSwitch(switches, "Music", BGMSwitch);
  AddSwitch(switches, "Effects", SFXSwitch);
  AddSwitch(switches, "Voices", VOXSwitch);
  switches->Add<Toggle>("By radio")->onValueChanged += [](bool isRadio) {
    AudioChannel::GetVOXAudioSource()->outputGroup = isRadio ? radioOutput : Ref<OutputGroup>();
  };
  switches->Attach<PlainVoicesAfterwards>();
  const Ref<Label> said = switches->Add<Label>("Nobody speaks", Theme::caption);
  switches->Add<Button>("Tell a story")->onClicked += [=] {
    said->text("Somebody speaks");
    AudioChannel::Play(story, {said, [=] { said->text("The end"); }});
  };
  switches->Add<Button>("Skip", Theme::secondary)->onClicked += &AudioChannel::SkipAllTrackedVOXAudioEvent;

  const Ref<Column> effectsCard = page.Card("Effects");
  const Ref<Grid> effects = effectsCard->Add<Grid>(2);
  for (const char* name : {"tap", "pop", "right", "wrong", "star", "win", "slide", "page"}) {
    effects->Add<Button>(name, Theme::option)->onClicked += [=] { AudioChannel::Play(FindEffect(name)); };
  }
  effectsCard->Add<Button>("I can't hear anything", Theme::quiet)->onClicked +=
      {page.Attach<VolumePromptScenario>(), &VolumePromptScenario::NoSoundScenario};

  const Ref<Grid> sounds = page.Card("Letters")->Size(520, 640).Add<ScrollView>()->Add<Grid>(4);
  for (const PhonemeKey phoneme : PhonemeKeyUtility::Keys()) {
    const std::string& name = PhonemeKeyUtility::WrittenForm(phoneme);
    sounds->Add<Button>(name, Theme::option)->onClicked +=
        [=] { AudioChannel::Play(FindVoice("phonemes." + name + ".1")); };
  }
}

}  // namespace Tandrel
