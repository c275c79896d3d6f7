#include "literacy/speech/SpeechRequests.h"

#include "engine/device/Settings.h"
#include "engine/web/Address.h"

namespace Zelmor::Speech {

static const ConfigOf<GCTTSConfig> service([](GCTTSConfig& config) {
  const auto operation = [](const std::string& name) {
    const std::string address = Settings::Get("speech-" + name);
    return address.empty() ? name : address;
  };
  config.baseUrl = Settings::Get("speech-address");
  config.synthesizeUrl = operation("synthesize");
  config.voicesUrl = operation("voices");
  config.key = Settings::Get("speech-key");
});

std::string GCTTSConfig::BuildUri(const std::string& relativeUri) const {
  if (const auto address = Address::Resolve(baseUrl, relativeUri)) return *address;
  throw FormatError("Malformed URI in the Text-To-Speech config.");
}

JSONNode VoiceSelectionParams::ToJSON() const {
  return JSONNode::Object().Set("languageCode", languageCode).Set("name", name);
}

JSONNode AudioConfig::ToJSON() const {
  return JSONNode::Object()
      .Set("audioEncoding", ToText(audioEncoding))
      .Set("speakingRate", speakingRate)
      .Set("pitch", pitch)
      .Set("effectsProfileId", JSONUtility::ToJSON(effectsProfileId));
}

ListVoicesAPIRequest::ListVoicesAPIRequest(const std::string& languageCode)
    : APIRequest(GetWebRequestBuilder()) {
  webRequestBuilder.SetRequestURL(GCTTSConfig::voices());
  if (!languageCode.empty()) webRequestBuilder.AddQueryParameter("languageCode", languageCode);
  webRequestBuilder.AddQueryParameter("key", GCTTSConfig::aPIKey());
}

namespace {

struct SynthesizeSpeechRequestBody : IJSONSerializable {
  JSONNode input;
  VoiceSelectionParams voice;
  AudioConfig audioConfig;

  JSONNode ToJSON() const override {
    return JSONNode::Object()
        .Set("input", input)
        .Set("voice", voice.ToJSON())
        .Set("audioConfig", audioConfig.ToJSON());
  }
};

}  // namespace

SynthesizeSpeechAPIRequest::SynthesizeSpeechAPIRequest(const std::string& kind, const std::string& input,
                                                       const VoiceSelectionParams& voice,
                                                       const AudioConfig& config)
    : APIRequest(PostWebRequestBuilder()) {
  SynthesizeSpeechRequestBody body;
  body.input.Set(kind, input);
  body.voice = voice;
  body.audioConfig = config;
  webRequestBuilder.SetRequestURL(GCTTSConfig::synthesize());
  webRequestBuilder.AddQueryParameter("key", GCTTSConfig::aPIKey());
  webRequestBuilder.SetRequestBody(body);
}

Voice::Voice(const JSONNode& json)
    : languageCodes(JSONUtility::Extract<std::vector<std::string>>(json["languageCodes"])),
      name(json["name"].text()),
      ssmlGender(JSONUtility::Extract<SsmlVoiceGender>(json["ssmlGender"])),
      naturalSampleRateHertz(json["naturalSampleRateHertz"].integer()) {}

ListVoicesResponse ListVoicesResponse::ParseFromJSONString(const std::string& text) {
  const JSONNode json = JSONNode::Parse(text);
  ListVoicesResponse response;
  for (const JSONNode& voice : json["voices"].elements()) response.voices.emplace_back(voice);
  return response;
}

SynthesizeSpeechResponse SynthesizeSpeechResponse::ParseFromJSONString(const std::string& text) {
  const JSONNode json = JSONNode::Parse(text);
  if (!json["audioContent"].isText()) throw InvalidDataError("The answer holds no audio");
  return {json["audioContent"].text()};
}

}  // namespace Zelmor::Speech
