#include "engine/core/App.h"
#include "engine/sound/Loudspeaker.h"
#include "engine/window/Window.h"

int main() {
  Engine::App app;
  Engine::Loudspeaker::OpenCard();
  Engine::Window window("Tandrel");
  app.Start("Gallery");
  window.Run();
}
