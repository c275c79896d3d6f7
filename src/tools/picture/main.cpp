#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/core/App.h"
#include "engine/core/Random.h"
#include "engine/drawing/View.h"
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
  "drag=Fox to 3.2,-1"
                moves a finger from one to the other and lets go; both can be names or points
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

static Vec2 PlaceOf(const std::string& target) {
  Vec2 place;
  const bool isPoint = std::sscanf(target.c_str(), "%f,%f", &place.x, &place.y) == 2;
  return isPoint ? place : Pointers::MiddleOf(*WhatSays(target));
}

static void Drag(const std::string& way) {
  const size_t middle = way.find(" to ");
  if (middle == std::string::npos) throw ArgumentError("Where to? \"" + way + "\"");
  const Vec2 from = PlaceOf(way.substr(0, middle)), to = PlaceOf(way.substr(middle + 4));
  Pointers& pointers = Pointers::Current();
  constexpr int frames = 15;
  for (int frame = 0; frame <= frames; ++frame) {
    const Vec2 place = View::Current().ToScreen(Blend(from, to, float(frame) / frames));
    frame == 0 ? pointers.Press(0, place) : pointers.Move(0, place);
    App::Current().Frame();
  }
  pointers.Release(0, View::Current().ToScreen(to));
  App::Current().Frame();
}

static void Do(const std::string& step, Window& window) {
  if (step.starts_with("tap=")) {
    Pointers::Tap(PlaceOf(step.substr(4)));
  } else if (step.starts_with("drag=")) {
    Drag(step.substr(5));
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
