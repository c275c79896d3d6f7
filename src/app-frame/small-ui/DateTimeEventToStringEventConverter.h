#pragma once

#include "engine/core/Component.h"
#include "engine/data/DateTime.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Stands between a date input and a text.
class DateTimeEventToStringEventConverter : public Component {
 public:
  std::string dateTimeFormat = "d MMMM yyyy";
  Event<std::string> onDateTimeToStringTriggered;

  void TriggerDateTimeToString(const std::optional<DateTime>& dateTime) {
    if (dateTime) onDateTimeToStringTriggered(dateTime->ToText(dateTimeFormat));
  }
};

}  // namespace Tandrel
