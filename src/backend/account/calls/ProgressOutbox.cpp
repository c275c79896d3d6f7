#include "backend/account/calls/ProgressOutbox.h"

#include "backend/account/calls/AccountVariables.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "progress/LessonSession.h"

namespace TandrelBackend {

using AccountVariables::unsentProgress;

std::string ProgressOutbox::Slot::key() const { return Format("{0} {1}", learnerId, kind->documentKey); }

ProgressOutbox::ProgressOutbox() {
  try {
    if (!IsBlank(unsentProgress->value())) _entries = JSONNode::Parse(unsentProgress->value()).members();
  } catch (const Error&) {
    Log::Warning("The unsent progress can't be read");
  }
}

std::vector<ProgressOutbox::Slot> ProgressOutbox::slots() const {
  std::vector<Slot> slots;
  for (const auto& [key, entry] : _entries.members())
    slots.push_back(
        {entry["learner"].integer(), entry["level"] ? &LMS::lessonProgress : &LMS::libraryProgress});
  return slots;
}

void ProgressOutbox::Put(const Slot& slot, JSONNode document, JSONNode origin) {
  JSONNode entry = JSONNode::Object().Set("learner", slot.learnerId);
  if (slot.isOfLessons()) entry.Set("level", LessonProgress::PlaceIn(document).level + 1);
  Set(slot, entry.Set("document", std::move(document)).Set("origin", std::move(origin)));
}

void ProgressOutbox::Set(const Slot& slot, JSONNode entry) {
  if (entry == _entries[slot.key()]) return;
  unsentProgress->SetValueWithNotification(_entries.Set(slot.key(), std::move(entry)).ToJSONText());
}

}  // namespace TandrelBackend
