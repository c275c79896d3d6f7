#include "app-frame/mornel/EngineAsyncOperationLoadable.h"

#include "engine/data/Format.h"

namespace Mornel {

void EngineAsyncOperationLoadable::Load() {
  _hasBegun = true;
  _operation = _begin();
}

std::string EngineAsyncOperationLoadable::progress() const {
  return _operation ? Format("{0}", _operation->progress) : "";
}

}  // namespace Mornel
