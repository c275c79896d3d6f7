#pragma once

#include "engine/core/Component.h"
#include "foundation/ILoadable.h"
#include "foundation/collections/CollectionAsset.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

using LoadableSet = RuntimeSet<Ref<ILoadable>>;

/// Loads what a scene needs before it can go on, one loadable after another, and reports the progress.
class LoadingOperator : public Component {
 public:
  std::vector<Ref<ILoadable>> loadables;
  Ref<LoadableSet> loadableSet;  ///< Further loadables, which LoaderPopulators add as the scene starts.
  bool clearLoadablesOnFinish = false;  ///< Empties `loadableSet` before `onFinished`.
  BoolReference shouldLoadOnStart;
  /// After a failure, the rest is still loaded and `onFinished` is still raised.
  bool goesOnAfterFailure = false;

  Event<> onStarted;
  /// From 0 to 1, for the whole run or for a loadable that reports its own progress.
  Event<float> onProgress;
  Event<std::string> onDescriptionUpdate;
  Event<> onFinished;
  /// Ends the run in place of `onFinished`, unless `goesOnAfterFailure` is set.
  Event<std::string> onFailedWithMessage;

  int loadablesCount() const { return int(All().size()); }
  /// The task never fails: errors go to `onFailedWithMessage`.
  Task<> LoadLoadablesAsync() { return Load(this); }
  void LoadLoadables() { LoadLoadablesAsync(); }

 private:
  void OnFirstFrame() override {
    if (shouldLoadOnStart) LoadLoadables();
  }
  std::vector<Ref<ILoadable>> All() const;
  static Task<> Load(Ref<LoadingOperator> self);
};

/// The number of loadables in a set, as a variable.
class LoadablesCount : public IntCustomVariable {
 public:
  Ref<LoadableSet> loadables;

  int GetValue() override { return int(loadables->items.size()); }
};

}  // namespace Zelmor
