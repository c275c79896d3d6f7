#include "minigame/models/MinigameOpinions.h"

#include <algorithm>
#include <array>

#include "progress/MinigameVariables.h"

namespace Tandrel {

void MinigameFeedback::OnEnableModule() {
  Listen(MinigameVariables::feedbackIndex->onValueChanged,
         [this](int index) { onFeedbackSet(index, currentFeedback()); });
}

int MinigameFeedback::feedbackIndex() const { return MinigameVariables::feedbackIndex->value(); }

void MinigameFeedback::feedbackIndex(int value) {
  MinigameVariables::feedbackIndex->value(std::clamp<int>(value, TooEasy, TooHard));
}

std::string MinigameFeedback::currentFeedback() const {
  return std::array{"Too easy", "About right", "Too hard"}.at(feedbackIndex());
}

int MinigameRating::ratingIndex() const {
  return MinigameVariables::isPositiveReview->value() ? Like : Dislike;
}

void MinigameRating::ratingIndex(int value) {
  MinigameVariables::hasReviewed->value(true);
  MinigameVariables::isPositiveReview->value(value >= Like);
}

}  // namespace Tandrel
