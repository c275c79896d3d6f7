#include "literacy/curriculum/Curriculum.h"

#include "engine/data/Format.h"
#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase {

namespace {

/// Appends a formatted line for each entry to `lines` and joins them all.
template <class T>
std::string Listed(std::vector<std::string> lines, const char* format, const OrderedMap<int, T>& entries) {
  for (const auto& [number, entry] : entries) lines.push_back(Format(format, number, entry));
  return Join(lines, "\n");
}

}  // namespace

std::string LevelNameOverride::ToString() const {
  return Listed({nameOverride.value_or("")}, "\t{0} : {1}", blockNameOverrides);
}

void LevelNameOverride::Describe(ContentRecord& record) {
  record("name_override", nameOverride);
  record.Need("block_name_overrides", blockNameOverrides);
}

std::string FrontendOverride::ToString() const { return Listed({}, "{0} : {1}", levelOverrides); }

void Curriculum::Describe(ContentRecord& record) {
  record("system_version", _systemVersion);
  record("version", _version);
  record("levels", _levels);
  auto& names = _frontendOverride.levelOverrides;
  if (!names.isEmpty() || record.isReading()) record("frontend_override", names);
  record.Check(!_levels.empty(), "A curriculum needs a level");
}

Curriculum::Curriculum(const JSONNode& json) {
  try {
    ContentRecord::Read(ContentNode(json), *this);
  } catch (const Error& error) {
    throw InvalidOperationError("Error in Curriculum parsing: " + std::string(error.what()));
  }
}

Curriculum Curriculum::Load(std::string_view text) {
  if (text.empty()) throw InvalidOperationError("Null JSON file!");
  JSONNode json;
  try {
    json = JSONNode::Parse(text);
  } catch (const Error& error) {
    throw InvalidOperationError("Invalid Curriculum JSON format! " + std::string(error.what()));
  }
  return Curriculum(json);
}

JSONNode Curriculum::ToJSON() const { return ContentRecord::ToJSON(*this); }

const Level& Curriculum::GetLevel(int levelIndex) const {
  if (levelIndex < 0 || levelIndex >= levelCount()) throw OutOfRangeError("Level index out of bounds!");
  return *_levels[size_t(levelIndex)];
}

LessonStamp Curriculum::endOfCurriculum() const {
  const int level = levelCount() - 1, lesson = GetLevel(level).lessonCount() - 1;
  return {level, lesson, GetStepCountForLesson(level, lesson) - 1};
}

}  // namespace TandrelDatabase
