#pragma once

#include "engine/data/XElement.h"
#include "foundation/tools/ScriptableConfigBase.h"
#include "foundation/web/APIRequest.h"

namespace Zelmor::Speech {

/// Where the speech service is, from the settings "speech-address", "speech-key" and, where the service calls
/// its operations otherwise, "speech-synthesize" and "speech-voices".
class GCTTSConfig : public ScriptableConfigBase<GCTTSConfig> {
 public:
  std::string baseUrl, synthesizeUrl, voicesUrl, key;

  // Both throw a FormatError when the settings give no valid address.
  static std::string synthesize() { return Instance().BuildUri(Instance().synthesizeUrl); }
  static std::string voices() { return Instance().BuildUri(Instance().voicesUrl); }
  static const std::string& aPIKey() { return Instance().key; }

 private:
  std::string BuildUri(const std::string& relativeUri) const;
};

NAMED_ENUM(AudioEncoding, AUDIO_ENCODING_UNSPECIFIED, LINEAR16, MP3, OGG_OPUS)
NAMED_ENUM(SsmlVoiceGender, SSML_VOICE_GENDER_UNSPECIFIED, MALE, FEMALE, NEUTRAL)

struct VoiceSelectionParams {
  std::string languageCode = "en-GB", name = "en-GB-Standard-C";

  JSONNode ToJSON() const;
};

struct AudioConfig {
  AudioEncoding audioEncoding = AudioEncoding::LINEAR16;
  float speakingRate = 1, pitch = 0;
  std::vector<std::string> effectsProfileId{"handset-class-device"};

  JSONNode ToJSON() const;
};

struct ListVoicesAPIRequest : APIRequest {
  /// An empty `languageCode` lists the voices of all languages.
  explicit ListVoicesAPIRequest(const std::string& languageCode = {});
};

class SynthesizeSpeechAPIRequest : public APIRequest {
 public:
  SynthesizeSpeechAPIRequest(const std::string& text, const VoiceSelectionParams& voice,
                             const AudioConfig& config)
      : SynthesizeSpeechAPIRequest("text", text, voice, config) {}
  SynthesizeSpeechAPIRequest(const XElement& ssml, const VoiceSelectionParams& voice,
                             const AudioConfig& config)
      : SynthesizeSpeechAPIRequest("ssml", ssml.ToXMLText(), voice, config) {}

 private:
  SynthesizeSpeechAPIRequest(const std::string& kind, const std::string& input,
                             const VoiceSelectionParams& voice, const AudioConfig& config);
};

struct Voice {
  explicit Voice(const JSONNode& json);

  std::vector<std::string> languageCodes;
  std::string name;
  SsmlVoiceGender ssmlGender;
  int naturalSampleRateHertz;
};

struct ListVoicesResponse {
  std::vector<Voice> voices;

  static ListVoicesResponse ParseFromJSONString(const std::string& text);
};

struct SynthesizeSpeechResponse {
  std::string audioContent;  ///< A WAV file, in base 64.

  /// Fails when the answer holds no audio.
  static SynthesizeSpeechResponse ParseFromJSONString(const std::string& text);
};

}  // namespace Zelmor::Speech
