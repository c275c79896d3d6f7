#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/AudioLooper.h"
#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/audio/BGMPlayer.h"
#include "app-frame/audio/GlobalSFXGameEventListener.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SemirandomAudioSelector.h"
#include "app-frame/audio/VolumePromptScenario.h"
#include "app-frame/catalogue/AssetCatalogue.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/sound/DeviceSound.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "foundation/web/RemoteAsset.h"

namespace Tandrel {

class AudioTest : public TestApp {
 protected:
  static Ref<AudioClip> Clip(float seconds) {
    return MakeAsset<AudioClip>("clip", std::vector<float>(size_t(seconds * 1000), .5f), 1, 1000);
  }

  template <class T = VOXAudioEvent>
  static Ref<T> Sound(AudioClips clips, PlayStrategy strategy = PlayStrategy::Simple) {
    const auto event = MakeAsset<T>("event");
    event->clips = std::move(clips);
    event->playStrategy = strategy;
    return event;
  }

  /// Adds a component to a scene, with its fields set before its first hook.
  template <class T>
  Ref<T> Add(const std::function<void(T&)>& prepare) {
    const Ref<Scene> scene = app.scenes.Create("Test");
    const Assembly assembly;
    const Ref<T> made = scene->Add<T>();
    prepare(*made);
    return made;
  }

  Event<> Hear(std::string text) {
    return [=, this] { heard += text; };
  }

  std::string Heard() { return std::exchange(heard, ""); }

  std::string heard;
};

TEST_F(AudioTest, ASoundCompletesOnceWhetherItIsHeardOrNot) {
  using enum PlayStrategy;
  enum Deed { Nothing, Stop, Skip, Pause };
  constexpr float never = 9;
  const AudioClips clips{Clip(1), Clip(.5f)};
  const struct {
    PlayStrategy strategy;
    float delay;
    Deed deed;
    float deedAt, completedAt, silentAt;
  } cases[] = {
      {Simple, 0, Nothing, 0, 1, 1},
      {Simple, .5f, Nothing, 0, 1.5f, 1.5f},
      {Simple, 0, Stop, .25f, never, .25f},
      {Simple, .5f, Stop, .25f, never, .25f},
      {Simple, 0, Skip, .25f, .25f, .25f},
      {Simple, 0, Pause, .25f, 2, 2},
      {Concatenate, 0, Nothing, 0, 1.5f, 1.5f},
      {Concatenate, 0, Skip, 1.25f, 1.25f, 1.25f},
      {Concatenate, 0, Stop, 1.25f, never, 1.25f},
      {Concatenate, 0, Pause, 1.25f, 2.5f, 2.5f},
      {OneShot, 0, Nothing, 0, 1, 0},
      {OneShot, 0, Stop, .25f, never, 0},
      {Loop, 0, Nothing, 0, never, never},
      {Loop, 0, Skip, 2.25f, 2.25f, 2.25f},
  };
  for (const bool isOn : {true, false}) {
    VOXSwitch->value(isOn);
    for (const auto& c : cases) {
      SCOPED_TRACE("case " + std::to_string(&c - cases) + (isOn ? " on" : " off"));
      const auto voice = Sound(clips, c.strategy);
      voice->delay = c.delay;
      float now = 0, completedAt = never, silentAt = never;
      voice->SetCompletionHandler([&] { completedAt = completedAt == never ? now : -1; });
      voice->Play(AudioChannel::GetVOXAudioSource());
      for (; now < 4; now += .25f, app.Frame(.25f)) {
        if (c.deed == Stop && now == c.deedAt) voice->Stop();
        if (c.deed == Skip && now == c.deedAt) voice->Skip();
        if (c.deed == Pause && now == c.deedAt) voice->Pause();
        if (c.deed == Pause && now == c.deedAt + 1) voice->Resume();
        if (silentAt == never && !voice->isPlaying()) silentAt = now;
      }
      EXPECT_EQ(completedAt, c.completedAt);
      EXPECT_EQ(silentAt, c.silentAt);
      voice->Stop();
    }
  }
}

TEST_F(AudioTest, OneVoiceSpeaksAtATime) {
  const auto a = Sound({Clip(1)}), b = Sound({Clip(1)}), c = Sound({Clip(.5f)});
  a->name("a");
  b->name("b");
  c->name("c");
  AudioChannel::onVOXStartPlay() += [&](const Ref<VOXAudioEvent>& voice) { heard += "(" + voice->name(); };
  AudioChannel::onVOXFinishPlay() += [&](const Ref<VOXAudioEvent>& voice) { heard += voice->name() + ")"; };
  AudioChannel::Play(a, Hear("1"));
  AudioChannel::Play(b, Hear("2"), 1);
  EXPECT_EQ(Heard(), "(a1a)(b");
  EXPECT_FALSE(a->isPlaying());
  Run(1.1f);
  EXPECT_EQ(Heard(), "2b)");

  // A voice that a skipped voice's completion starts is skipped too, and its end doesn't cut off the new
  // voice.
  AudioChannel::Play(a, [=, this] { AudioChannel::Play(c, Hear("3")); });
  Heard();
  AudioChannel::Play(b, Hear("4"));
  EXPECT_EQ(Heard(), "(ca)3c)(b");
  Run(.6f);
  EXPECT_TRUE(b->isPlaying());
  Run(.5f);
  EXPECT_EQ(Heard(), "4b)");
}

TEST_F(AudioTest, ASelectorHoldsTheLatestClipBack) {
  const auto builder = MakeAsset<HistoryQueueSelectionBuilder>("Latest");
  builder->usedQueueSize = 1;
  const auto selector = MakeAsset<SemirandomAudioSelector>("Selector");
  selector->semirandomSelector = {builder, MakeAsset<RuntimeCacheStorage>("Picks")};
  const AudioClips clips{Clip(1), Clip(1), Clip(1)};
  Ref<AudioClip> last;
  for (int i = 0; i < 20; ++i) {
    const Ref<AudioClip> clip = selector->GetAudio(clips);
    EXPECT_NE(clip, last);
    last = clip;
  }
}

TEST_F(AudioTest, TheVoiceBeforeHasNoLastWord) {
  const auto voice = MakeAsset<RuntimeVOXAudioEvent>("voice");
  const Ref<AudioClip> wanted = Clip(1), other = Clip(1);
  const std::function<void()> nag = [&] { AudioChannel::Play(voice, other, nag); };
  nag();
  AudioChannel::Play(voice, wanted);
  EXPECT_EQ(AudioChannel::GetVOXAudioSource()->clip(), wanted);
  nag();
  AudioChannel::PlayInARow(voice, {wanted, other});
  EXPECT_EQ(AudioChannel::GetVOXAudioSource()->clip(), wanted);
  nag();
  AudioChannel::Play(Sound({wanted}), {}, 1);
  EXPECT_FALSE(voice->isPlaying());
}

TEST_F(AudioTest, AChainPlaysWithoutAGapWhateverBecomesOfItsClips) {
  const auto listener = Add<AudioSource>([](AudioSource&) {});
  const auto voice = MakeAsset<RuntimeVOXAudioEvent>("voice");
  AudioChannel::PlayInARow(voice, {Clip(.31f), Clip(.31f), Clip(.31f)}, Hear("done"));
  voice->ClearAudioClips();
  listener->StartRoutine([](Ref<AudioEvent> voice, Event<> onSilent) -> Routine {
    co_await Until([=] { return !voice->isPlaying(); });
    onSilent();
  }(voice, Hear(" silent")));
  Run(.9f);
  EXPECT_EQ(Heard(), "");
  Run(.2f);
  EXPECT_EQ(Heard(), "done silent");
}

TEST_F(AudioTest, AMistypedNameIsAnError) {
  FindVoice("phonemes.nonsense.1");
  FindVoice("nonsense");
  FindEffect("nonsense");
  EXPECT_EQ(TakeErrors(), 3);
  EXPECT_FALSE(TryFindClip("nonsense") || TryFindVoice("phonemes.nonsense.1"));
  EXPECT_EQ(TryFindVoice("phonemes.s.1"), FindVoice("phonemes.s.1"));
}

TEST_F(AudioTest, WhatCannotBePlayedHoldsUpNobody) {
  const auto voice = MakeAsset<RuntimeVOXAudioEvent>("voice");
  AudioChannel::Play(voice, Hear("no clips "));
  AudioChannel::Play(Sound({nullptr}), Hear("no recording "));
  AudioChannel::Play(Ref<VOXAudioEvent>(), Hear("no event "));
  AudioChannel::Play(voice, Clip(1), Hear("done "));
  AudioChannel::Play(voice, nullptr, Hear("no clip "));
  EXPECT_EQ(Heard(), "no clips no recording no event no clip ");
  EXPECT_TRUE(voice->isPlaying());
  AudioChannel::PauseAllTrackedVOXAudioEvent();
  Run(2);
  AudioChannel::ResumeAllTrackedVOXAudioEvent();
  EXPECT_EQ(Heard(), "");
  Run(1.1f);
  EXPECT_EQ(Heard(), "done ");

  SFXSwitch->value(false);
  const auto effect = Sound<SFXAudioEvent>({Clip(1)});
  effect->SetCompletionHandler(Hear("off "));
  AudioChannel::Play(effect);
  EXPECT_FALSE(effect->isPlaying());
  EXPECT_EQ(Heard(), "off ");
}

TEST_F(AudioTest, SoundsEndWithTheirScene) {
  struct Speaker : Component {
    std::string* heard = nullptr;
    void Speak() { *heard += "spoke"; }
  };
  const auto scene = Play([](Scene& scene) {
    scene.Add<Speaker>();
    scene.Add<BGMPlayer>()->bGMAudioEvents = {MakeAsset<BGMAudioEvent>("music")};
  });
  const auto speaker = scene->root().GetBelow<Speaker>();
  speaker->heard = &heard;
  const auto voice = Sound({Clip(1)}), own = Sound({Clip(1)});
  const auto loop = Sound<SFXAudioEvent>({Clip(1)}, PlayStrategy::Loop);
  AudioChannel::Play(voice, {speaker, &Speaker::Speak});
  AudioChannel::Play(loop);
  own->SetCompletionHandler({speaker, &Speaker::Speak});
  own->Play(speaker->Attach<AudioSource>());  // it is still playing when its listener and its source go

  app.scenes.Load("Test");
  Run(2);
  EXPECT_FALSE(voice->isPlaying() || loop->isPlaying() || own->isPlaying());
  EXPECT_EQ(Heard(), "");
}

TEST_F(AudioTest, ALoopFallsSilentWithItsSwitchAndIsHeardAgain) {
  const auto hum = Sound<SFXAudioEvent>({Clip(1)}, PlayStrategy::Loop);
  for (const bool isOnAtFirst : {true, false}) {
    SFXSwitch->value(isOnAtFirst);
    AudioChannel::Play(hum);
    const Ref<AudioSource> source = AudioChannel::GetSFXAudioSource();
    for (const bool isOn : {isOnAtFirst, false, true}) {
      SFXSwitch->value(isOn);
      EXPECT_TRUE(hum->isPlaying());
      EXPECT_EQ(source->mute(), !isOn);
    }
    hum->Stop();
  }
}

TEST_F(AudioTest, MusicFollowsItsSwitch) {
  const auto music = MakeAsset<BGMAudioEvent>("music"), other = MakeAsset<BGMAudioEvent>("other music");
  music->clip = other->clip = Clip(1);
  BGMSwitch->value(false);
  const auto player = Add<BGMPlayer>([=](BGMPlayer& player) {
    player.bGMAudioEvents = {music, other};
    player.Attach<AudioSource>()->volume(.2f);
  });
  Run(1);
  EXPECT_FALSE(music->isPlaying());
  BGMSwitch->value(true);
  Run(3);
  EXPECT_TRUE(music->isPlaying());
  EXPECT_TRUE(player->Get<AudioSource>()->isPlaying());
  EXPECT_EQ(player->Get<AudioSource>()->volume(), .2f);

  other->PlayViaBGMPlayer();
  EXPECT_FALSE(music->isPlaying());
  EXPECT_TRUE(other->isPlaying());
  AudioChannel::Play(other);
  EXPECT_FALSE(player->Get<AudioSource>()->isPlaying());
  BGMSwitch->value(false);
  EXPECT_FALSE(other->isPlaying());
}

TEST_F(AudioTest, MusicThatPlaysIsNotBegunAgain) {
  struct CountedMusic : BGMAudioEvent {
    void Play(const Ref<AudioSource>& source) override {
      ++starts;
      BGMAudioEvent::Play(source);
    }
    int starts = 0;
  };
  const auto music = MakeAsset<CountedMusic>("music");
  music->clip = Clip(1);
  const auto player = Add<BGMPlayer>([](BGMPlayer&) {});
  player->Play(music);
  Run(1);
  player->Play(music);
  EXPECT_EQ(music->starts, 1);
}

TEST_F(AudioTest, ALineIsRepeatedOnceItIsThere) {
  const auto looper = Add<AudioLooper>([](AudioLooper& looper) {
    looper.audioEvent = Sound({Clip(1)});
    looper.loop = true;
    looper.intervalDelayInSeconds = 2;
    looper.playOnEnable = true;
  });
  const auto listen = [&](int seconds) {
    for (; seconds > 0; --seconds) {
      Run(1);
      heard += looper->audioEvent->isPlaying() ? "la" : "-";
    }
    return Heard();
  };
  EXPECT_EQ(listen(2), "--");
  looper->isReady = true;
  Run(.5f);
  EXPECT_EQ(listen(7), "--la--la-");
  looper->enabled(false);
  EXPECT_EQ(listen(4), "----");
}

TEST_F(AudioTest, AGameEventSoundsWhereSomebodyListens) {
  const auto splash = MakeAsset<GameEvent>("splash");
  const auto effect = Sound<SFXAudioEvent>({Clip(1)});
  const auto listener = Add<GlobalSFXGameEventListener>(
      [=](GlobalSFXGameEventListener& listener) { listener.effects = {{splash, effect}}; });
  splash->Raise();
  EXPECT_TRUE(effect->isPlaying());
  Run(2);
  listener->enabled(false);
  splash->Raise();
  EXPECT_FALSE(effect->isPlaying());
}

TEST_F(AudioTest, AVoiceFindsItsRecordings) {
  AudioChannel::Play(FindVoiceInARow({"phonemes.s.1", "phonemes.a1.1"}));
  Run(FindClip("phonemes.s.1.en-GB")->length() + .05f);
  EXPECT_EQ(AudioChannel::GetVOXAudioSource()->clip(), FindClip("phonemes.a1.1.en-GB"));
}

TEST_F(AudioTest, AVoiceFromTheCatalogueTriesAgain) {
  TestServer server;
  const ConfigOf<AudioCat> config;
  config->baseUrl = server.Address("/");
  config->audioRequestEndpoint = "[dialect_code]/[audio_key].ogg";
  const auto serve = [&](const std::string& key) {
    server.Serve("/en-GB/" + key + ".ogg", {ReadFile(ContentFile("sounds/" + key + ".ogg"))});
  };
  const auto voice = MakeAsset<AudioCatVOXAudioEvent>("voice");
  voice->audioKeys = {{"phonemes", "s", 1}, {"phonemes", "a1", 1}};
  serve("phonemes.s.1");
  EXPECT_THROW(Await(voice->LoadAsync()), RemoteAssetLoadingException);
  serve("phonemes.a1.1");
  const Task<> first = voice->LoadAsync(), second = voice->LoadAsync();
  Await(first);
  Await(second);
  Await(voice->LoadAsync());
  ASSERT_EQ(voice->clips.size(), 2);
  EXPECT_EQ(voice->clips[1]->length(), FindClip("phonemes.a1.1.en-GB")->length());
  EXPECT_EQ(server.requests().size(), 4);
}

TEST_F(AudioTest, WhoHearsNothingIsToldWhy) {
  const auto prompt = Add<VolumePromptScenario>([](VolumePromptScenario& prompt) {
    prompt.noSoundNoVolumeScenarioModal->body = "volume ";
    prompt.noSoundMuteSwitchScenarioModal->body = "switch ";
  });
  for (const auto& [platform, windows] :
       {std::pair("IOS", "volume volume switch volume "), {"Android", "volume volume volume volume "}}) {
    Settings::Set("platform", platform);
    for (const DeviceSound device : {DeviceSound(), {true, false}, {false, true}, {true, true}}) {
      RunState<DeviceSound>() = device;
      prompt->NoSoundScenario();
      heard += FindAny<InfoModalWindow>()->body->text();
    }
    EXPECT_EQ(Heard(), windows) << platform;
  }
  VOXSwitch->value(false);
  prompt->NoSoundScenario();
  EXPECT_NE(FindAny<InfoModalWindow>()->body->text().find("Voices"), std::string::npos);
}

}  // namespace Tandrel
