#include "minigame/models/words/MinigameElementBuilder.h"

#include <algorithm>

#include "minigame/models/words/GameElementAssetLoader.h"

namespace Tandrel {

namespace {

using Token = std::shared_ptr<BuilderToken>;

/// Allows three passes through the words, but at most 300 tries, so that a service that is down is noticed
/// soon.
int MostFailuresInARow(const BuilderToken& token) { return std::min(3 * token.targetCount(), 300); }

Task<std::optional<Target>> TryBuildTargetAsync(MinigameElementBuilder builder, Token token,
                                                const GameWord* word) {
  const BuilderToken::Settings& settings = token->settings();

  Target target{MakeGameElement({.gPCText = word->pronunciation})};
  target.target->SetGameWordData(*word);
  if (!co_await GameElementAssetLoader::FetchMediaAsync(target.target, word, settings.searchParameter,
                                                        builder.gameWordType)) {
    co_return std::nullopt;
  }
  if (builder.onCreate) builder.onCreate();

  while (settings.decoyPopulator && int(target.decoys.size()) < builder.decoyPerRound) {
    const GameWord* decoyWord = token->TryPullRandomDecoy();
    if (!decoyWord) co_return std::nullopt;
    const auto soundsAlike = [&](const GameElementRef& other) {
      return other->SoundsLike({.gPCText = decoyWord->pronunciation});
    };
    if (std::ranges::any_of(target.decoys, soundsAlike)) continue;
    const GameElementRef decoy = co_await settings.decoyPopulator->TryBuildDecoyAsync(*decoyWord);
    if (!decoy) continue;
    target.decoys.push_back(decoy);
    if (builder.onCreate) builder.onCreate();
  }
  co_return target;
}

bool Holds(const RoundElements& round, const GPCText& word) {
  return std::ranges::any_of(round.targets,
                             [&](const Target& held) { return held.target->SoundsLike({.gPCText = word}); });
}

Task<RoundElements> BuildRoundElementsAsync(MinigameElementBuilder builder, Token token, bool isRandom) {
  token->RoundReset();
  RoundElements round;
  for (int failures = 0; int(round.targets.size()) < builder.targetPerRound;) {
    const GameWord* word = isRandom ? token->TryPullRandomTarget() : token->TryPullFrontTarget();
    // A new pass over the words may begin within a round, and bring a word that the round has already.
    if (word && isRandom && failures < token->targetCount() && Holds(round, word->pronunciation))
      word = nullptr;
    std::optional<Target> target;
    if (word) target = co_await TryBuildTargetAsync(builder, token, word);
    if (target) {
      round.targets.push_back(*target);
      failures = 0;
    } else if (++failures >= MostFailuresInARow(*token)) {
      throw InvalidOperationError("No word has the picture, recording and decoys that the game needs");
    }
  }
  co_return round;
}

}  // namespace

Task<RoundElements> MinigameElementBuilder::BuildRandomRoundElementsAsync(Token token) const {
  return BuildRoundElementsAsync(*this, std::move(token), true);
}

Task<RoundElements> MinigameElementBuilder::BuildLinearRoundElementsAsync(Token token) const {
  return BuildRoundElementsAsync(*this, std::move(token), false);
}

}  // namespace Tandrel
