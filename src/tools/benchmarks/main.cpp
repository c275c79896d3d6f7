#include <benchmark/benchmark.h>

#include <chrono>
#include <ctime>

#include "engine/core/App.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/drawing/PixelSource.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "engine/web/Web.h"
#include "engine/window/Window.h"

using namespace Engine;

namespace {

/// How long something took on the clock, and how long all cores together worked on it.
struct Cost {
  double seconds, workSeconds;
};

Cost CostOf(const std::function<void()>& step) {
  const auto start = std::chrono::steady_clock::now();
  const std::clock_t startOfWork = std::clock();
  step();
  return {std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(),
          double(std::clock() - startOfWork) / CLOCKS_PER_SEC};
}

/// Loads the letter sheet and the usual shaders, which the app has ready from its first screen on.
void DrawAFirstScreen(App& app, Window& window) {
  const Ref<Panel> card = app.scenes.Create("First")->Add<Screen>()->Fill().Add<Panel>(Theme::card);
  card->Add<Panel>(Surface{.top = white})->rect().size = {9, 9};
  card->Add<Label>("Ahoy", Theme::heading);
  card->Add<Image>("back");
  app.Frame();
  window.DrawAnew();
}

/// The time to open a scene at 1920 x 1080, less that of drawing it: building it, the frames in which its
/// content arrives, and loading its pictures, none of which is loaded before.
void OpenScene(benchmark::State& state, const std::string& scene) {
  double workSeconds = 0;
  for (auto _ : state) {
    const TemporaryFolder data;
    App app;
    Settings::Set("data-folder", data.path);
    Window window("", Window::Kind::Hidden, 1920, 1080);
    DrawAFirstScreen(app, window);
    const Cost opening = CostOf([&] {
      app.Start(scene);
      for (int frame = 0; frame < 30; ++frame) {
        app.Frame();
        Web::ReceiveAll();
      }
      window.DrawAnew();
    });
    const Cost drawing = CostOf([&] { window.DrawAnew(); });
    state.SetIterationTime(std::max(0., opening.seconds - drawing.seconds));
    workSeconds += opening.workSeconds - drawing.workSeconds;
    state.counters["pictures_MiB"] = double(PixelSource::loadedBytes()) / (1 << 20);
  }
  state.counters["all_cores_ms"] = workSeconds * 1000 / state.iterations();
}

/// The time from the program's start to the app's first picture, window and shaders included.
void FirstPicture(benchmark::State& state) {
  for (auto _ : state) {
    const TemporaryFolder data;
    std::optional<App> app;
    std::optional<Window> window;
    state.SetIterationTime(CostOf([&] {
                             app.emplace();
                             Settings::Set("data-folder", data.path);
                             window.emplace("", Window::Kind::Hidden, 1920, 1080);
                             app->Start("Start");
                             window->DrawAnew();
                           }).seconds);
  }
}
BENCHMARK(FirstPicture)->Name("first-picture")->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

/// Scenes register themselves as the program starts, so their benchmarks can only be made here.
int main(int count, char** arguments) {
  for (const SceneEntry& scene : SceneEntry::all()) {
    benchmark::RegisterBenchmark(("open/" + scene.name).c_str(), OpenScene, scene.name)
        ->UseManualTime()
        ->Iterations(2)
        ->Unit(benchmark::kMillisecond);
  }
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
  benchmark::RunSpecifiedBenchmarks();
}
