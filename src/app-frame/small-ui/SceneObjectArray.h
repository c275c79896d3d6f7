#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/collections/CollectionAsset.h"

namespace Tandrel {

/// A shared list of templates, for code that copies one of several.
using SceneObjectArray = GenericArray<Ref<SceneObject>>;

}  // namespace Tandrel
