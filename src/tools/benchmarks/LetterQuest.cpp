#include <benchmark/benchmark.h>

#include "engine/core/Time.h"
#include "minigames/runners-builders/letterquest/LetterQuestGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::LetterQuest {

namespace {

/// The frames of one minute at the hardest level, in which the frog hops on from one right letter to the
/// next.
void QuestFrame(benchmark::State& state) {
  App app;
  const Ref<Minigame> game = OpenGame(app, "LetterQuest");
  const Ref<LetterQuestGameLogic> logic = game->GetBelow<LetterQuestGameLogic>();
  game->GetBelow<MinigameComplexity>()->index(MinigameComplexity::Crazy);
  logic->SetupGame();
  LetterQuestPlayer& frog = *logic->data.player;
  const auto play = [&] {
    if (Time::frame() % 30 == 0 && frog.isGrounded() && logic->rightLetter()) {
      const Vec2 letter = logic->rightLetter()->GetPosition().xy();
      frog.AimAt(letter);
      frog.Move(letter);
      frog.StartJump(std::max(letter.y - frog.middle().y, 1.f) / 8);
    }
    app.Frame();
  };
  for (int64_t left = (state.range(0) - 1) * 60 * 60; left > 0; --left) play();
  for (auto _ : state) play();
  state.counters["sectors"] = logic->sectorIndex();
}
BENCHMARK(QuestFrame)->Name("game/LetterQuest")->ArgName("minute")->Arg(1)->Arg(10)->Iterations(60 * 60);

}  // namespace

}  // namespace Tandrel::LetterQuest
