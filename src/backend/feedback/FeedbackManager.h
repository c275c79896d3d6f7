#pragma once

#include "backend/feedback/FeedbackSender.h"
#include "engine/core/Component.h"

namespace Tandrel::Feedback {

/// Runs a sender for a screen.
class FeedbackManager : public Component {
 public:
  Ref<FeedbackSender> feedbackSender;
  /// Every start has its finish, and after that a success or a failure.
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
