#pragma once

#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace TandrelBackend {

/// One progress document of a learner who has gone on both on this device and on another.
struct ProgressVersions {
  const JSONNode& stored;  ///< What the back end holds.
  const JSONNode& own;     ///< What this device holds.
  const JSONNode& origin;  ///< What both have come from; missing when that isn't known.

  /// The document with what was done on either device. Its place in the lessons or in a book is the further
  /// one, unless a grown-up has set the learner back on one of the devices.
  JSONNode Join() const;
  /// What the joined document has come from: the back end's, unless that has lost some of the origin.
  const JSONNode& NextOrigin() const;
};

/// Whether two documents say the same, whatever the order of their members and the time zone that their times
/// are written for. A null says nothing.
bool SayTheSame(const JSONNode& a, const JSONNode& b);

}  // namespace TandrelBackend
