#pragma once

#include "app-frame/list-view/ListPageViewer.h"
#include "backend/account/AccountCall.h"
#include "backend/lms/Records.h"
#include "foundation/collections/CollectionAsset.h"

namespace Tandrel {

/// Records that a paged view shows, which it builds anew whenever they are set.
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

/// A child to tap. Its template says what there is to see.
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

  /// Its success means that the child's progress is loaded. From its start no other child can be tapped,
  /// unless it fails.
  const Ref<AccountCall> choice;

  int firstShownId = 0;  ///< It opens at the page of this child.

  void Choose(int learnerId);

 private:
  void OnFirstFrame() override;
  Routine ShowWait();
  void OfferToTryAgain(const std::string& message);

  bool _takesTaps = false;
};

/// Level and lesson of the last activity, counted as the lessons do: "3-2". Empty before the first.
std::string LessonPositionOf(const LMS::LearnerProfile& learner);
/// The first name; where the `learnerList` has it twice, with the initial or the whole of the last one.
std::string ShortNameOf(const LMS::LearnerProfile& learner);
/// Also for a child whom the back end has given none.
PhonemeKey FaceOf(const LMS::LearnerProfile& learner);
/// Whether the user may add children to the current team.
bool CanAddLearner();

}  // namespace Tandrel
