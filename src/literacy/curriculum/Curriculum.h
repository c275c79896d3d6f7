#pragma once

#include "literacy/curriculum/LessonStamp.h"
#include "literacy/curriculum/Level.h"

namespace TandrelDatabase {

/// Names for a level and its blocks in place of their numbers.
struct LevelNameOverride {
  std::optional<std::string> nameOverride;
  OrderedMap<int, std::string> blockNameOverrides;
};

/// The lesson plan: levels of lessons of steps.
class Curriculum {
 public:
  /// Fails with the place in the file and what is wrong there.
  explicit Curriculum(const JSONNode& json) : Curriculum(ContentNode(json)) {}
  static Curriculum Load(std::string_view text);

  const std::string& systemVersion() const { return _systemVersion; }
  int version() const { return _version; }
  /// By level.
  const OrderedMap<int, LevelNameOverride>& frontendOverride() const { return _frontendOverride; }

  int levelCount() const { return int(_levels.size()); }
  const Level& GetLevel(int levelIndex) const;
  Lesson GetLesson(int levelIndex, int lessonIndex) const {
    return GetLevel(levelIndex).GetLesson(lessonIndex);
  }
  int GetStepCountForLesson(int levelIndex, int lessonIndex) const {
    return GetLevel(levelIndex).GetStepCountForLesson(lessonIndex);
  }
  /// The last step of all.
  LessonStamp endOfCurriculum() const;

 private:
  explicit Curriculum(const ContentNode& json);

  std::string _systemVersion;
  int _version = 0;
  std::vector<std::unique_ptr<const Level>> _levels;
  OrderedMap<int, LevelNameOverride> _frontendOverride;
};

}  // namespace TandrelDatabase
