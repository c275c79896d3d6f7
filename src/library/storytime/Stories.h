#pragma once

#include "foundation/variables/GenericVariable.h"
#include "library/storytime/presentation/BookSelectionLoader.h"

namespace Tandrel::StoryTimeZone {

// What the shelf and the reader share.

extern const AssetOf<StringVariable> storySelection;
extern const AssetOf<IntVariable> storyParagraph;
extern const AssetOf<BucketRerouter> storyBucket;
extern const AssetOf<BookSelectionLoader> storyLoader;

/// Of the story that was taken from the shelf; the reader shows it while the pages load.
PictureRef& storyCover();

}  // namespace Tandrel::StoryTimeZone
