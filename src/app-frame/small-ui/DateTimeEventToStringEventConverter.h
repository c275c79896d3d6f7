#pragma once

#include "engine/core/Component.h"
#include "engine/data/DateTime.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Turns the date of a DateInput's event into text, for a label to show.
class DateTimeEventToStringEventConverter : public Component {
 public:
  std::string dateTimeFormat = "d MMMM yyyy";
  Event<std::string> onDateTimeToStringTriggered;

  void TriggerDateTimeToString(const std::optional<DateTime>& dateTime) {
    if (dateTime) onDateTimeToStringTriggered(dateTime->ToText(dateTimeFormat));
  }
};

}  // namespace Tandrel
