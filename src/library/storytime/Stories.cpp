#include "library/storytime/Stories.h"

#include "engine/core/App.h"

namespace Tandrel::StoryTimeZone {

const AssetOf<StringVariable> storySelection("Story selection");
const AssetOf<IntVariable> storyParagraph("Story paragraph",
                                          [](IntVariable& index) { index.initialValue = -1; });

const AssetOf<BoolVariable> isStoryOver("Is Story Over");

/// Where stories come from: the content's folder "stories", unless the settings name a bucket.
static const AssetOf<BucketWithJsonKey> productionBucket("Story bucket", [](BucketWithJsonKey& bucket) {
  Books::SetUp(bucket, "story-bucket", "stories");
});

const AssetOf<BucketRerouter> storyBucket("Story buckets", [](BucketRerouter& buckets) {
  buckets.productionSigner = productionBucket;
});

const AssetOf<BookSelectionLoader> storyLoader("Story loader", [](BookSelectionLoader& loader) {
  loader.bucketRerouter = storyBucket;
  loader.bookSelection = storySelection;
});

PictureRef& storyCover() {
  struct Cover {
    PictureRef picture;
  };
  return RunState<Cover>().picture;
}

}  // namespace Tandrel::StoryTimeZone
