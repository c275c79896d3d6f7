#include "engine/drawing/Sprite.h"

#include "engine/test/TestApp.h"

namespace Engine {

class SpriteTest : public TestApp {};

TEST_F(SpriteTest, KeptEndsKeepTheirShapeWhileTheMiddleStretches) {
  const Ref<Sprite> card = Play([](Scene&) {})->Add<Sprite>("card-back");
  const Vec2 own = card->size();
  const struct {
    Vec2 keptEnds, stretch, corner;
    size_t pieces;
  } cases[] = {{{}, {3, 1}, {3, 1}, 1},
               {{.25f, 0}, {6, 2}, {.5f, 2}, 3},
               {{.25f, 0}, {.8f, 1}, {.25f, 1}, 3},
               {{.25f, 0}, {.25f, 1}, {.125f, 1}, 2},  // too narrow for both ends, which are squeezed
               {{.25f, .1f}, {2, 5}, {.5f, .2f}, 9}};
  for (const auto& [keptEnds, stretch, corner, count] : cases) {
    card->keptEnds = keptEnds;
    card->size(own * stretch);
    const std::vector<Sprite::Piece> pieces = card->Pieces();
    ASSERT_EQ(pieces.size(), count);
    EXPECT_LT(Length(pieces.front().area.Size() - own * corner), 1e-4);
    EXPECT_LT(Length(pieces.back().area.Size() - own * corner), 1e-4);
    EXPECT_EQ(pieces.front().area.Joined(pieces.back().area), card->object().bounds);
    EXPECT_EQ(pieces.back().source.max, card->picture()->source().max);
  }
}

}  // namespace Engine
