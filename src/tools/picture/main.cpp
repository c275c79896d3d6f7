#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/core/App.h"
#include "engine/core/Random.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"

using namespace Engine;

static constexpr char help[] = R"(Draws a scene without a display.

  picture SCENE FILE.png [--size=WIDTHxHEIGHT] [STEP...]

A step is what a person does before the picture is taken, one after the other:
  1.5           waits so many seconds
  "tap=Sign in" taps what says so, or the object of that name
  tap=3.2,-1    taps a point of the world; the middle of the screen is 0,0
  type=hello    types into the field in use
  FILE.png      takes another picture now
)";

static void Run(double seconds) {
  for (int frames = int(seconds * 60 + .5); frames > 0; --frames) App::Current().Frame();
}

static Ref<Component> WhatSays(const std::string& text) {
  for (const Ref<Label>& label : FindAll<Label>()) {
    if (label->text() == text && label->object().activeInHierarchy()) return label;
  }
  for (const Ref<Component>& component : FindAll<Component>()) {
    if (component->object().name() == text && component->object().activeInHierarchy()) return component;
  }
  throw ArgumentError("Nothing says \"" + text + "\"");
}

static void Tap(const std::string& target) {
  float x, y;
  if (std::sscanf(target.c_str(), "%f,%f", &x, &y) == 2) {
    Pointers::Tap(Vec2{x, y});
  } else {
    Pointers::Tap(*WhatSays(target));
  }
}

static void Do(const std::string& step, Window& window) {
  if (step.starts_with("tap=")) {
    Tap(step.substr(4));
  } else if (step.starts_with("type=")) {
    Keyboard::Current().Type(step.substr(5));
    Run(.05);
  } else if (step.ends_with(".png")) {
    window.SavePicture(step);
  } else {
    Run(std::stod(step));
  }
}

int main(int count, char** arguments) {
  if (count < 3) return std::fputs(help, stderr), 2;
  int width = 1920, height = 1080, step = 3;
  if (count > 3 && std::sscanf(arguments[3], "--size=%dx%d", &width, &height) == 2) ++step;
  try {
    App app;
    Random::Seed(1);
    Window window("", Window::Kind::Hidden, width, height);
    app.Start(arguments[1]);
    Run(.5);
    for (; step < count; ++step) Do(arguments[step], window);
    window.SavePicture(arguments[2]);
  } catch (const std::exception& error) {
    return std::fprintf(stderr, "%s\n", error.what()), 1;
  }
}
