#pragma once

#include <map>
#include <memory>

#include "literacy/curriculum/Narration.h"

namespace Tandrel::Lessons {

class NarrativeLessonStep;

/// What happens around one line of a story. By default the line is said, and the learner presses on.
class ContentVariantStrategy {
 public:
  virtual ~ContentVariantStrategy() = default;

  virtual void Play(NarrativeLessonStep& step);
  virtual void Next(NarrativeLessonStep& step);
  virtual void Optional(NarrativeLessonStep&) {}
  virtual void OnPlayFinish(NarrativeLessonStep& step);
  /// Whether the controls include the button for `Optional`.
  virtual bool OffersOptional(const NarrativeLessonStep&) const { return false; }
};

/// Has a strategy for each variant of a line.
class NarrativeStrategyProvider {
 public:
  NarrativeStrategyProvider();

  /// The strategy for the line's variant; the default one for a null line or a line without a variant.
  ContentVariantStrategy& GetCurrentStrategy(const Narrative::Content* content);

 private:
  ContentVariantStrategy _defaultStrategy;
  std::map<Narrative::Variant::Type, std::unique_ptr<ContentVariantStrategy>> _strategies;
};

}  // namespace Tandrel::Lessons
