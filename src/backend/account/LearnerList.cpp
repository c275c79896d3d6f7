#include "backend/account/LearnerList.h"

#include "backend/account/calls/AccountCalls.h"
#include "engine/data/Format.h"

namespace Tandrel {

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
  autoPopulateOnStart = true;
  choice->onFailure += {this, [this](const std::string& message) {
                          _hasChosen = false;
                          ShowFailure(message);
                        }};
}

void LearnerListPagination::Choose(int learnerId) {
  if (std::exchange(_hasChosen, true)) return;
  AccountVariables::learnerId->SetValueWithNotification(learnerId);
  choice->Run();
}

std::string LessonPositionOf(const LMS::LearnerProfile& learner) {
  const std::vector<std::string> stamp = Split(learner.lastCompletedLessonActivityBaseOne, "-");
  const std::optional<int> level = stamp.size() > 1 ? ParseNumber<int>(stamp[0]) : std::nullopt;
  return level ? Format("{0}-{1}", *level + 1, stamp[1]) : "";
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
