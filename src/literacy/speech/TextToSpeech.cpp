#include "literacy/speech/TextToSpeech.h"

#include "engine/core/App.h"
#include "engine/data/Crypto.h"
#include "engine/device/Files.h"
#include "engine/web/Address.h"

namespace Zelmor::Speech {

namespace {

struct Manner {
  VoiceSelectionParams voice;
  AudioConfig config;
};

Manner& manner() { return RunState<Manner>(); }

/// Sends the request and removes the API key from its error text: a service may quote the address that it
/// rejects, and errors get logged and shown.
template <class Response>
Task<WebResult<Response>> Ask(APIRequest request) {
  WebResult<Response> result = co_await Call(std::move(request), &Response::ParseFromJSONString);
  if (const std::string& key = GCTTSConfig::aPIKey(); result.error && !key.empty()) {
    std::string& text = result.error->errorResponse;
    text = Replace(Replace(text, key, "..."), Escape(key), "...");
  }
  co_return result;
}

}  // namespace

VoiceSelectionParams TextToSpeech::voice() { return manner().voice; }
void TextToSpeech::SetVoice(std::optional<VoiceSelectionParams> voice) {
  manner().voice = voice.value_or(VoiceSelectionParams());
}
void TextToSpeech::SetSpeed(float speed) { manner().config.speakingRate = std::clamp(speed, .25f, 4.f); }
void TextToSpeech::SetPitch(float pitch) { manner().config.pitch = std::clamp(pitch, -20.f, 20.f); }

Task<WebResult<ListVoicesResponse>> TextToSpeech::GetVoicesAsync() {
  co_return co_await Ask<ListVoicesResponse>(ListVoicesAPIRequest());
}

Task<WebResult<SynthesizeSpeechResponse>> TextToSpeech::SynthesizeSpeechRawAsync(std::string text) {
  co_return co_await Ask<SynthesizeSpeechResponse>(
      SynthesizeSpeechAPIRequest(text, voice(), manner().config));
}

Task<WebResult<SynthesizeSpeechResponse>> TextToSpeech::SynthesizeSpeechRawAsync(XElement ssml) {
  co_return co_await Ask<SynthesizeSpeechResponse>(
      SynthesizeSpeechAPIRequest(ssml, voice(), manner().config));
}

Task<WebResult<Ref<AudioClip>>> TextToSpeech::SynthesizeSpeechAsync(std::string text, std::string name) {
  const auto [response, error] = co_await SynthesizeSpeechRawAsync(std::move(text));
  if (error) co_return {.error = error};
  try {
    co_return {.value = SynthesizeSpeechResponseProcessor::ConvertToAudioClip(*response, std::move(name))};
  } catch (const Error& failure) {
    co_return {.error = WebRequestError::ExceptionError(failure)};
  }
}

namespace SynthesizeSpeechResponseProcessor {

Ref<AudioClip> ConvertToAudioClip(const SynthesizeSpeechResponse& response, std::string name) {
  return MakeAsset<AudioClip>(std::move(name), FromBase64(response.audioContent));
}

void SaveToPersistentDataPath(const SynthesizeSpeechResponse& response, const std::string& fileName) {
  constexpr std::string_view forbidden("/\\\0", 3);
  if (fileName.empty() || fileName.starts_with('.') || fileName.find_first_of(forbidden) != fileName.npos) {
    throw ArgumentError("Speech is saved under a plain file name", "fileName");
  }
  WriteFile(DataFolder::path() + "/" + fileName, FromBase64(response.audioContent));
}

}  // namespace SynthesizeSpeechResponseProcessor

namespace SSMLDocument {

XElement CreateSpeakElement() { return XElement("speak"); }

XElement CreateBreakElement(int millisecond) {
  return XElement("break").SetAttribute("time", ToText(millisecond) + "ms");
}

XElement CreateBreakElement(BreakStrength breakStrength) {
  constexpr std::array strengths{"x-weak", "weak", "medium", "strong", "x-strong"};
  return XElement("break").SetAttribute("strength", strengths.at(size_t(breakStrength)));
}

XElement CreateEmphasisElement(std::string text, EmphasisLevel emphasisLevel) {
  constexpr std::array levels{"strong", "moderate", "none", "reduced"};
  return XElement("emphasis")
      .SetAttribute("level", levels.at(size_t(emphasisLevel)))
      .AddText(std::move(text));
}

}  // namespace SSMLDocument
}  // namespace Zelmor::Speech
