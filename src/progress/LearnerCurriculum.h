#pragma once

#include "foundation/variables/GenericReference.h"

namespace TandrelBackend {

/// Names a curriculum by its track and version.
class ICurriculumIdentifier {
 public:
  virtual ~ICurriculumIdentifier() = default;
  virtual std::string track() const = 0;
  virtual int version() const = 0;

  std::string trackVersion() const;
  /// "core-2", or "2" without a track.
  std::string GetCurriculumIdentifier() const;
};

/// The curriculum that the current learner follows.
class LearnerCurriculum : public Asset, public ICurriculumIdentifier {
 public:
  std::string track() const override { return _track; }
  int version() const override { return _version; }
  /// The track becomes part of file names, so anything but letters, digits, "-", "_" and single dots fails
  /// with an InvalidDataError.
  void SetValues(std::string track, int version);

 private:
  std::string _track;
  int _version = 1;
};

/// The curriculum that new learners are given.
class CurriculumConfig : public Asset, public ICurriculumIdentifier {
 public:
  StringReference givenTrack;
  IntReference givenVersion = 1;

  std::string track() const override { return givenTrack; }
  int version() const override { return givenVersion; }
};

inline const AssetOf<LearnerCurriculum> learnerCurriculum("Learner Curriculum");
inline const AssetOf<CurriculumConfig> curriculumConfig("Curriculum Config");

}  // namespace TandrelBackend
