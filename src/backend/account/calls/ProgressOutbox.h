#pragma once

#include "backend/lms/Messages.h"

namespace TandrelBackend {

/// The progress documents that the back end doesn't have yet. `unsentProgress` keeps them from run to run.
class ProgressOutbox {
 public:
  /// The place of one document of one learner.
  struct Slot {
    int learnerId;
    const LMS::ProgressKind* kind;

    bool isOfLessons() const { return kind == &LMS::lessonProgress; }
    std::string key() const;
  };

  ProgressOutbox();

  std::vector<Slot> slots() const;
  /// The waiting "document" with its "origin", and the "level" of one of lessons; missing when none waits.
  const JSONNode& operator[](const Slot& slot) const { return _entries[slot.key()]; }

  /// The origin is the back end's document that this one has come from.
  void Put(const Slot& slot, JSONNode document, JSONNode origin);
  void Remove(const Slot& slot) { Set(slot, {}); }

 private:
  void Set(const Slot& slot, JSONNode entry);

  JSONNode _entries = JSONNode::Object();
};

}  // namespace TandrelBackend
