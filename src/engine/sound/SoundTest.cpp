#include <filesystem>
#include <numeric>
#include <thread>

#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/sound/AudioSource.h"
#include "engine/test/TestApp.h"

namespace Engine {

/// OpenAL reads this at its first use. Such a card can be opened on any machine, and keeps real time.
static const int silentCard = setenv("ALSOFT_DRIVERS", "null", 1);

class SoundTest : public TestApp {
 protected:
  static Ref<AudioClip> Clip(float level, float seconds) {
    const int rate = 8000;
    return MakeAsset<AudioClip>("clip", std::vector<float>(std::lround(seconds * rate), level), 1, rate);
  }

  /// How loud it is in the middle of each tenth of a second.
  std::vector<float> Hear(float seconds) {
    std::vector<float> levels;
    for (int tenths = int(std::lround(seconds * 10)); tenths > 0; --tenths) {
      std::vector<float> heard;
      for (int frame = 0; frame < 6; ++frame) {
        app.Frame();
        const std::vector<float> more = Loudspeaker::Hear(1 / 60.f);
        heard.insert(heard.end(), more.begin(), more.end());
      }
      levels.push_back(std::round(heard[heard.size() / 2] * 100) / 100);
    }
    return levels;
  }

  Ref<AudioSource> source =
      Play([](Scene& scene) { scene.Add<AudioSource>(); })->root().GetBelow<AudioSource>();
};

using Levels = std::vector<float>;

TEST_F(SoundTest, ASoundLastsAsLongWhereNobodyHearsIt) {
  source->clip(Clip(.5f, 1));
  const auto lasts = [&] {
    float seconds = 0;
    for (; source->isPlaying() && seconds < 9; seconds += .125f) app.Frame(.125f);
    return seconds;
  };
  source->Play();
  EXPECT_EQ(lasts(), 1);
  source->PlayAfter(.5f);
  EXPECT_EQ(lasts(), 1.5f);

  source->Play();
  app.Frame(.5f);
  source->pitch(.5f);
  EXPECT_EQ(lasts(), 1);
  source->pitch(1);

  for (const float delay : {0.f, .5f}) {
    if (delay > 0) {
      source->PlayAfter(delay);
    } else {
      source->Play();
    }
    app.Frame(.25f);
    source->Pause();
    EXPECT_EQ(lasts(), 9);
    source->Unpause();
    EXPECT_EQ(lasts(), .75f + delay);
  }

  source->loop(true);
  source->Play();
  EXPECT_EQ(lasts(), 9);
  app.Frame(.25f);
  source->loop(false);
  EXPECT_EQ(lasts(), .75f);

  source->PlayAfter(.5f);
  source->Stop();
  EXPECT_FALSE(source->isPlaying());
  const Ref<AudioClip> passing = Clip(.5f, 1);
  source->clip(passing);
  source->Play();
  assets().Release(passing);
  EXPECT_EQ(lasts(), 1);
  source->clip(Clip(.5f, 1));
  source->Play();
  source->SetActive(false);
  source->SetActive(true);
  EXPECT_FALSE(source->isPlaying());
}

TEST_F(SoundTest, WhatIsHeard) {
  Loudspeaker::OpenMemory();
  source->clip(Clip(.5f, .4f));
  source->Play();
  EXPECT_EQ(Hear(.5f), (Levels{.5f, .5f, .5f, .5f, 0}));

  source->Play();
  source->volume(.5f);
  source->PlayOneShot(Clip(.1f, .2f));
  source->PlayOneShot(Clip(.2f, .3f));
  EXPECT_EQ(Hear(.1f), (Levels{.4f}));
  source->mute(true);
  EXPECT_EQ(Hear(.2f), (Levels{.15f, .1f}));
  source->mute(false);
  source->Pause();
  EXPECT_EQ(Hear(.1f), (Levels{0}));
  source->Unpause();
  EXPECT_EQ(Hear(.2f), (Levels{.25f, 0}));

  source->PlayAfter(.2f);
  app.TellPause(true);
  app.TellPause(false);
  EXPECT_EQ(Hear(.3f), (Levels{0, 0, .25f}));
  app.TellPause(true);
  EXPECT_EQ(Hear(.1f), (Levels{0}));
}

TEST_F(SoundTest, ASoundGoesOnOnTheNextCard) {
  std::vector<float> samples(4000, .5f);
  std::fill(samples.begin() + 2000, samples.end(), .25f);
  source->clip(MakeAsset<AudioClip>("clip", samples, 1, 10000));
  source->Play();
  app.Frame(.1f);
  Loudspeaker::OpenMemory();
  EXPECT_EQ(Hear(.1f), (Levels{.5f}));
  Loudspeaker::OpenMemory();
  EXPECT_EQ(Hear(.1f), (Levels{.25f}));
  source->Pause();
  Loudspeaker::OpenMemory();
  EXPECT_EQ(Hear(.1f), (Levels{0}));
  source->Unpause();
  EXPECT_EQ(Hear(.2f), (Levels{.25f, 0}));
}

TEST_F(SoundTest, TheCardRestsWhileTheAppIsPaused) {
  ASSERT_EQ(silentCard, 0);
  const auto waitUntil = [&](auto isDone) {
    for (int left = 1000; !isDone() && left > 0; --left) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      app.Frame();
    }
    return isDone();
  };
  bool isOpen = false;
  Loudspeaker::onOpened() += [&] { isOpen = true; };
  Loudspeaker::OpenCard();
  ASSERT_TRUE(waitUntil([&] { return isOpen; }));

  for (const bool isPaused : {true, false, true}) app.TellPause(isPaused);
  Voice voice;
  voice.Play(*Clip(.5f, .3f), {}, nullptr);
  std::this_thread::sleep_for(std::chrono::milliseconds(500));
  EXPECT_FALSE(voice.isOver());
  app.TellPause(false);
  EXPECT_TRUE(waitUntil([&] { return voice.isOver(); }));
}

TEST_F(SoundTest, ARadioKeepsOnlyTheMiddleOfWhatGoesThroughIt) {
  Loudspeaker::OpenMemory();
  const auto loudness = [&](const Ref<AudioClip>& tone, const Ref<OutputGroup>& group) {
    source->outputGroup = group;
    source->clip(tone);
    source->Play();
    Loudspeaker::Hear(.1f);
    return std::ranges::max(Loudspeaker::Hear(.05f));
  };
  for (const auto& [frequency, isKept] : {std::pair(100.f, false), {1200.f, true}, {14000.f, false}}) {
    std::vector<float> samples(Loudspeaker::rate / 4);
    for (size_t i = 0; i < samples.size(); ++i)
      samples[i] = .2f * std::sin(2 * pi * frequency * i / Loudspeaker::rate);
    const auto tone = MakeAsset<AudioClip>("tone", samples, 1, Loudspeaker::rate);
    EXPECT_EQ(loudness(tone, radioOutput) > .05f, isKept) << frequency;
    EXPECT_NEAR(loudness(tone, {}), .2f, .03f) << frequency;
  }
}

TEST_F(SoundTest, ManyOtherSoundsSilenceNeitherWhatIsPlayingNorWhatWasPlayed) {
  Loudspeaker::OpenMemory();
  const auto other = source->Add<AudioSource>();
  const Ref<AudioClip> first = Clip(.25f, 1);
  source->clip(Clip(.5f, 1));
  source->Play();
  for (const Ref<AudioClip>& clip : {first, Clip(0, 65), Clip(0, 65), Clip(0, 65), first}) {
    other->clip(clip);
    other->Play();
  }
  EXPECT_EQ(Hear(.1f), (Levels{.75f}));
}

TEST_F(SoundTest, ClipsComeFromFiles) {
  const char wave[] =
      "RIFF\x2c\0\0\0WAVEfmt "
      "\x10\0\0\0\1\0\2\0\x40\x1f\0\0\0\x7d\0\0\4\0\x10\0data\x8\0\0\0\0\x40\0\xc0\0\0\0\x20";
  const std::string content(wave, sizeof wave - 1);
  const AudioClip clip(content);
  EXPECT_EQ(clip.samples(), (std::vector<float>{.5f, -.5f, 0, .25f}));
  EXPECT_EQ(clip.channels(), 2);
  EXPECT_EQ(clip.length(), 2 / 8000.f);
  EXPECT_THROW(AudioClip(std::string("no sound")), InvalidDataError);

  const AudioClip streamed(std::string("fLaC\x80\0\0\"\x10\0\x10\0\0\0\0\0\0\0\1\xf4\0\xf0", 22) +
                           std::string(20, '\0') +  // where its length would be
                           std::string("\xff\xf8\x64\x8\0\x1f\xbe\1\0\tI0", 12));
  EXPECT_EQ(streamed.length(), 32 / 8000.f);
  EXPECT_EQ(streamed.samples(), std::vector(32, .25f));

  for (const char* address : {"sounds.quiet.1.en-GB", "win"}) {  // Opus and Vorbis
    const Ref<AudioClip> ogg = FindClip(address);
    EXPECT_EQ(ogg->length(), float(ogg->samples().size()) / float(ogg->channels() * ogg->rate())) << address;
  }

  std::filesystem::create_directory(folder.path + "/own");
  WriteFile(folder.path + "/own/addresses.json", R"({"sound": "sound.ogg", "text": "text.ogg"})");
  WriteFile(folder.path + "/own/sound.ogg", content);
  WriteFile(folder.path + "/own/text.ogg", "no sound");
  ContentTable::Current().Read(folder.path);
  EXPECT_EQ(FindClip("sound")->samples(), clip.samples());
  EXPECT_THROW(FindClip("text"), FileError);
}

}  // namespace Engine
