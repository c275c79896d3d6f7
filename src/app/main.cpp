#include <cstdio>
#include <optional>

#include "engine/core/App.h"
#include "engine/device/Files.h"
#include "engine/device/FolderLock.h"
#include "engine/sound/Loudspeaker.h"
#include "engine/window/Window.h"

/// Opens the app; developers may name another scene to begin with.
int main(int count, char** arguments) {
  try {
    std::optional<Engine::FolderLock> data;  // until the app has written its last save
    Engine::App app;
    data.emplace(Engine::DataFolder::path());
    Engine::Loudspeaker::OpenCard();
    Engine::Window window("Tandrel");
    app.Start(count > 1 ? arguments[1] : "Start");
    window.Run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
