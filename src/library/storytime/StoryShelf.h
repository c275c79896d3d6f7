#pragma once

#include "app-frame/scenery/Puffin.h"
#include "engine/ui/Button.h"
#include "library/storytime/Stories.h"

namespace Tandrel::StoryTimeZone {

/// Shows the covers of all stories there are, three at a time, and opens the one that is tapped. A story that
/// fails to load is left out.
class StoryShelf : public Component {
 public:
  Ref<Row> covers;
  Ref<Puffin> puffin;  ///< Asks the child to choose a story.
  Ref<SceneObject> emptyNotice;
  Ref<SceneObject> arrows;  ///< The buttons that turn the page. They show when there is more than one.

  /// The pages go round.
  void TurnPage(int pages);

 private:
  void OnFirstFrame() override;
  static Task<> Fill(Ref<StoryShelf> shelf);
  void ShowCover(const std::string& name, const Title& title);
  void Open(const std::string& name);

  int _page = 0;
};

}  // namespace Tandrel::StoryTimeZone
