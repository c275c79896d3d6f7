#include "minigame/models/words/MinigameElementBuilder.h"

#include <algorithm>

#include "minigame/models/words/GameElementAssetLoader.h"

namespace Tandrel {

namespace {

using Token = std::shared_ptr<BuilderToken>;
using Draw = const GameWord* (BuilderToken::*)();

/// Three times through the words; but with thousands of them, a service that is down shows sooner.
int MostFailuresInARow(const BuilderToken& token) { return std::min(3 * token.targetCount(), 300); }

Task<std::optional<Target>> TryBuildTargetAsync(MinigameElementBuilder builder, Token token, Draw draw) {
  const GameWord* word = (*token.*draw)();
  if (!word) co_return std::nullopt;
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
    const GameElementRef decoy = co_await settings.decoyPopulator->TryBuildDecoyAsync(*decoyWord);
    if (!decoy) continue;
    target.decoys.push_back(decoy);
    if (builder.onCreate) builder.onCreate();
  }
  co_return target;
}

Task<RoundElements> BuildRoundElementsAsync(MinigameElementBuilder builder, Token token, Draw draw) {
  token->RoundReset();
  RoundElements round;
  for (int failures = 0; int(round.targets.size()) < builder.targetPerRound;) {
    if (const std::optional<Target> target = co_await TryBuildTargetAsync(builder, token, draw)) {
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
  return BuildRoundElementsAsync(*this, std::move(token), &BuilderToken::TryPullRandomTarget);
}

Task<RoundElements> MinigameElementBuilder::BuildLinearRoundElementsAsync(Token token) const {
  return BuildRoundElementsAsync(*this, std::move(token), &BuilderToken::TryPullFrontTarget);
}

}  // namespace Tandrel
