#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "engine/ui/Layout.h"
#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

namespace {

GPCText SixtyWords(const std::string& firstWord) {
  std::string page = firstWord;
  for (int i = 1; i < 60; ++i) {
    page += std::array{" sh-sh/i-i1/p-p", " l-l/i-i1/tt-t/le-l", " r-r/o-o1/ck-c/e-i1/t-t",
                       " c-c/a-a2/k-c/e"}[i % 4];
  }
  return GPCText::Parse(page);
}

/// A page of 60 words with their cues, whose text changes with every frame or never.
void Cues(benchmark::State& state, bool changes) {
  App app;
  const GPCText pages[] = {SixtyWords("a-a1"), SixtyWords("th-dh/e-u2")};
  const auto page = app.scenes.Create("Cues")->Add<Canvas>()->Width(1700).Add<Lumaglyph>(pages[0], 48.f);
  int frame = 0;
  for (auto _ : state) {
    if (changes) page->gPCText(pages[++frame % 2]);
    app.Frame();
  }
}
BENCHMARK_CAPTURE(Cues, changing, true)->Name("cues");
BENCHMARK_CAPTURE(Cues, still, false)->Name("cues-still");

}  // namespace

}  // namespace Zelmor
