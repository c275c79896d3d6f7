#pragma once

#include "engine/sound/AudioClip.h"
#include "literacy/speech/SpeechRequests.h"

namespace Zelmor::Speech {

/// Has a web service speak what no recording holds. Voice, speed and pitch count for all later requests of
/// the run. A request fails only when the service has no address; all else that goes wrong is its result's
/// error.
struct TextToSpeech {
  static VoiceSelectionParams voice();
  /// Nothing brings the usual one back.
  static void SetVoice(std::optional<VoiceSelectionParams> voice);
  /// From 0.25 to 4.
  static void SetSpeed(float speed);
  /// From -20 to 20.
  static void SetPitch(float pitch);

  static Task<WebResult<ListVoicesResponse>> GetVoicesAsync();
  static Task<WebResult<SynthesizeSpeechResponse>> SynthesizeSpeechRawAsync(std::string text);
  static Task<WebResult<SynthesizeSpeechResponse>> SynthesizeSpeechRawAsync(XElement ssml);
  /// The clip bears the name and belongs to the caller, who ends it with `assets().Release`.
  static Task<WebResult<Ref<AudioClip>>> SynthesizeSpeechAsync(std::string text, std::string name);
};

namespace SynthesizeSpeechResponseProcessor {

/// Fails when the content is no sound.
Ref<AudioClip> ConvertToAudioClip(const SynthesizeSpeechResponse& response, std::string name);
/// Writes the WAV file into the app's data folder. The name may come from the service, so one that leads
/// anywhere else fails with an ArgumentError.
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
