#pragma once

#include "engine/sound/AudioClip.h"
#include "literacy/speech/SpeechRequests.h"

namespace Zelmor::Speech {

/// The client of a web service that speaks texts which have no recording. Voice, speed and pitch apply to all
/// later requests of the run. A task throws only when the service has no valid address; any other failure
/// comes back as the result's error.
struct TextToSpeech {
  static VoiceSelectionParams voice();
  /// An empty value restores the default voice.
  static void SetVoice(std::optional<VoiceSelectionParams> voice);
  /// The speed is clamped to 0.25 to 4.
  static void SetSpeed(float speed);
  /// The pitch is clamped to -20 to 20.
  static void SetPitch(float pitch);

  static Task<WebResult<ListVoicesResponse>> GetVoicesAsync();
  static Task<WebResult<SynthesizeSpeechResponse>> SynthesizeSpeechRawAsync(std::string text);
  static Task<WebResult<SynthesizeSpeechResponse>> SynthesizeSpeechRawAsync(XElement ssml);
  /// The clip is called `name`. The caller owns it and frees it with `assets().Release`.
  static Task<WebResult<Ref<AudioClip>>> SynthesizeSpeechAsync(std::string text, std::string name);
};

namespace SynthesizeSpeechResponseProcessor {

/// Throws when the response's content is no sound file.
Ref<AudioClip> ConvertToAudioClip(const SynthesizeSpeechResponse& response, std::string name);
/// Writes the WAV file into the app's data folder. `fileName` may come from the service, so anything but a
/// plain file name throws an ArgumentError.
void SaveToPersistentDataPath(const SynthesizeSpeechResponse& response, const std::string& fileName);

}  // namespace SynthesizeSpeechResponseProcessor

/// The elements that tell the service how to speak a text; the caller puts them together.
namespace SSMLDocument {

enum class BreakStrength { ExtraWeak, Weak, Medium, Strong, ExtraStrong };
enum class EmphasisLevel { Strong, Moderate, None, Reduced };

XElement CreateSpeakElement();
XElement CreateBreakElement(int millisecond);
XElement CreateBreakElement(BreakStrength breakStrength);
XElement CreateEmphasisElement(std::string text, EmphasisLevel emphasisLevel);

}  // namespace SSMLDocument
}  // namespace Zelmor::Speech
