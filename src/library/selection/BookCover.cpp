#include "library/selection/BookCover.h"

#include <numeric>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel::Library {

constexpr Color cloths[] = {0x2FA3AE_rgb, 0xE09A26_rgb, 0x6A5BB5_rgb, 0xE2674A_rgb,
                            0x4FA25A_rgb, 0x4A86D0_rgb, 0xD8608F_rgb, 0x8A9B3A_rgb};

BookCover::BookCover(float height) : _height(height) {
  rect().size = {height * .8f, height};
  At(Centre, {0, -height * .02f})
      .Size(height * .74f, height * .94f)
      .Add<Panel>(Surface{
          .radius = 12, .shadow = Theme::shadow, .shadowBlur = height * .07f, .shadowDrop = height * .04f});
  _cloth = Fill().Add<Image>("book-cloth", 0, 0xFFF3DC_rgb);
  _gilding = Fill().Add<Image>("book-gilding", 0, (0xD9B98A_rgb).Alpha(.55f));
}

void BookCover::Show(const std::string& key, const Books::Title& title) {
  _cloth->color = cloths[std::accumulate(key.begin(), key.end(), size_t()) % std::size(cloths)];
  _gilding->color = white;
  if (_front) _front->Destroy();
  _front = At(Centre, {_height * .04f, 0}).Size(_height * .575f, _height * .86f).Add("Front");

  const bool isLarge = _height > 400;
  const float side = _height * .537f;
  const auto view = _front->At(Centre, {0, isLarge ? -34.f : -4.f}).Size(side, isLarge ? side : side * 1.22f);
  const auto picture = view.Add<Mask>(side / 12)->Fill().Add<Image>();
  picture->covers = true;
  picture->picture(title.coverImage ? title.coverImage : FindPicture("open-book"));
  if (!isLarge) return;
  const TextStyle large{.size = 62, .bold = true, .color = white, .lineHeight = 1, .leastSize = 30};
  _front->At(Top, {0, -22}).Size(side - 20, 104).Add<Label>(title.text, large);
  _front->At(Bottom, {0, 14})
      .Size(side - 90, 40)
      .Add<Label>(title.byLine, TextStyle{.size = 30, .color = Theme::linen, .leastSize = 14});
}

void BookCover::AddRibbon() {
  At(Top, {_height * .2f, _height * .05f}).Add<Image>("read-mark", _height * .4f);
}

}  // namespace Tandrel::Library
