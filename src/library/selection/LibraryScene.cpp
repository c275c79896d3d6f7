#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "app-frame/scenery/Puffin.h"
#include "app-frame/scenery/Ways.h"
#include "app-frame/small-ui/CooldownUI.h"
#include "engine/core/Scene.h"
#include "engine/data/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "library/Owl.h"
#include "library/selection/BookLoaders.h"
#include "library/selection/BookSelectionController.h"
#include "library/selection/BookShelf.h"
#include "library/selection/LibraryAssessor.h"
#include "library/selection/LibraryHacks.h"
#include "library/selection/LibraryWelcomeAudio.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using namespace LibraryVariables;

namespace {

constexpr Vec2 beforeOwl{590, -170}, onwards{816, -396};

/// Adds a part of the room that is active only while the node is current. The owl says `line` on each visit.
Ref<SceneObject> During(SceneObject& room, const Ref<Link>& node, const std::string& line = {}) {
  const auto part = room.Fill().Add("State");
  const auto group = part->Attach<CanvasGroup>();
  part->SetActive(false);
  const auto say = [=] { AudioChannel::Play(FindVoice(line)); };
  node->onVisit += {part, [=] {
                      part->SetActive(true);
                      if (!line.empty() && part->activeInHierarchy()) group->StartRoutine(SayWhileShown(say));
                    }};
  node->onLeave += {part, [=] { part->SetActive(false); }};
  return part;
}

/// A card with the owl's message in writing, for an adult beside the child.
Ref<Column> AddNotice(SceneObject& part, const std::string& picture, const std::string& text) {
  const auto card = part.At(Centre, {590, -330}).Width(620).Add<Column>(Theme::card);
  card->rect().padding = {30, 26};
  card->gap = Theme::tightGap;
  card->Add<Image>(picture, 130);
  card->Add<Label>(text, Theme::heading);
  return card;
}

Ref<Owl> AddOwl(SceneObject& room) {
  const auto lantern = room.At(Centre, {303, 529}).Add<Image>("lantern", 270);
  lantern->rect().pivot = {.5f, 1};
  lantern->Attach<Moving>(Moving::Way{.turn = 3, .seconds = 2.6f});
  room.At(Centre, {590, -492}).Add<Image>("soft-shadow", 110);
  return room.At(Centre, {590, -20}).Add<Owl>(930.f);
}

/// The puffin is the button to story time, which stays open even when the library has no book to offer.
void AddWayToStories(SceneObject& room) {
  const auto button = room.Named("Stories").At(Centre, {-640, -380}).Size(420, 300).Add<Button>();
  button->At(Bottom, {0, -16}).Add<Image>("soft-shadow", 80);
  button->At(BottomLeft).Add<Puffin>(300);
  const auto disc = button->At(Right, {0, -10}).Size(190, 190).Add<Panel>(Theme::round.face);
  disc->At(Centre, {0, 6}).Add<Image>("headphone", 130);
  button->onClicked += To("StoryShelf");
}

/// The owl holds the selected book up.
Ref<BookCover> AddHeldBook(SceneObject& part, const Ref<Link>& node) {
  const auto held = part.Named("Book").At(Centre, beforeOwl).Size(480, 600).Add("Book");
  const auto cover = held->At(Centre).Add<BookCover>(600.f);
  for (const float side : {-1.f, 1.f})
    held->At(Centre, {side * 246, 40}).Add<Image>("owl-wing", 190)->object().localScale({-side, 1, 1});
  node->onVisit += {cover, [=] { cover->Show(bookSelection->value(), bookSelectionLoader->book()->title); }};
  return cover;
}

Ref<PlayButton> AddOnwards(SceneObject& part, const Ref<Link>& node) {
  const auto button = part.Named("Go on").At(Centre, onwards).Add<PlayButton>();
  button->onClicked += {node, &Link::Next};
  return button;
}

void AddSelection(SceneObject& room, const Ref<Link>& node) {
  const auto part = During(room, node);
  const auto cover = AddHeldBook(*part, node);
  const auto start = AddOnwards(*part, node);
  cover->Attach<Button>()->onClicked += {start, &Button::Click};
  // The owl's greeting is heard out once. When it is said again, the child may go on at any time.
  const auto openUnlessGreeted = [=] {
    start->interactable(!AudioChannel::GetVOXAudioSource()->isPlaying());
  };
  node->onVisit += {start, [=] {
                      if (part->activeInHierarchy())
                        start->StartRoutine(SayWhileShown(&LibraryWelcomeAudio::PlayWelcomeAudio));
                      start->interactable(false);
                      start->After(0, openUnlessGreeted);
                    }};
  AudioChannel::onVOXFinishPlay() += {start, [=] { start->interactable(true); }};
}

std::string ReadingTimeText(int seconds) {
  if (seconds < 60) return Format("{0} seconds", seconds);
  if (seconds % 60 != 0) return Format("{0}:{1:00} min", seconds / 60, seconds % 60);
  return seconds == 60 ? "1 minute" : Format("{0} minutes", seconds / 60);
}

/// The larger the sandglass, the longer the reading. The middle one is the configured main time.
void AddTimerSelection(SceneObject& room, const Ref<Link>& node) {
  const auto part = During(room, node, "library.howlong.1");
  AddHeldBook(*part, node);
  const auto row = part->At(Centre, {-314, 66}).Size(1120, 580).Add<Row>(Theme::card);
  const int main = int(LibraryRemoteConfigurables::Current().readingTimeMainDuration.totalSeconds());
  for (const auto [seconds, size] : {std::pair(main / 2, 130.f), {main, 210.f}, {main * 5 / 3, 300.f}}) {
    const std::string text = ReadingTimeText(seconds);
    const auto tile = row->Named(text).Size(310, 470).Add<Panel>(Theme::tile.face);
    tile->At(Bottom, {0, 130}).Add<Image>("hourglass-not-done", size);
    tile->At(Bottom, {0, 44}).Add<Label>(text, Theme::heading);
    tile->Attach<Button>()->onClicked += {node, [=] {
                                            remainingReadingTime->value(float(seconds));
                                            node->Next();
                                          }};
  }
}

Ref<CooldownUI> AddCooldown(SceneObject& room, const Ref<Link>& node, const Ref<Owl>& owl) {
  const auto card =
      AddNotice(*During(room, node, "library.resting.1"), "crescent-moon", "Owl is having a nap.");
  const auto cooldown = card->Attach<CooldownUI>();
  cooldown->timerLabel = card->Add<Label>("", Theme::title);
  cooldown->onCooldownEnded += {node, &Link::Next};
  node->onVisit += {cooldown, [=] {
                      owl->Rest("sleep");
                      cooldown->availability = libraryAssessor->availability;
                      cooldown->StartCooldown();
                    }};
  node->onLeave += {owl, [=] { owl->Rest("idle"); }};
  return cooldown;
}

}  // namespace

SCENE(Library) {
  const auto controller = scene.Add<BookSelectionController>();
  const BookSelectionFlow& flow = *controller->flow;
  const auto den = scene.Add<Canvas>(Layer::Backdrop, -2);  // shows while Reading and BookRating change over
  den->At(Centre).Add<Image>("reading-den", 1500);
  den->SetActive(false);

  const auto canvas = scene.Add<Canvas>(Layer::Backdrop, -1);
  canvas->At(Centre).Add<Image>("book-wall", 1500);
  SceneObject& room = *canvas->At(Centre).Size(1920, 1080).Add("Room");
  const auto shelf = room.Fill().Add<BookShelf>();
  flow.postLoad->onVisit += {shelf, &BookShelf::Stock};
  flow.selectionScreen->onVisit += {shelf, &BookShelf::LeaveGap};
  AddWayToStories(room);
  const auto owl = AddOwl(room);

  const auto cooldown = AddCooldown(room, flow.cooldownScreen, owl);
  AddNotice(*During(room, flow.unavailableScreen, "library.notyet.1"), "ships-wheel",
            "A few more lessons, and your first book is here.");
  AddNotice(*During(room, flow.lostScreen, "library.lost.1"), "cloud-with-rain",
            "The book couldn't be opened. Look in again later!");
  AddSelection(room, flow.selectionScreen);
  AddTimerSelection(room, flow.timerSelectionScreen);
  AddHeldBook(*During(room, flow.bookStart), flow.bookStart);  // while the server is asked and the book opens

  const auto back = scene.Add<Screen>()->Named("Back").At(TopLeft).Add<IconButton>("back");
  back->onClicked += To("ShipDashboard");
  flow.outside->onVisit += To("ShipDashboard");
  const auto show = [=](bool isShown) {
    canvas->SetActive(isShown);
    back->SetActive(isShown);
    den->SetActive(false);
  };
  controller->onBookPresentationLoaded += {canvas, [=] { show(false); }};
  flow.bookEnd->onVisit += {den, [=] { den->SetActive(true); }};
  flow.timeoutUnfinishedScreen->onVisit += {canvas, [=] { show(true); }};
  // The owl speaks only in a room that is shown.
  const auto putDown = During(room, flow.timeoutUnfinishedScreen, "library.keptplace.1");
  AddHeldBook(*putDown, flow.timeoutUnfinishedScreen)->At(Top, {170, 70}).Add<Image>("bookmark", 150);
  AddOnwards(*putDown, flow.timeoutUnfinishedScreen);

  scene.Add<Screen>()->At(Top).Add<LibraryHacks>(controller, cooldown);
}

}  // namespace Tandrel::Library
