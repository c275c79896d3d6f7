#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

/// How hard the learner found the game.
class MinigameFeedback : public MinigameModule {
 public:
  enum { TooEasy, AboutRight, TooHard };

  /// Raised with the index and name of every answer, also when it is the same as before.
  Event<int, std::string> onFeedbackSet;

  int feedbackIndex() const;
  /// An index beyond the answers is the nearest of them.
  void feedbackIndex(int value);
  std::string currentFeedback() const;

 private:
  void OnEnableModule() override;
};

/// Whether the learner liked the game.
class MinigameRating : public MinigameModule {
 public:
  enum { Dislike, Like };

  int ratingIndex() const;
  /// An index beyond the answers is the nearest of them.
  void ratingIndex(int value);
  std::string currentRating() const { return ratingIndex() == Like ? "Like" : "Dislike"; }
};

}  // namespace Tandrel
