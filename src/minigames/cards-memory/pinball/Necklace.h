#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel::Pinball {

/// A necklace on the rocks, with places for ten balls from correct catches.
class Necklace : public Component {
 public:
  Necklace();

  bool isFull() const { return _count == _places.size(); }
  /// Lets a pearl fly from `from` to the next free place, after a second in which the crab shows it off.
  void Thread(Vec3 from);

 private:
  void Celebrate();

  std::vector<Ref<SceneObject>> _places;
  size_t _count = 0;
};

}  // namespace Tandrel::Pinball
