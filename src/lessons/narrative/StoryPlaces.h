#pragma once

#include "app-frame/scenery/Puffin.h"
#include "engine/ui/Button.h"
#include "literacy/curriculum/Narration.h"

namespace Tandrel::Lessons {

/// One of the crew, who has a voice in stories and jumps when touched.
class Shipmate : public Button {
 public:
  Shipmate(const std::string& picture, float height, bool looksRight = false);

  void Talk();
  void Rest();
  void Hop();

 private:
  void OnClick() override;

  Ref<SceneObject> _body, _bubble;
  TweenId _talking = 0;
};

/// Where a story is told, and those who tell it. It fills a canvas.
class StoryPlace : public Visual {
 public:
  /// A sheet of 1920 x 1080 that keeps to the floor on any screen.
  Ref<SceneObject> floor;

  void Talk(Narrative::Content::Voice voice);
  void Rest();
  void Cheer();

 protected:
  void AddPuffin(Vec2 foot);

  Ref<Puffin> _puffin;
  /// They speak the second and further voices; the first is Puffin's.
  std::vector<Ref<Shipmate>> _shipmates;
};

/// The open deck under the letters found so far. The land in sight and the light change with the lessons, and
/// there is always something passing by.
class Deck : public StoryPlace {
 public:
  Deck();

 private:
  void OnEnabled() override { StartRoutine(SendVisitors()); }
  Routine SendVisitors();

  Ref<SceneObject> _water;
};

/// The ship's theatre, where letters, friends and words step into the light.
class Theatre : public StoryPlace {
 public:
  static constexpr Vec2 limelight{190, -352};

  Theatre();

  /// Hangs up the latest letters, and keeps a place free for a new one.
  void HangPennants(const std::string& newLetter = {});
  /// The new letter's pennant unfolds on the stage and flies to its place. A second call does nothing.
  void HoistPennant();

 private:
  Ref<SceneObject> _bunting, _newPennant;
};

}  // namespace Tandrel::Lessons
