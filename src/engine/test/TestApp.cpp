#include "engine/test/TestApp.h"

#include "engine/core/Random.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/web/Web.h"

namespace Engine {

TestApp::TestApp() {
  DataFolder::Set(folder.path);
  // Without this setting an id would be made and stored outside the test's folder.
  Settings::Set("device-id", "0123456789abcdef0123456789abcdef");
  Settings::Set("time-limit-factor", "30");  // a busy machine is not a server that is silent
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
  Web::ReceiveAll();  // the app's clock stands meanwhile, so that a test goes alike on a slow machine
  app.Frame(.001f);
}

int TestApp::TakeErrors() { return std::exchange(_errors, 0); }

}  // namespace Engine
