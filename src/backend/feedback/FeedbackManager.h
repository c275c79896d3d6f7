#pragma once

#include "backend/feedback/FeedbackSender.h"
#include "engine/core/Component.h"

namespace Tandrel::Feedback {

/// Runs a `FeedbackSender` for a screen, and turns its result into events.
class FeedbackManager : public Component {
 public:
  Ref<FeedbackSender> feedbackSender;
  /// Each send raises start, then finish, then either success or fail.
  Event<> onFeedbackSendingStart, onFeedbackSendingFinish, onFeedbackSendingSuccess, onFeedbackSendingFail;

  void Send() { StartRoutine(SendAndTell()); }

 private:
  Routine SendAndTell() {
    onFeedbackSendingStart();
    const Task<bool> isDelivered = feedbackSender->Send();
    while (!isDelivered.isDone()) co_await NextFrame();
    onFeedbackSendingFinish();
    if (isDelivered.Result()) {
      onFeedbackSendingSuccess();
    } else {
      onFeedbackSendingFail();
    }
  }
};

}  // namespace Tandrel::Feedback
