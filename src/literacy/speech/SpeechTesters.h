#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "literacy/speech/TextToSpeech.h"

// Components with which a developer tries a speech service from a scene. They tell what happens in the log.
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

/// On its first frame it fetches the texts one after another and gives them to a voice.
class SynthMultipleAPITester : public Component {
 public:
  std::vector<std::string> texts;
  Ref<RuntimeVOXAudioEvent> audioEvent;

 private:
  void OnFirstFrame() override { Fetch(texts, audioEvent); }
  static Task<> Fetch(std::vector<std::string> texts, Ref<RuntimeVOXAudioEvent> audioEvent);
};

/// Saves a text as each of the voices speaks it. The last voice, the speed and the pitch stay in force.
class SaveTTSAudioFilesTester : public Component {
 public:
  std::string text;
  float speed = 1, pitch = 0;
  std::vector<VoiceSelectionParams> voices;

  Task<> SynthesizeEvent();
};

/// On its first frame it plays a copy of a clip, made from the clip's samples.
class AudioSetDataTester : public Component {
 public:
  Ref<AudioClip> input;
  Ref<AudioSource> outputDestination;

 private:
  void OnFirstFrame() override;
};

}  // namespace Zelmor::Speech
