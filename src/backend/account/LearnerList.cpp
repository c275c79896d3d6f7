#include "backend/account/LearnerList.h"

#include <algorithm>

#include "app-frame/windows/DialogModalWindow.h"
#include "app-frame/windows/LoadingModalWindow.h"
#include "backend/account/calls/AccountCalls.h"
#include "engine/data/Text.h"
#include "engine/input/DoubleTap.h"

namespace Tandrel {

static const AssetOf<LoadingModalWindowBuilder> waitForLearner("Wait for the learner");
static const AssetOf<DialogModalWindowBuilder> learnerFailure("Learner failure",
                                                              [](DialogModalWindowBuilder& window) {
                                                                window.header = "That didn't work";
                                                                window.confirmButton.label = "Try again";
                                                                window.option1Button = {.label = "Not now"};
                                                              });

LearnerListItem::LearnerListItem() {
  Attach<Button>()->onClicked += {this, [this] { GetAbove<LearnerListPagination>()->Choose(_id); }};
}

void LearnerListItem::SetContent(const LMS::LearnerProfile& learner) {
  _id = learner.id;
  if (_area) _area->Destroy();
  const Assembly assembly;
  _area = Fill().Add("Learner");
  show(*_area, learner);
}

LearnerListPagination::LearnerListPagination(Ref<LearnerListItem> item, Ref<PageController> pages)
    : choice(Attach<AccountCall>(chooseLearnerCaller)) {
  contents = learnerList;
  pageItemTemplate = item;
  pageController = pages;
  pages->hideIfLonePage = true;
  itemsPerPage = 6;
  choice->onFailure += {this, &LearnerListPagination::OfferToTryAgain};
}

void LearnerListPagination::OnFirstFrame() {
  Populate();
  const auto& learners = learnerList->items;
  const auto first = std::ranges::find(learners, firstShownId, &LMS::LearnerProfile::id);
  if (first != learners.end()) pageController->SetPage(int(first - learners.begin()) / itemsPerPage);
  // Taps count only after a moment: a double tap on the screen before would else choose the child beneath the
  // finger.
  After(RealSeconds(longestDoubleTap), [this] { _takesTaps = true; });
}

void LearnerListPagination::Choose(int learnerId) {
  if (!std::exchange(_takesTaps, false)) return;
  _hasChangedHands = false;
  AccountVariables::learnerId->SetValueWithNotification(learnerId);
  choice->Run();
  StartRoutine(waitForLearner->ShowWhile([this] { return choice->isRunning(); }));
}

/// Whoever takes the device up again may be another child, and would play as the one who had tapped.
void LearnerListPagination::OnAppPause(bool) {
  _hasChangedHands = true;
  learnerFailure->Hide();
}

void LearnerListPagination::OfferToTryAgain(const std::string& message) {
  _takesTaps = true;
  if (_hasChangedHands) return;
  learnerFailure->body = message;
  learnerFailure->confirmButton.actions = {this, [this] { Choose(AccountVariables::learnerId->value()); }};
  learnerFailure->Show();
}

std::string LessonPositionOf(const LMS::LearnerProfile& learner) {
  const std::vector<std::string> stamp = Split(learner.lastCompletedLessonActivityBaseOne, "-");
  return stamp.size() > 1 ? stamp[0] + "-" + stamp[1] : "";
}

std::string ShortNameOf(const LMS::LearnerProfile& learner) {
  using Child = const LMS::LearnerProfile&;
  const auto first = [](Child child) { return child.firstName; };
  const auto withInitial = [](Child child) {
    return child.firstName + " " + ToUTF8(CodePoints(child.lastName).substr(0, 1));
  };
  for (const auto name : {+first, +withInitial}) {
    const auto isAlike = [&](Child other) { return ToLower(name(other)) == ToLower(name(learner)); };
    if (std::ranges::count_if(learnerList->items, isAlike) <= 1) return name(learner);
  }
  return learner.fullName();
}

PhonemeKey FaceOf(const LMS::LearnerProfile& learner) {
  return learner.avatarCode == PhonemeKey::NONE ? PhonemeKey::A1 : learner.avatarCode;
}

bool CanAddLearner() {
  const LMS::Teams::Team* team = LMSManager::currentTeam();
  const auto* place = team ? team->facilitators.Find(LMSManager::data()->currentUserId) : nullptr;
  return place && place->canAddLearner;
}

}  // namespace Tandrel
