#include "progress/LearnerRecord.h"

#include "engine/core/App.h"

namespace TandrelBackend {

void LearnerRecord::Subscribe(Provider provider) { RunState<Provider>() = std::move(provider); }

std::optional<LearnerRecord> LearnerRecord::Current() {
  const Provider& provider = RunState<Provider>();
  return provider ? provider() : std::nullopt;
}

bool LearnerRecord::IsCurrent(std::optional<int> learnerId) {
  const std::optional<LearnerRecord> learner = Current();
  return learner && learner->id == learnerId;
}

bool IsEmptyDocument(const JSONNode& document) {
  return !document || document == JSONNode::Object() || document == JSONNode::Array() || document == "";
}

DateTime ReadDate(const JSONNode& json) {
  if (const std::optional<DateTime> date = DateTime::Parse(json.text())) return *date;
  throw FormatError("Not a date: \"" + json.text() + "\"");
}

std::optional<DateTime> ReadOptionalDate(const JSONNode& json) {
  return json ? std::optional(ReadDate(json)) : std::nullopt;
}

JSONNode WriteDate(std::optional<DateTime> date) { return date ? date->ToRoundTripText() : JSONNode(); }

}  // namespace TandrelBackend
