#include "minigame/framework/affirmations/AffirmationAudioSet.h"

#include "app-frame/audio/SemirandomAudioSelector.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/data/Text.h"

namespace Tandrel {

namespace {

const AssetOf<HistoryQueueSelectionBuilder> notTheLatest("Affirmation choice",
                                                         [](auto& rule) { rule.usedQueueSize = 1; });

const AssetOf<SemirandomAudioSelector> neverTwiceRunning("Affirmation lines", [](auto& selector) {
  selector.semirandomSelector = {notTheLatest, AssetOf<RuntimeCacheStorage>("Latest affirmations")};
});

/// A voice that says a random one of the recordings "NAME.1", "NAME.2" and so on, but not the same twice
/// running. It looks them up when it speaks.
class NumberedLines : public VOXAudioEvent {
  void Play(const Ref<AudioSource>& audioSource) override {
    const auto next = [this] { return name() + "." + ToText(clips.size() + 1); };
    while (const auto clip = TryFindClip(Localize(next(), LocalizationType::NonLocalizedFallback)))
      clips.push_back(clip);
    audioSelector = neverTwiceRunning;
    VOXAudioEvent::Play(audioSource);
  }
};

}  // namespace

const AssetOf<AffirmationAudioSet> usualAffirmations("Usual affirmations", [](AffirmationAudioSet& set) {
  for (const AffirmationType type : EnumNames<AffirmationType>::All()) {
    set.lines[type] = MakeAsset<NumberedLines>("affirmations." + ToLower(ToText(type)));
  }
});

std::optional<Ref<VOXAudioEvent>> AffirmationAudioSet::TryGetValue(AffirmationType type) const {
  if (const auto found = lines.find(type); found != lines.end()) return found->second;
  return fallback ? fallback->TryGetValue(type) : std::nullopt;
}

void AffirmationAudioSetPlayer::OnEnableModule() {
  Listen(_affirmationSystem->onAffirmation, [this](AffirmationType type) {
    if (!affirmationAudioSet) return;
    if (const auto line = affirmationAudioSet->TryGetValue(type)) (*line)->Play(_source);
  });
}

}  // namespace Tandrel
