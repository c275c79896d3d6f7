#include "app-frame/forms/KeyboardLift.h"
#include "app-frame/windows/DialogModalWindow.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "app-frame/windows/InputFieldModalWindow.h"
#include "app-frame/windows/LoadingModalWindow.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

static const AssetOf<InfoModalWindowBuilder> saved("Saved"), lost("Lost");
static const AssetOf<DialogModalWindowBuilder> leave("Leave");
static const AssetOf<InputFieldModalWindowBuilder> editor("Editor");
static const AssetOf<LoadingModalWindowBuilder> connecting("Connecting"), joining("Joining");
static const AssetOf<GameEvent> pressed("Pressed");

TEMPLATE(lockedWindow, InfoModalWindow& window) { window.card->Add<Image>("lock"); }

class WindowsTest : public TestApp {
 protected:
  /// The window's texts and buttons from top to bottom; empty while no window is shown.
  std::string Seen() {
    LayOutCanvases();
    std::string seen;
    for (const Ref<Label>& label : ModalWindowCanvas().GetAllBelow<Label>()) {
      if (label->object().activeInHierarchy() && !label->text().empty()) seen += label->text() + " ";
    }
    return seen;
  }
  void Tap(const std::string& text) {
    for (const Ref<Button>& button : FindAll<Button>()) {
      if (button->object().activeInHierarchy() && button->label->text() == text) return Finger::Tap(*button);
    }
    ADD_FAILURE() << "Nothing says " << text;
  }

  const Ref<Scene> scene = Play([](Scene& scene) { scene.Add<Screen>(); });
  std::string heard;
};

TEST_F(WindowsTest, AMessageIsConfirmedAndTellsWhoAsked) {
  saved->header = "Saved";
  lost->header = "Lost";
  lost->confirmButton.label = "Oh";
  lost->confirmButton.events = {pressed};
  pressed->onRaise += [this] { heard += "event "; };
  saved->Show();
  EXPECT_EQ(Seen(), "Saved OK ");
  lost->Show();  // takes the same window
  lost->confirmButton.actions += [this] { heard += "action "; };
  EXPECT_EQ(Seen(), "Lost Oh ");
  Tap("Oh");  // ignored: the window is still appearing
  Run(.5f);
  Tap("Oh");
  Tap("Oh");  // ignored: the window is disappearing
  EXPECT_EQ(heard, "event action ");
  Run(.5f);
  EXPECT_EQ(Seen(), "");

  lost->customWindowTemplate = lockedWindow;
  lost->confirmButton.hideWindowOnPress = false;
  saved->Show();
  lost->Show();
  Run(.5f);
  Tap("Oh");
  EXPECT_EQ(Seen(), "Saved OK Lost Oh ");
}

TEST_F(WindowsTest, AQuestionHasTheAnswersThatAreActive) {
  leave->confirmButton.label = "Stay";
  leave->option2Button = {
      .label = "Go", .events = {pressed, pressed}, .actions = [this] { heard += "gone"; }};
  pressed->onRaise += [this] {
    heard += "event ";
    leave->option2Button = {.label = "Come back"};  // must not affect the press under way
  };
  leave->Show();
  EXPECT_EQ(Seen(), "Stay Go ");
  Run(.5f);
  Tap("Go");
  EXPECT_EQ(heard, "event event gone");
  leave->Clear();
  leave->Show();
  EXPECT_EQ(Seen(), "Stay ");
}

TEST_F(WindowsTest, TypingReachesTheFieldBelow) {
  const Ref<TextField> name = scene->Add<Canvas>()->Add<TextField>("Name");
  const Ref<TextField> password = scene->Add<Canvas>()->Add<TextField>("Password", ContentType::Password);
  password->next = name;
  password->text("ab");
  const auto type = [this](const std::string& text) {
    Run(.5f);
    Keyboard::Current().Type(text);
    Run(.1f);
  };

  editor->Show(password);
  type("c");
  EXPECT_EQ(password->text(), "abc");
  EXPECT_EQ(Seen(), "••• OK Cancel ");
  Keyboard::Current().Press(Key::Return);
  Run(.5f);
  EXPECT_EQ(Seen(), "");
  EXPECT_TRUE(name->isFocused());

  editor->Show(password);
  type("d");
  EXPECT_EQ(password->text(), "abcd");
  Tap("Cancel");
  EXPECT_EQ(password->text(), "abc");

  password->placeholder("Secret");
  editor->usePlaceholderTextAsHeader = true;
  editor->Show(password);
  EXPECT_EQ(Seen(), "Secret ••• OK Cancel ");
  editor->Clear();
  editor->Show(password);
  EXPECT_EQ(Seen(), "••• OK Cancel ");
}

TEST_F(WindowsTest, AFieldBelowALongHeaderStaysAboveAKeyboardOnTheScreen) {
  Keyboard::Current().isOnScreen = true;
  editor->header = "Saint Mary's Reception Class of the Butterflies";
  editor->Show(scene->Add<Screen>()->Add<TextField>("Password"));
  Run(1);
  const Ref<TextField> field = ModalWindowCanvas().GetBelow<TextField>();
  EXPECT_GT(WorldBounds(field->object()).min.y + .01f,
            View::Current().size().y * (Tandrel::KeyboardLift::keyboardShare - .5f));
}

TEST_F(WindowsTest, LoadingShowsHowFarItIs) {
  connecting->UpdateDescription("Connecting");
  connecting->Show();
  joining->UpdateDescription("Joining");
  EXPECT_EQ(Seen(), "Connecting ");
  const Ref<ProgressBar> bar = ModalWindowCanvas().GetBelow<ProgressBar>();
  EXPECT_FALSE(bar->object().activeSelf());
  for (const auto& [progress, share] : {std::pair{.5f, .5f}, {1.7f, 1.f}}) {
    connecting->UpdateLoadingProgress(progress);
    EXPECT_EQ(bar->fillAmount, share);
  }
  EXPECT_TRUE(bar->object().activeSelf());
  connecting->Clear();
  connecting->Show();
  EXPECT_EQ(Seen(), "");
  EXPECT_FALSE(bar->object().activeSelf());
}

TEST_F(WindowsTest, OnlyALongWaitIsShown) {
  for (const auto& [seconds, isShown] : {std::pair{.4f, false}, {2.f, true}}) {
    bool isLoading = true;
    scene->Add<Canvas>()->StartRoutine(connecting->ShowWhile([&] { return isLoading; }));
    Run(seconds);
    const Ref<LoadingModalWindow> window = FindAny<LoadingModalWindow>();
    EXPECT_EQ(window && window->isShown(), isShown);
    isLoading = false;
    Run(1);
    EXPECT_FALSE(window && window->isShown());
  }
}

TEST_F(WindowsTest, ItTurnsRoundInTheMiddle) {
  saved->Show();
  Run(.1f);
  saved->Hide();
  Run(.1f);
  saved->Show();
  Run(1);
  EXPECT_EQ(Seen(), "OK ");
  Tap("OK");
  saved->Show();
  saved->Hide();
  Run(1);
  EXPECT_EQ(Seen(), "");
}

TEST_F(WindowsTest, ItGoesWithTheSceneThatItWasLastShownFor) {
  saved->Show();
  app.scenes.Unload(app.scenes.Create("Another"));
  Run(1);
  EXPECT_EQ(Seen(), "OK ");
  const Ref<Scene> beside = app.scenes.Create("Beside");
  app.scenes.active(beside);
  saved->Show();
  app.scenes.Unload(beside);
  Run(1);
  EXPECT_EQ(Seen(), "");
}

TEST_F(WindowsTest, TheTintTellsOfFingersBesideTheWindow) {
  saved->Show();
  Run(.5f);
  const Ref<InfoModalWindow> window = ModalWindowCanvas().GetBelow<InfoModalWindow>();
  window->onTintPressed += [this] { heard += "beside "; };
  Finger::Tap(Vec2{-8, 4});
  Finger::Tap(*window->body);
  saved->shouldUseOnTintPressedEvent = false;
  saved->Show();
  Finger::Tap(Vec2{-8, 4});
  EXPECT_EQ(heard, "beside ");
}

}  // namespace Zelmor
