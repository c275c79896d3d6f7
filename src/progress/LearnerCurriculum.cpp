#include "progress/LearnerCurriculum.h"

#include <algorithm>
#include <cctype>

#include "engine/data/Text.h"

namespace TandrelBackend {

static bool IsPlainName(const std::string& text) {
  const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_' || c == '.'; };
  return std::ranges::all_of(text, isPlain) && text.find("..") == std::string::npos;
}

std::string ICurriculumIdentifier::trackVersion() const { return track() + "-" + ToText(version()); }

std::string ICurriculumIdentifier::GetCurriculumIdentifier() const {
  return IsBlank(track()) ? ToText(version()) : trackVersion();
}

void LearnerCurriculum::SetValues(std::string track, int version) {
  if (!IsBlank(track) && !IsPlainName(track)) throw InvalidDataError("Not a curriculum track: " + track);
  _track = std::move(track);
  _version = version;
}

}  // namespace TandrelBackend
