#include "engine/core/App.h"
#include "engine/window/Window.h"

int main() {
  Engine::App app;
  Engine::Window window("Tandrel");
  app.Start("Gallery");
  window.Run();
}
