#pragma once

#include <string>

#include "engine/core/Task.h"
#include "engine/data/TimeSpan.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A store of named objects that gives out addresses to fetch them from.
class IUrlSigner {
 public:
  virtual ~IUrlSigner() = default;
  /// Whether the store is set up well enough to sign addresses.
  virtual bool IsValid() const = 0;
  /// Returns an address from which the object can be fetched until `duration` is over.
  virtual Task<std::string> SignUrlAsync(std::string objectName, TimeSpan duration) = 0;
};

}  // namespace Zelmor
