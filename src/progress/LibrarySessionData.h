#pragma once

#include "engine/core/Component.h"
#include "foundation/ILoadable.h"
#include "foundation/variables/GenericReference.h"
#include "progress/LibrarySession.h"

namespace TandrelBackend {

/// Holds the current learner's library progress for the whole run, and tells of each change.
class LibrarySessionData : public Asset {
 public:
  std::optional<LibraryProgress::Session> session;  ///< Nothing until it is loaded.
  Event<> onValueChange;
  Event<> onTakenOver;  ///< The session has been replaced by a later one from another device.

  /// The session; like every report, it fails with a NullReferenceError when there is none.
  LibraryProgress::Session& loadedSession();

  void ReportBookResult(const std::string& bookId, int feedbackIndex);
  /// Changes the rating of a book that has been finished.
  void ReportBookRating(const std::string& bookId, int feedbackIndex);
  void ReportBookOnHold(std::string bookId, PresentationType presentationType, int paragraphIndex);
  void ReportBookExpired();
};

/// Makes the session from the record of the learner who has just been chosen. When that record can't be read,
/// the load fails and leaves no session.
class LibrarySessionDataLoader : public Asset, public ILoadable {
 public:
  IntReference sessionVersion = 1;  ///< The version that a new session gets.

  Task<> LoadAsync() override;
  std::string description() const override { return "Loading " + name() + "..."; }
};

/// Tells when there is library progress to save: after each change of a session that is the current
/// learner's.
class LibrarySessionDataValueChangeListener : public Component {
 public:
  Event<> onValueChange;

 private:
  void OnEnabled() override;
};

/// Reports on the book that the library has open, unless somebody has overridden the library's choice.
class BookProgressReporter : public Asset {
 public:
  StringReference bookSelection;
  IntReference paragraphIndex, feedbackIndex;
  GenericReference<PresentationType> presentationType;
  BoolReference shouldOverrideSelection;

  void ReportBookResult();
  void ReportBookRating();
  void ReportBookOnHold();
  void ReportBookExpired();
};

inline const AssetOf<LibrarySessionData> librarySessionData("Library Session Data");
inline const AssetOf<LibrarySessionDataLoader> librarySessionDataLoader("Library Progress");

}  // namespace TandrelBackend
