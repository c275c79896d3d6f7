#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Keeps a part of a canvas where no notch, curve or system bar covers it.
class SafeAreaFitter : public Component {
 public:
  void Apply();

 private:
  void OnCreate() override;
};

}  // namespace Zelmor
