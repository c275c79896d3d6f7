#include "literacy/speech/SpeechTesters.h"

#include "engine/core/Time.h"
#include "engine/data/Format.h"

namespace Zelmor::Speech {

Task<> ListVoiceAPITester::List() {
  const auto [response, error] = co_await TextToSpeech::GetVoicesAsync();
  if (error) co_return Log::Error(error->errorResponse);
  for (const Voice& voice : response->voices) {
    Log::Info(Format("{0} {1} {2}", voice.name, voice.ssmlGender, voice.naturalSampleRateHertz));
  }
}

Task<> SynthesizeAPITester::SynthesizeEvent() {
  const Ref<SynthesizeAPITester> self = this;
  const double start = Time::unscaledNow();
  const auto [clip, error] = co_await TextToSpeech::SynthesizeSpeechAsync(text, "");
  if (error) co_return Log::Error(error->errorResponse);
  if (!self) co_return assets().Release(*clip);
  const Ref<AudioClip> before = std::exchange(result, *clip);
  resultPlayer->clip(result);
  resultPlayer->Play();
  assets().Release(before);
  Log::Info(Format("Elapsed time: {0:0.00} s", Time::unscaledNow() - start));
}

Task<> SynthMultipleAPITester::Fetch(std::vector<std::string> texts, Ref<RuntimeVOXAudioEvent> audioEvent) {
  AudioClips clips;
  for (const std::string& text : texts) {
    const auto [clip, error] = co_await TextToSpeech::SynthesizeSpeechAsync(text, "");
    if (error) Log::Error(error->errorResponse);
    if (clip) clips.push_back(*clip);
  }
  audioEvent->SetAudioClips(clips);
}

Task<> SaveTTSAudioFilesTester::SynthesizeEvent() {
  const Ref<SaveTTSAudioFilesTester> self = this;
  for (const VoiceSelectionParams& voice : std::vector(voices)) {
    TextToSpeech::SetVoice(voice);
    TextToSpeech::SetSpeed(speed);
    TextToSpeech::SetPitch(pitch);
    const auto [response, error] = co_await TextToSpeech::SynthesizeSpeechRawAsync(text);
    if (response) SynthesizeSpeechResponseProcessor::SaveToPersistentDataPath(*response, voice.name + ".wav");
    if (!self) co_return;
  }
  Log::Info("DONE");
}

void AudioSetDataTester::OnFirstFrame() {
  outputDestination->clip(MakeAsset<AudioClip>("output", input->samples(), input->channels(), input->rate()));
  outputDestination->Play();
}

}  // namespace Zelmor::Speech
