#pragma once

#include "engine/data/JSONNode.h"
#include "literacy/curriculum/LessonStamp.h"
#include "literacy/curriculum/Level.h"

namespace TandrelDatabase {

/// Names for a level and its blocks in place of their numbers.
struct LevelNameOverride {
  std::optional<std::string> nameOverride;
  OrderedMap<int, std::string> blockNameOverrides;

  std::string ToString() const;
  void Describe(ContentRecord& record);
};

/// Display names by level number. The curriculum reads and writes them; no screen shows them.
struct FrontendOverride {
  OrderedMap<int, LevelNameOverride> levelOverrides;

  std::string ToString() const;
};

/// The lesson plan: levels of lessons of steps.
class Curriculum {
 public:
  /// Throws an InvalidOperationError that names the place in the file and what is wrong there.
  explicit Curriculum(const JSONNode& json);
  static Curriculum Load(std::string_view text);
  JSONNode ToJSON() const;

  const std::string& systemVersion() const { return _systemVersion; }
  int version() const { return _version; }
  const FrontendOverride& frontendOverride() const { return _frontendOverride; }

  int levelCount() const { return int(_levels.size()); }
  const Level& GetLevel(int levelIndex) const;
  Lesson GetLesson(int levelIndex, int lessonIndex) const {
    return GetLevel(levelIndex).GetLesson(lessonIndex);
  }
  int GetStepCountForLesson(int levelIndex, int lessonIndex) const {
    return GetLevel(levelIndex).GetStepCountForLesson(lessonIndex);
  }
  /// The last step of the last lesson of the last level.
  LessonStamp endOfCurriculum() const;

  void Describe(ContentRecord& record);

 private:
  std::string _systemVersion;
  int _version = 0;
  std::vector<std::unique_ptr<const Level>> _levels;
  FrontendOverride _frontendOverride;
};

}  // namespace TandrelDatabase
