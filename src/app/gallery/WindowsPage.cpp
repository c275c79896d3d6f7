#include "app-frame/scenes/LoadingScreenElements.h"
#include "app-frame/windows/DialogModalWindow.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "app-frame/windows/InputFieldModalWindow.h"
#include "app-frame/windows/LoadingModalWindow.h"
#include "app/gallery/Gallery.h"

namespace Tandrel {

static const AssetOf<InfoModalWindowBuilder> message("GalleryMessage");

static const AssetOf<DialogModalWindowBuilder> question(
    "GalleryQuestion", [](DialogModalWindowBuilder& question) {
      question.header = "Leave the harbour?";
      question.body = "The others are still playing. You can come back as long as the lamp is on.";
      question.confirmButton.label = "Stay";
      question.option1Button = {.label = "Leave"};
      question.option2Button = {.label = "Leave and tell them"};
    });

static const AssetOf<InputFieldModalWindowBuilder> editor("GalleryEditor",
                                                          [](InputFieldModalWindowBuilder& editor) {
                                                            editor.header = "Name your ship";
                                                          });

static const AssetOf<LoadingModalWindowBuilder> loading("GalleryLoading");

static void AddMessage(Column& card, const char* name, InfoModalWindow::InfoType type, const char* header,
                       const char* body) {
  card.Add<Button>(name, Theme::secondary)->onClicked += [=] {
    message->infoType = type;
    message->header = header;
    message->body = body;
    message->Show();
  };
}

static void Load(Component& page) {
  loading->UpdateLoadingProgress(0);
  loading->UpdateDescription("Hoisting the sails…");
  loading->Show();
  page.Animate({.seconds = 4,
                .step = [](float share) { loading->UpdateLoadingProgress(share); },
                .onComplete = [] { loading->Hide(); },
                .delay = 1});
}

TEMPLATE(galleryLoadingScreen, LoadingScreenElements& screen) {
  const Ref<Canvas> canvas = screen.Add<Canvas>(Layer::Modal);
  canvas->Fill().Add<Panel>(Surface{.top = Theme::paper});
  const Ref<Column> column = canvas->At(Centre).Add<Column>();
  column->Add<Image>("package", 300);
  screen.descriptionText = column->Add<Label>("", Theme::title);
  screen.loadingImage = column->Width(640).Add<ProgressBar>();
  screen.progressText = column->Add<Label>("", Theme::heading);
}

/// The screen is there for as long as the routine's scope.
static Routine LoadBehindAScreen() {
  const LoadingScreenScope scope(galleryLoadingScreen);
  scope.screen->descriptionString("Stowing the cargo…");
  constexpr int crates = 8;
  for (int stowed = 0; stowed <= crates; ++stowed) {
    scope.screen->fillAmount(float(stowed) / crates);
    scope.screen->progressString(Format("{0} of {1}", stowed, crates));
    co_await Seconds(.4);
  }
}

GALLERY_PAGE(Windows, "speech-balloon") {
  const Ref<Column> messages = page.Card("Messages");
  AddMessage(*messages, "Info", InfoModalWindow::Info, "A newer app", "Please get it before you sail on.");
  AddMessage(*messages, "Warning", InfoModalWindow::Warning, "It is very quiet",
             "The sound of this tablet is off. Turn it up to hear the letters.");
  AddMessage(*messages, "Error", InfoModalWindow::Error, "No way through", "We can't reach the internet.");
  AddMessage(*messages, "Success", InfoModalWindow::Success, "Welcome aboard!",
             "Your team has a new sailor.");

  const Ref<Column> others = page.Card("Others");
  others->Add<Button>("Question", Theme::secondary)->onClicked += [] { question->Show(); };
  others->Add<Button>("Loading", Theme::secondary)->onClicked += [&page] { Load(page); };
  others->Add<Button>("Loading screen", Theme::secondary)->onClicked +=
      {others, [=] { others->StartRoutine(LoadBehindAScreen()); }};
  const Ref<TextField> ship = others->Add<TextField>("Ship");
  others->Add<Button>("Rename", Theme::secondary)->onClicked += [=] { editor->Show(ship); };
}

}  // namespace Tandrel
