#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/collections/CollectionAsset.h"

namespace Tandrel {

/// Objects to copy, for whoever needs one of several.
using SceneObjectArray = GenericArray<Ref<SceneObject>>;

}  // namespace Tandrel
