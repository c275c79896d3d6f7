#include "library/selection/LibraryHacks.h"

#include "app-frame/windows/DialogModalWindow.h"
#include "backend/devtools/DeveloperModeConfig.h"
#include "engine/core/Template.h"
#include "engine/ui/ScrollView.h"
#include "library/selection/BookLoaders.h"
#include "library/selection/LibraryAssessor.h"
#include "library/selection/LibraryLogger.h"
#include "progress/CurriculumSources.h"
#include "progress/DebugLessonPanelController.h"
#include "progress/LessonPosition.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using namespace LibraryVariables;

TEMPLATE(logWindow, DialogModalWindow& window) {
  window.card->rect().size.x = 1500;
  window.body->style(Theme::caption);
  window.body->align = Align::Start;
  const auto scroll = window.card->Height(640).Add<ScrollView>();
  scroll->object().siblingIndex(window.body->object().siblingIndex());
  window.body->object().SetParent(scroll->content->object(), false);
}

static const AssetOf<DialogModalWindowBuilder> logDialog("Library log", [](DialogModalWindowBuilder& dialog) {
  dialog.customWindowTemplate = logWindow;
  dialog.header = "Library Selection Process Log";
});

void HackBookSelector::LoadBookObjectsList(std::vector<std::string> list) {
  _selection = std::move(list);
  onValueChanged.Clear();
  options({_selection.begin(), _selection.end()});
  SetWithoutNotice(int(std::ranges::find(_selection, bookSelection->value()) - _selection.begin()));
  onValueChanged += {this, &HackBookSelector::OnValueChanged};
}

void HackBookSelector::OnValueChanged(int index) {
  if (index >= 0 && index < int(_selection.size())) bookSelection->value(_selection[index]);
}

void LibraryHacks::OnFirstFrame() {
  const bool isOverridden = shouldOverrideBookSelection->value() || shouldOverrideProgressNumber->value();
  if (!isOverridden && !DeveloperModeConfig::Instance().isDeveloperModeEnabled) return;
  for (const auto& [text, action] : {std::pair("Log", &LibraryHacks::ShowLog),
                                     {"Skip wait", &LibraryHacks::FastForwardCooldown},
                                     {"5 seconds", &LibraryHacks::SetTimerToFiveSeconds},
                                     {"End", &LibraryHacks::QuicklyEndSession}}) {
    Add<Button>(text, Theme::otherCompact)->onClicked += {this, action};
  }
  AddPresentationSelector();
  if (shouldOverrideBookSelection->value()) {
    StartRoutine(AddBookSelector());
  } else if (shouldOverrideProgressNumber->value()) {
    StartRoutine(AddLessonSelector());
  }
}

/// Shows how the offered book will be presented, and changes that until the book is opened.
void LibraryHacks::AddPresentationSelector() {
  // In the order of PresentationType.
  const std::vector<Dropdown::Option> types{{"Words"}, {"Phrases"}, {"Paragraphs"}, {"Audio"}, {"Hybrid"}};
  const auto selector = At(Bottom, {0, -170}).Width(400).Add<Dropdown>("Pages", types);
  selector->SetActive(false);
  selector->onValueChanged += [](int index) { presentationType->value(PresentationType(index)); };
  const BookSelectionFlow& flow = *_controller->flow;
  Listen(flow.selectionScreen->onVisit, [=] {
    selector->SetActive(true);
    selector->SetWithoutNotice(int(presentationType->value()));
  });
  Listen(flow.selectionScreen->onLeave, [=] { selector->SetActive(false); });
}

Routine LibraryHacks::AddBookSelector() {
  const std::vector<std::string> books = co_await BookAvailabilityLoader::GetAllBooksInBucket();
  co_await Until([] { return !bookSelection->value().empty(); });
  Width(560).Add<HackBookSelector>()->LoadBookObjectsList(books);
  Listen(bookSelection->onValueChanged, &LibraryHacks::SelectAgain);
}

Routine LibraryHacks::AddLessonSelector() {
  co_await curriculumContent->LoadAsync();
  Width(620).Add<Lessons::DebugLessonPanelController>()->Initialize();
  Listen(LessonPosition::lessonIndex->onValueChanged, &LibraryHacks::SelectAgain);
}

void LibraryHacks::SelectAgain() {
  const BookSelectionFlow& flow = *_controller->flow;
  for (const Ref<Link>& waiting : {flow.selectionScreen, flow.unavailableScreen, flow.lostScreen}) {
    if (waiting->isCurrent()) flow.preload->Set();
  }
}

void LibraryHacks::QuicklyEndSession() {
  paragraphIndex->value(-1);
  SetTimerToFiveSeconds();
}

void LibraryHacks::FastForwardCooldown() {
  if (!_controller->flow->cooldownScreen->isCurrent()) return;
  _cooldown->FastForward();
  libraryAssessor->ForceExpireCooldown();
}

void LibraryHacks::ShowLog() {
  LibraryLogger logger;
  logger.ResetAndLogAll();
  logDialog->body = logger.ToString();
  logDialog->Show();
}

}  // namespace Tandrel::Library
