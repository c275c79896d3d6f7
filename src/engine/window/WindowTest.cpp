#include "engine/window/Window.h"

#include <SDL2/SDL.h>

#include <cstring>

#include "engine/core/BootClock.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/PixelSource.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"

// Graphics drivers leak a little. These are missing in a build without sanitizers.
extern "C" [[gnu::weak]] void __lsan_disable();
extern "C" [[gnu::weak]] void __lsan_enable();

namespace Engine {

class WindowTest : public TestApp {
 protected:
  WindowTest() {
    if (__lsan_disable) __lsan_disable();
  }
  ~WindowTest() override {
    if (__lsan_enable) __lsan_enable();
  }
};

TEST_F(WindowTest, ALaterWindowShowsTheSameLetters) {
  Play([](Scene& scene) { scene.Add<Label>("Ahoy", Theme::title); });
  const auto picture = [&] {
    Window window("", Window::Kind::Hidden, 192, 108);
    window.SavePicture(folder.path + "/ahoy.png");
    return ReadFile(folder.path + "/ahoy.png");
  };
  const std::string first = picture();
  EXPECT_TRUE(picture() == first);
}

TEST_F(WindowTest, APictureIsLoadedNoLargerThanTheDriverTakes) {
  Play([](Scene& scene) { scene.Add<Canvas>()->Add<Image>("", 100.f); });
  const std::string file = folder.path + "/wide.png";
  PNG::Write({64, 4, 4, std::vector<uint8_t>(64 * 4 * 4, 255)}, file);
  FindAny<Image>()->picture(MakePicture("wide", ReadFile(file)));
  Window window("", Window::Kind::Hidden, 1920, 1080);
  RunState<Graphics>().maxTextureSize = 16;
  window.Draw();
  EXPECT_EQ(PixelSource::loadedBytes(), 4u * (16 + 8 + 4 + 2 + 1));
}

namespace {

SDL_Event Typed(SDL_EventType type, const char* text) {
  SDL_Event event{.type = Uint32(type)};
  std::strcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text);
  return event;
}
SDL_Event Draft(const char* text) { return Typed(SDL_TEXTEDITING, text); }
SDL_Event Word(const char* text) { return Typed(SDL_TEXTINPUT, text); }

SDL_Event Press(SDL_Keycode key) {
  SDL_Event event{.type = SDL_KEYDOWN};
  event.key.keysym = {.scancode = SDL_GetScancodeFromKey(key), .sym = key};
  return event;
}

SDL_Event Mouse(SDL_EventType type, const Component& target) {
  int width, height;
  SDL_GetWindowSize(SDL_GetWindowFromID(1), &width, &height);
  const View view = View::Current();
  const Vec2 place = view.ToScreen(Vec3(Finger::On(target)));
  SDL_Event event{.type = Uint32(type)};
  event.button.x = int(place.x / view.pixels.x * float(width));
  event.button.y = int((1 - place.y / view.pixels.y) * float(height));
  return event;
}

/// Fills in a form with an input method, as SDL tells of it.
class Typist : public Component {
 public:
  Ref<TextField> name, password;
  Ref<Button> signIn;
  std::string sent;

 private:
  void OnFirstFrame() override {
    signIn->onClicked += [this] { sent += password->text() + " "; };
    StartRoutine(FillIn());
  }

  Routine Take(std::vector<SDL_Event> events, std::string form) {
    for (SDL_Event& event : events) SDL_PushEvent(&event);
    for (int frames = 0; frames < 2; ++frames) co_await NextFrame();
    EXPECT_EQ(name->text() + "|" + password->text() + "|" + sent, form);
  }

  Routine FillIn() {
    name->Focus();
    co_await NextFrame();
    co_await Take({Draft("t"), Draft(""), Draft("tiê")}, "tiê||");
    co_await Take({Press(SDLK_TAB), Draft(""), Word("tiếng"), Draft("p")}, "tiếng|p|");
    co_await Take({Press(SDLK_KP_1), Word("1"), Word("pá")}, "tiếng|pá1|");
    co_await Take({Draft("a"), Press(SDLK_LSHIFT), Draft("aB")}, "tiếng|pá1aB|");
    co_await Take({Mouse(SDL_MOUSEBUTTONDOWN, *signIn), Mouse(SDL_MOUSEBUTTONUP, *signIn)}, "tiếng|pá1aB|");
    co_await Take({Word("ab")}, "tiếng|pá1ab|pá1ab ");

    name->Focus();
    co_await NextFrame();
    co_await Take({Draft("x"), Press(SDLK_TAB)}, "tiếngx|pá1ab|pá1ab ");
    EXPECT_TRUE(name->isFocused());
    co_await RealSeconds(1.1);
    EXPECT_TRUE(password->isFocused()) << "the input method never answers";

    name->Focus();
    co_await NextFrame();
    co_await Take({Draft("y")}, "tiếngxy|pá1ab|pá1ab ");
    password->Focus();
    co_await Take({Word("y")}, "tiếngxy|pá1ab|pá1ab ");
    co_await Take({Press('c'), Word("c")}, "tiếngxy|c|pá1ab ");

    name->Focus();
    co_await NextFrame();
    co_await Take({Draft("´"), Press(SDLK_TAB), Draft(""), Word("é")}, "tiếngxyé|c|pá1ab ");
    App::Current().Quit();
  }
};

}  // namespace

TEST_F(WindowTest, WhatLeavesAFieldWaitsForTheWordThatAnInputMethodComposes) {
  Play([](Scene& scene) {
    const auto form = scene.Add<Canvas>()->At(Centre).Width(900).Add<Column>();
    const auto typist = form->Attach<Typist>();
    typist->name = form->Add<TextField>("Name");
    typist->name->next = typist->password = form->Add<TextField>("Password", ContentType::Password);
    typist->signIn = form->Add<Button>("Sign in");
  });
  Window("", Window::Kind::Hidden, 192, 108).Run();
}

namespace {

class Sleeper : public Component {
 public:
  std::string told;

 private:
  void OnFirstFrame() override { StartRoutine(Sleep()); }
  void OnAppPause(bool isPaused) override { told += isPaused ? "asleep " : "awake "; }

  Routine Sleep() {
    for (const int seconds : {5, 3600}) {
      BootClock::Set(BootClock::now() + seconds);
      co_await NextFrame();
    }
    App::Current().Quit();
  }
};

}  // namespace

TEST_F(WindowTest, ASleepOfTheComputerIsToldAsAPause) {
  Play([](Scene& scene) { scene.Add<Sleeper>(); });
  Window("", Window::Kind::Hidden, 192, 108).Run();
  EXPECT_EQ(FindAny<Sleeper>()->told, "asleep awake ");
}

}  // namespace Engine
