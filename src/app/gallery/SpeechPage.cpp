#include "app-frame/audio/AudioChannel.h"
#include "app/gallery/Gallery.h"
#include "engine/data/Text.h"
#include "engine/device/Settings.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "literacy/speech/SpeechTesters.h"

namespace Tandrel {

using namespace Speech;

static const AssetOf<RuntimeVOXAudioEvent> fetchedWords("Gallery speech", [](RuntimeVOXAudioEvent& voice) {
  voice.playStrategy = PlayStrategy::Concatenate;
});

static void AddSpeechServiceTesters(GalleryPage& page, Column& card) {
  const Ref<TextField> field = card.Add<TextField>("Text");
  field->text("a big ship");
  const auto addButton = [&](const char* name, Event<> action) {
    card.Add<Button>(name, Theme::otherCompact)->onClicked += std::move(action);
  };

  const auto speaker = page.Add<SynthesizeAPITester>();
  speaker->resultPlayer = speaker->Attach<AudioSource>();
  addButton("Say it", [=] {
    speaker->text = field->text();
    speaker->SynthesizeEvent();
  });
  const auto saver = page.Add<SaveTTSAudioFilesTester>();
  addButton("Save it in the data folder", [=] {
    saver->text = field->text();
    saver->voices = {TextToSpeech::voice()};
    saver->SynthesizeEvent();
  });

  // These testers do their work on their first frame, so each press adds a new one.
  addButton("Fetch it word by word", [=] {
    const auto fetcher = speaker->Add<SynthMultipleAPITester>();
    fetcher->texts = Split(Trim(field->text()), " ");
    fetcher->audioEvent = fetchedWords;
  });
  addButton("Play the fetched words", [] { AudioChannel::Play(fetchedWords); });
  addButton("List the voices in the log", [=] { speaker->Add<ListVoiceAPITester>(); });
}

GALLERY_PAGE(Speech, "parrot") {
  const Ref<Column> service = page.Card("The speech service");
  if (Settings::Get("speech-address").empty()) {
    service->Width(620).Add<Label>("To try one, name it in the settings speech-address and speech-key.",
                                   Theme::body);
  } else {
    AddSpeechServiceTesters(page, *service);
  }

  const auto output = page.Add<AudioSource>();
  page.Card("Clips made from samples")->Add<Button>("Play a copy", Theme::otherCompact)->onClicked += [=] {
    const auto copier = output->Add<AudioSetDataTester>();
    copier->input = FindClip("win");
    copier->outputDestination = output;
  };
}

}  // namespace Tandrel
