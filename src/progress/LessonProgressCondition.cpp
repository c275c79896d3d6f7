#include "progress/LessonProgressCondition.h"

#include "progress/SessionData.h"

namespace Tandrel::ShipDashboard {

bool LessonProgressCondition::GetValue() {
  const auto& session = lessonSessionData->session;
  return session && !session->isStartingPlayer() &&
         session->lastCompletedLessonActivity >= LessonStamp{level, lesson, 0};
}

}  // namespace Tandrel::ShipDashboard
