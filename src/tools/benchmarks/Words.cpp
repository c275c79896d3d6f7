#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "engine/data/Format.h"
#include "literacy/words/GameWordsDirectory.h"
#include "minigame/models/words/MinigameElementBuilder.h"

namespace TandrelDatabase {

namespace {

/// A file of words such as the app's own: each with a phrase, pictures to confuse it with and two decoys.
std::string ManyWords(int count) {
  const std::vector<std::string> starts{"b-b", "sh-sh", "t-t", "st-st", "m-m"},
      middles{"a-a1", "igh-i2", "oo-o3"}, ends{"t-t", "ng-ng", "ck-c"};
  JSONNode words = JSONNode::Object();
  for (int i = 0; i < count; ++i) {
    const std::string start = starts[size_t(i) % starts.size()],
                      middle = middles[size_t(i / 5) % middles.size()],
                      end = ends[size_t(i / 15) % ends.size()];
    const std::string key = Format("word{0}", i), other = Format("word{0}", i / 2);
    words.Set(key, JSONNode::Object()
                       .Set("pronunciation", Format("{0}/{1}/{2}", start, middle, end))
                       .Set("difficultyValue", i / double(count))
                       .Set("difficultyLevel", i % 5)
                       .Set("asInPhrase", Format("a big {0}", key))
                       .Set("audio", key)
                       .Set("image", key)
                       .Set("decoys", JSONNode::Array().Add(other).Add(key)));
  }
  return JSONNode::Object().Set("version", "3.0").Set("words", words).ToJSONText();
}

const std::string& file() {
  static const std::string file = ManyWords(10'000);
  return file;
}

void Load(benchmark::State& state) {
  const std::string& text = file();
  for (auto _ : state) benchmark::DoNotOptimize(GameWordsDirectory::Load(text));
}
BENCHMARK(Load)->Name("words/load")->Unit(benchmark::kMillisecond);

void Search(benchmark::State& state) {
  const GameWordsDirectory directory = GameWordsDirectory::Load(file());
  const GameWordsQuery query{.composition = {.mainPhonemes = {PhonemeKey::SH, PhonemeKey::I2},
                                             .fillerPhonemes = PhonemeKeyUtility::Keys()},
                             .length = LengthLimitParameter::LimitByLetterCount(3, 6),
                             .external = ExternalQuery::HasAudio | ExternalQuery::HasImage};
  for (auto _ : state) benchmark::DoNotOptimize(directory.Search(query));
}
BENCHMARK(Search)->Name("words/search")->Unit(benchmark::kMillisecond);

/// Building a round of one target and three decoys, from words that are far more alike than real ones.
void Round(benchmark::State& state) {
  using namespace Tandrel;
  App app;
  const GameWordsDirectory directory = GameWordsDirectory::Load(file());
  const auto token = std::make_shared<BuilderToken>(
      &directory, directory.Search(GameWordsQuery()),
      BuilderToken::Settings{.difficultyValue = .5f,
                             .decoyPopulator = std::make_shared<WordOrAudioDecoyPopulatorStrategy>()});
  const MinigameElementBuilder builder{.decoyPerRound = 3};
  for (auto _ : state) benchmark::DoNotOptimize(builder.BuildRandomRoundElementsAsync(token).Result());
}
BENCHMARK(Round)->Name("minigame/round")->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace TandrelDatabase
