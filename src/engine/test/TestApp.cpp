#include "engine/test/TestApp.h"

#include <thread>

#include "engine/core/Random.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"

namespace Engine {

TestApp::TestApp() {
  DataFolder::Set(folder.path);
  Settings::Set("device-id", "0123456789abcdef0123456789abcdef");  // else one is made outside that folder
  const char* seed = std::getenv("TEST_SEED");
  Random::Seed(seed ? std::stoull(seed) : 1);
  _handlerBefore = Log::SetHandler([this](LogKind kind, std::string_view text) {
    log.emplace_back(text);
    if (kind != LogKind::Log && kind != LogKind::Warning) ++_errors;
  });
}

TestApp::~TestApp() {
  if (_errors > 0) {
    ADD_FAILURE() << _errors << " unexpected errors in the log";
    for (const std::string& line : log) std::cerr << "  " << line << "\n";
  }
  Log::SetHandler(_handlerBefore);
}

Ref<Scene> TestApp::Play(const std::string& scene) {
  const SceneOperationHandle loading = app.scenes.Load(scene);
  app.Frame();
  return loading->scene;
}

Ref<Scene> TestApp::Play(void (*build)(Scene&)) {
  static void (*latest)(Scene&);
  static const SceneEntry entry("Test", [](Scene& scene) { latest(scene); });
  latest = build;
  return Play("Test");
}

void TestApp::Run(float seconds) {
  for (int frames = int(std::lround(seconds * 60)); frames > 0; --frames) app.Frame();
}

void TestApp::RunBriefly() {
  app.Frame(.001f);
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

int TestApp::TakeErrors() { return std::exchange(_errors, 0); }

}  // namespace Engine
