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
  /// Whether it has all it needs to sign.
  virtual bool IsValid() const = 0;
  /// The address works until the duration is over.
  virtual Task<std::string> SignUrlAsync(std::string objectName, TimeSpan duration) = 0;
};

}  // namespace Zelmor
