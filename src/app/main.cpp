#include <cstdio>
#include <optional>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "backend/server/BackEndAddress.h"
#include "engine/core/App.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/FolderLock.h"
#include "engine/sound/Loudspeaker.h"
#include "engine/window/Window.h"

/// Opens the app; developers may name another scene to begin with.
int main(int count, char** arguments) {
#ifdef __GLIBC__
  // Pictures are unpacked in large blocks on many threads, whose memory the C library would keep: with every
  // scene that opens the app would grow. This must be set before there are threads.
  mallopt(M_ARENA_MAX, 1);
  mallopt(M_MMAP_THRESHOLD, 2 << 20);
#endif
  std::optional<Engine::FolderLock> data;  // until the app has written its last save
  try {
    Engine::App app;
    data.emplace(Engine::DataFolder::path());
    Engine::Device::id();  // without it the app would open as if nothing had been saved
    // So would it without its accounts, which may be open on another computer.
    if (TandrelBackend::BackEndAddress::setting().empty()) TandrelBackend::BackEndAddress::OwnServer();
    Engine::Loudspeaker::OpenCard();
    Engine::Window window("Tandrel");
    app.Start(count > 1 ? arguments[1] : "Start");
    window.Run();
  } catch (const Engine::FolderTakenError& error) {
    // A child who has clicked twice needs no message over the app.
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    data.reset();
    Engine::Window::ShowError("Tandrel", error.what());
    return 1;
  }
}
