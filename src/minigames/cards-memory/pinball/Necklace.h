#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel::Pinball {

/// Hangs on the rock, with a place for each of ten pearls that are caught rightly.
class Necklace : public Component {
 public:
  Necklace();

  bool isFull() const { return _count == _places.size(); }
  /// Once the crab has shown it off, the pearl flies from there to the next free place.
  void Thread(Vec3 from);

 private:
  void Celebrate();

  std::vector<Ref<SceneObject>> _places;
  size_t _count = 0;
};

}  // namespace Tandrel::Pinball
