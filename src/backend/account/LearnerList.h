#pragma once

#include "app-frame/list-view/ListPageViewer.h"
#include "backend/account/AccountCall.h"
#include "backend/lms/Records.h"
#include "foundation/collections/CollectionAsset.h"

namespace Tandrel {

/// A list of records for a paged view, which builds its pages anew at each `SetContent`.
template <class Record>
class RecordList : public RuntimeSet<Record>, public IValueChangeObservable {
 public:
  Event<>& onChanged() override { return _onChanged; }

  void SetContent(const std::vector<Record>& content) {
    this->items.assign(content.begin(), content.end());
    _onChanged();
  }

 private:
  Event<> _onChanged;
};

template <class Record>
std::vector<Record> RecordsOf(const OrderedMap<int, Record>& table) {
  std::vector<Record> records;
  for (const auto& [id, record] : table) records.push_back(record);
  return records;
}

using LearnerList = RecordList<LMS::LearnerProfile>;
inline const AssetOf<LearnerList> learnerList("Learner List");

/// One child in a list, chosen by a tap. The item's template sets `show`, which draws the child.
class LearnerListItem : public ListItem<LMS::LearnerProfile> {
 public:
  LearnerListItem();

  void (*show)(SceneObject& area, const LMS::LearnerProfile& learner) = nullptr;

  void SetContent(const LMS::LearnerProfile& learner) override;

 private:
  int _id = 0;
  Ref<SceneObject> _area;
};

/// Shows the `learnerList` by pages, and makes the child who is tapped the one who plays.
class LearnerListPagination : public ListPageViewer<LearnerList, LearnerListItem> {
 public:
  LearnerListPagination(Ref<LearnerListItem> item, Ref<PageController> pages);

  /// The call that loads the tapped child's progress. Once it has started, no other child can be tapped
  /// unless it fails.
  const Ref<AccountCall> choice;

  int firstShownId = 0;  ///< The list opens at the page of the child with this id.

  void Choose(int learnerId);

 private:
  void OnFirstFrame() override;
  void OnAppPause(bool isPaused) override;
  void OfferToTryAgain(const std::string& message);

  bool _takesTaps = false, _hasChangedHands = false;
};

/// Level and lesson of the last activity, counted from 1: "3-2". Empty before the first activity.
std::string LessonPositionOf(const LMS::LearnerProfile& learner);
/// The child's first name. Where the `learnerList` has that twice, the last name's initial is added, or the
/// whole last name.
std::string ShortNameOf(const LMS::LearnerProfile& learner);
/// The character that is the child's avatar, with a default for a child whom the back end has given none.
PhonemeKey FaceOf(const LMS::LearnerProfile& learner);
/// Whether the user may add children to the current team.
bool CanAddLearner();

}  // namespace Tandrel
