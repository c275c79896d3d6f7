#include "literacy/curriculum/Curriculum.h"

namespace TandrelDatabase {

namespace {

template <class T, class Read>
OrderedMap<int, T> ReadNumbered(const ContentNode& json, Read read) {
  OrderedMap<int, T> numbered;
  json.ForEachMember([&](const std::string& name, const ContentNode& member) {
    const std::optional<int> number = ParseNumber<int>(name);
    if (!number) member.Fail("Its name is not a number");
    numbered[*number] = read(member);
  });
  return numbered;
}

LevelNameOverride ReadOverride(const ContentNode& json) {
  LevelNameOverride names;
  if (json["name_override"]) names.nameOverride = json["name_override"].text();
  names.blockNameOverrides =
      ReadNumbered<std::string>(json["block_name_overrides"], std::mem_fn(&ContentNode::text));
  return names;
}

}  // namespace

Curriculum::Curriculum(const ContentNode& json)
    : _systemVersion(json["system_version"].text()),
      _version(json["version"].integer()),
      _levels(json.Need("levels").list(&Level::Read)),
      _frontendOverride(ReadNumbered<LevelNameOverride>(json["frontend_override"], &ReadOverride)) {
  if (_levels.empty()) json.Fail("A curriculum needs a level");
}

Curriculum Curriculum::Load(std::string_view text) {
  JSONNode json;
  try {
    json = JSONNode::Parse(text);
  } catch (const Error& error) {
    throw InvalidOperationError("Invalid Curriculum JSON format! " + std::string(error.what()));
  }
  try {
    return Curriculum(json);
  } catch (const Error& error) {
    throw InvalidOperationError("Error in Curriculum parsing: " + std::string(error.what()));
  }
}

const Level& Curriculum::GetLevel(int levelIndex) const {
  if (levelIndex < 0 || levelIndex >= levelCount()) throw OutOfRangeError("Level index out of bounds!");
  return *_levels[size_t(levelIndex)];
}

LessonStamp Curriculum::endOfCurriculum() const {
  const int level = levelCount() - 1, lesson = GetLevel(level).lessonCount() - 1;
  return {level, lesson, GetStepCountForLesson(level, lesson) - 1};
}

}  // namespace TandrelDatabase
