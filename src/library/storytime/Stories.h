#pragma once

#include "foundation/variables/GenericVariable.h"
#include "library/storytime/presentation/BookSelectionLoader.h"

namespace Tandrel::StoryTimeZone {

// What the scenes StoryShelf and StoryTime share.

extern const AssetOf<StringVariable> storySelection;
extern const AssetOf<IntVariable> storyParagraph;
/// A story has just been heard to its end, and the shelf hasn't opened since.
extern const AssetOf<BoolVariable> isStoryOver;
extern const AssetOf<BucketRerouter> storyBucket;
extern const AssetOf<BookSelectionLoader> storyLoader;

/// The cover of the story that was tapped on the shelf. StoryTime shows it while the pages load.
PictureRef& storyCover();

}  // namespace Tandrel::StoryTimeZone
