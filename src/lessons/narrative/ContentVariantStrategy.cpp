#include "lessons/narrative/ContentVariantStrategy.h"

#include "app-frame/selection/SemirandomSelector.h"
#include "lessons/narrative/NarrativeLessonStep.h"

namespace Tandrel::Lessons {

void ContentVariantStrategy::Play(NarrativeLessonStep& step) { step.CacheAndPlayAudio(step.line().audioKey); }
void ContentVariantStrategy::Next(NarrativeLessonStep& step) { step.FinishCurrentContent(); }
void ContentVariantStrategy::OnPlayFinish(NarrativeLessonStep& step) { step.ShowControlButtons(); }

namespace {

/// The story goes on by itself when the applause is over.
template <class Strategy>
class WithApplause : public Strategy {
  void OnPlayFinish(NarrativeLessonStep& step) override {
    if (step.hasNextLine()) return step.Applaud({&step, &NarrativeLessonStep::FinishCurrentContent});
    step.ShowControlButtons();
    step.Applaud();
  }
};

/// The line has an extra recording, which an optional button plays.
class OptionalContentVariantStrategy : public ContentVariantStrategy {
  void Optional(NarrativeLessonStep& step) override {
    step.CacheAndPlayAudio(_lastPlayedKey = step.line().variant->optionalAudioKey);
  }
  bool OffersOptional(const NarrativeLessonStep& step) const override {
    return _lastPlayedKey != step.line().variant->optionalAudioKey;
  }

  AssetKey _lastPlayedKey;
};

/// Each of the two buttons has its answer; after either, the story goes on.
class ChoiceContentVariantStrategy : public ContentVariantStrategy {
  void Next(NarrativeLessonStep& step) override {
    if (!OffersOptional(step)) return step.FinishCurrentContent();
    step.CacheAndPlayAudio(_lastPlayedKey = step.line().variant->choice1AudioKey);
  }
  void Optional(NarrativeLessonStep& step) override {
    step.CacheAndPlayAudio(_lastPlayedKey = step.line().variant->choice2AudioKey);
  }
  bool OffersOptional(const NarrativeLessonStep& step) const override {
    const Narrative::Variant& choices = *step.line().variant;
    return _lastPlayedKey != choices.choice1AudioKey && _lastPlayedKey != choices.choice2AudioKey;
  }

  AssetKey _lastPlayedKey;
};

const AssetOf<HistoryQueueSelectionBuilder> notTheLatest("Lines of stories",
                                                         [](auto& rule) { rule.usedQueueSize = 2; });

/// One of several recordings; the device remembers for each set which were heard last.
class RandomSetContentVariantStrategy : public ContentVariantStrategy {
  void Play(NarrativeLessonStep& step) override {
    const AssetKey& set = step.line().audioKey;
    const std::vector<AssetKey> assets = step.line().GetAssetKeys();
    const SemirandomSelector selector{notTheLatest, AssetOf<PreferencesStorage>(set.ToString())};
    step.CacheAndPlayAudio(assets.empty() ? set : selector.SelectItem(assets));
  }
};

}  // namespace

NarrativeStrategyProvider::NarrativeStrategyProvider() {
  using enum Narrative::Variant::Type;
  _strategies[Applause] = std::make_unique<WithApplause<ContentVariantStrategy>>();
  _strategies[Optional] = std::make_unique<OptionalContentVariantStrategy>();
  _strategies[Choice] = std::make_unique<ChoiceContentVariantStrategy>();
  _strategies[RandomSet] = std::make_unique<RandomSetContentVariantStrategy>();
  _strategies[RandomSetWithApplause] = std::make_unique<WithApplause<RandomSetContentVariantStrategy>>();
}

ContentVariantStrategy& NarrativeStrategyProvider::GetCurrentStrategy(const Narrative::Content* content) {
  const auto found =
      content && content->variant ? _strategies.find(content->variant->type) : _strategies.end();
  return found == _strategies.end() ? _defaultStrategy : *found->second;
}

}  // namespace Tandrel::Lessons
