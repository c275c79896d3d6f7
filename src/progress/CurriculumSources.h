#pragma once

#include "app-frame/scenes/GenericJSONTextAddressableAsset.h"
#include "foundation/web/GenericJSONRemoteAsset.h"
#include "literacy/curriculum/Curriculum.h"

namespace Tandrel {

/// Where the curriculum comes from that the `learnerCurriculum` names. It is loaded again when that changes.
class ICurriculumContentSource {
 public:
  virtual ~ICurriculumContentSource() = default;
  /// Nothing before it has loaded, or when that has failed.
  virtual const Curriculum* curriculum() const = 0;
};

/// Loads the curriculum from the app's content, at an address like "curriculum.core-2.en-GB".
class CurriculumContentByAddressSource : public GenericJSONTextAddressableAsset<Curriculum>,
                                         public ICurriculumContentSource {
 public:
  const Curriculum* curriculum() const override { return hasLoaded() ? &value() : nullptr; }

 private:
  std::string address() const override;
  Curriculum Read(const JSONNode& json) const override { return Curriculum(json); }
};

/// Downloads the curriculum from a bucket, as a file like "curriculum_core-2_en-GB.json".
class CurriculumContentRemoteAssetSource : public GenericJSONRemoteAsset<Curriculum>,
                                           public ICurriculumContentSource {
 public:
  const Curriculum* curriculum() const override { return hasLoaded() ? &value() : nullptr; }
  std::string description() const override { return "Loading curriculum content..."; }

 private:
  std::string fileName() const override;
  Curriculum Read(const JSONNode& json) const override { return Curriculum(json); }
};

/// The curriculum that lessons, ship, games and developer tools share.
class CurriculumContentSource : public Asset, public ILoadable {
 public:
  Ref<ICurriculumContentSource> source;  ///< The app's content, unless a bucket has the curriculum.

  CurriculumContentSource();

  /// Nothing before it has loaded, or when there is none, as for a learner whose curriculum only a later
  /// version of the app has.
  const Curriculum* curriculum() const { return source ? source->curriculum() : nullptr; }
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading curriculum content..."; }
};

inline const AssetOf<CurriculumContentSource> curriculumContent("Curriculum Source");

}  // namespace Tandrel
