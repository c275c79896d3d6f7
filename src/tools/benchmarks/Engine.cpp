#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "engine/drawing/Sprite.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace Engine {

namespace {

/// Laying out a paragraph of 60 words, with a rectangle for each character.
void Layout(benchmark::State& state) {
  std::string text;
  for (const char* word : {"One", "morning", "the", "ship", "sailed", "out", "with", "a", "<b>very</b>",
                           "old", "map,", "and", "nobody", "on", "board"}) {
    text += std::string(word) + " ";
  }
  text = text + text + text + text;
  for (auto _ : state) {
    TextLayout layout(text, false);
    layout.Arrange({.size = 38}, {{0, 0}, {900, 600}}, Align::Start, Align::Centre);
    benchmark::DoNotOptimize(layout.characters.back().rect);
  }
}
BENCHMARK(Layout)->Name("layout");

class Hooked : public Component {
  void OnFrame() override { ++_frames; }
  int _frames = 0;
};

class Mover : public Component {
  void OnFrame() override {
    const Vec3 position = object().localPosition();
    object().localPosition({position.x > 9 ? -9 : position.x + .01f, position.y});
  }
};

/// A frame with 2,000 objects, 500 of them moving sprites, and 100 texts of which 10 change.
void Frame(benchmark::State& state) {
  App app;
  const Ref<Scene> scene = app.scenes.Create("Frame");
  for (int i = 0; i < 1500; ++i) scene->Add<Hooked>();
  for (int i = 0; i < 500; ++i) scene->At(Vec3(i % 19 - 9.f, i % 10 - 5.f)).Add<Sprite>()->Attach<Mover>();
  std::vector<Ref<Label>> labels;
  const Ref<Canvas> canvas = scene->Add<Canvas>();
  for (int i = 0; i < 100; ++i) {
    labels.push_back(canvas->At(TopLeft, {i % 10 * 190.f, i / 10 * -100.f}).Add<Label>("ship", TextStyle()));
  }
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    for (int i = 0; i < 10; ++i) labels[i]->text(frame % 2 ? "a ship" : "two boats");
    app.Frame();
  }
}
BENCHMARK(Frame)->Name("frame");

Routine EachFrame() {
  for (;;) co_await NextFrame();
}

void Routines(benchmark::State& state) {
  App app;
  const Ref<Hooked> host = app.scenes.Create("Routines")->Add<Hooked>();
  for (int i = 0; i < 1000; ++i) host->StartRoutine(EachFrame());
  for (auto _ : state) app.Frame();
}
BENCHMARK(Routines)->Name("routines");

void Raise(benchmark::State& state) {
  Event<int> event;
  int sum = 0;
  for (int i = 0; i < 10; ++i) event += [&sum](int value) { sum += value; };
  for (auto _ : state) {
    event(1);
    benchmark::DoNotOptimize(sum);
  }
}
BENCHMARK(Raise)->Name("event");

TEMPLATE(crowd, Hooked& crowd) {
  for (int i = 0; i < 19; ++i) crowd.At(Vec3(float(i), 0)).Add<Hooked>();
}

/// Copying a template of 20 objects, their first hooks included.
void CopyTemplate(benchmark::State& state) {
  App app;
  app.scenes.Create("Copy");
  for (auto _ : state) {
    const Ref<Hooked> copy = Copy(crowd);
    state.PauseTiming();
    copy->object().Destroy();
    app.Frame();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyTemplate)->Name("copy");

}  // namespace

}  // namespace Engine
