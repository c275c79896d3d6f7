#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Mornel {

/// Runs routines for objects that are no components. They run on hosts that outlive all scenes: one for each
/// id, made when it is first named. `Component::StopRoutine` ends a single one.
struct RoutineRunner {
  static constexpr char defaultHost[] = "___default";

  /// Ends `prevRoutine` first, if one is given.
  static RoutineHandle Start(const std::string& id, Routine routine, const RoutineHandle& prevRoutine = {});
  static void StopAll(const std::string& id = defaultHost);
  /// Ends the host with its routines; the id's next routine gets a new one.
  static void Destroy(const std::string& id);
  static void DestroyAll();
};

}  // namespace Mornel
