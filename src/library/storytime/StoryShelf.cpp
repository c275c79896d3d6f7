#include "library/storytime/StoryShelf.h"

#include "app-frame/audio/SayAgain.h"
#include "engine/core/App.h"
#include "progress/LearnerRecord.h"

namespace Tandrel::StoryTimeZone {

static constexpr int coversInRow = 3;

/// The place in a story is that of the child who has heard it.
static void ForgetOtherChild() {
  struct Listener {
    int learnerId = 0;
  };
  const auto learner = LearnerRecord::Current();
  const int id = learner ? learner->id : 0;
  if (std::exchange(RunState<Listener>().learnerId, id) == id) return;
  storySelection->value("");
  storyParagraph->value(-1);
}

void StoryShelf::OnFirstFrame() {
  ForgetOtherChild();
  Fill(*this);
  const char* question = isStoryOver->value() ? "storytime.another.1" : "storytime.welcome.1";
  StartRoutine(SayWhileShown([=, this] { puffin->Say(question); }));
  isStoryOver->value(false);
}

Task<> StoryShelf::Fill(Ref<StoryShelf> shelf) {
  const Ref<BucketWithJsonKey> bucket = storyBucket->GetValue();
  std::vector<std::string> names;
  try {
    names = co_await bucket->ListObjectNames();
  } catch (const std::exception& error) {
    Log::Warning(std::string("The stories can't be listed: ") + error.what());
  }
  bool isEmpty = true;
  for (const std::string& name : names) {
    try {
      const std::shared_ptr<Book> book = co_await BookSelectionLoader::Fetch(bucket, name);
      if (!shelf) co_return;
      shelf->ShowCover(name, book->title());
      isEmpty = false;
    } catch (const std::exception& error) {
      Log::Warning("The story " + name + " can't be read: " + error.what());
    }
  }
  if (shelf) shelf->emptyNotice->SetActive(isEmpty);
}

void StoryShelf::ShowCover(const std::string& name, const Title& title) {
  Assembly assembly;
  const auto cover = covers->Width(560).Add<Column>(Theme::tile.face);
  cover->gap = Theme::tightGap;
  cover->rect().padding = {24, 28};
  const auto picture = cover->Size(512, 320).Add<Mask>(32);
  const auto image = picture->Fill().Add<Engine::Image>();
  image->covers = true;
  image->picture(title.coverImage);
  cover->Height(130).Add<Label>(title.text, Theme::tile.text);
  cover->Attach<Button>()->onClicked += {this, [=, this] {
                                           storyCover() = image->picture();
                                           Open(name);
                                         }};
  // A child who comes back from a story finds the page that they left.
  if (name == storySelection->value()) _page = (int(covers->object().children().size()) - 1) / coversInRow;
  TurnPage(0);
}

void StoryShelf::TurnPage(int pages) {
  const auto& all = covers->object().children();
  const int count = (int(all.size()) + coversInRow - 1) / coversInRow;
  _page = (_page + pages + count) % count;
  for (int i = 0; i < int(all.size()); ++i) all[i]->SetActive(i / coversInRow == _page);
  arrows->SetActive(count > 1);
}

void StoryShelf::Open(const std::string& name) {
  if (name != storySelection->value()) storyParagraph->value(-1);
  storySelection->value(name);
  App::Current().scenes.Load("StoryTime");
}

}  // namespace Tandrel::StoryTimeZone
