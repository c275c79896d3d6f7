#pragma once

#include "progress/PresentationType.h"

/// What the library's scenes share with each other, the learner's account and the developer tools.
namespace Tandrel::LibraryVariables {

/// The book's name in the bucket.
inline const AssetOf<StringVariable> bookSelection("Book Selection");
/// Where reading stands, and goes on; -1 on the title page and after the end.
inline const AssetOf<IntVariable> paragraphIndex("Book Paragraph", [](auto& it) { it.initialValue = -1; });
inline const AssetOf<PresentationTypeVariable> presentationType("Book Presentation");
/// The book's rating, from one star to five.
inline const AssetOf<IntVariable> feedbackIndex("Book Feedback");

/// The seconds that are left over from the current learner's last reading.
inline const AssetOf<FloatVariable> remainingReadingTime("Remaining Reading Time");
/// True from the opening of a book until the library is left.
inline const AssetOf<BoolVariable> isReadingRunning("Is Reading Running");
inline const AssetOf<BoolVariable> isOnCooldown("Is Library On Cooldown");
inline const AssetOf<BoolVariable> isFTUE("Is First Library Visit");
inline const AssetOf<BoolVariable> areThereAvailableBooks("Are There Available Books");

inline const AssetOf<BoolVariable> shouldOverrideBookSelection("Should Override Book Selection");
inline const AssetOf<BoolVariable> shouldOverrideProgressNumber("Should Override Progress Number");

/// What the reading scene tells the library beside it.
struct ReadingEvents : Asset {
  Event<> onBookStarted, onBookFinished, onBookClosed;
  Event<> onInterrupted;  ///< The app has been paused or lost the focus, and may be ended without notice.
};
inline const AssetOf<ReadingEvents> reading("Reading");

}  // namespace Tandrel::LibraryVariables
