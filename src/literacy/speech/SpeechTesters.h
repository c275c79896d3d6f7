#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "literacy/speech/TextToSpeech.h"

// Components with which a developer tries a speech service, on the gallery's page "Speech". They report to
// the log.
namespace Zelmor::Speech {

/// Lists the service's voices on its first frame.
class ListVoiceAPITester : public Component {
  void OnFirstFrame() override { List(); }
  static Task<> List();
};

/// Speaks a text and tells how long the service took.
class SynthesizeAPITester : public Component {
 public:
  std::string text;
  Ref<AudioSource> resultPlayer;
  Ref<AudioClip> result;

  Task<> SynthesizeEvent();
};

/// Fetches the texts one after another on its first frame, and gives the clips to `audioEvent`.
class SynthMultipleAPITester : public Component {
 public:
  std::vector<std::string> texts;
  Ref<RuntimeVOXAudioEvent> audioEvent;

 private:
  void OnFirstFrame() override { Fetch(texts, audioEvent); }
  static Task<> Fetch(std::vector<std::string> texts, Ref<RuntimeVOXAudioEvent> audioEvent);
};

/// Saves one WAV file of the text for each voice. The last voice, the speed and the pitch stay set in
/// TextToSpeech afterwards.
class SaveTTSAudioFilesTester : public Component {
 public:
  std::string text;
  float speed = 1, pitch = 0;
  std::vector<VoiceSelectionParams> voices;

  Task<> SynthesizeEvent();
};

/// Plays a copy of `input`, made from its samples, on its first frame.
class AudioSetDataTester : public Component {
 public:
  Ref<AudioClip> input;
  Ref<AudioSource> outputDestination;

 private:
  void OnFirstFrame() override;
};

}  // namespace Zelmor::Speech
