#include "minigames/search-shooters/aiming/TargetFace.h"

#include "engine/drawing/Sprite.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/ui/MinigameDelayedLumaglyphController.h"

namespace Tandrel::Aiming {

static constexpr int overPaint = 10;

float TargetFace::Show(const GameElementRef& element) {
  if (std::exchange(_element, element) == element) return _width;
  if (_shown) _shown->Destroy();
  _width = 0;
  if (!element) return _width;

  _shown = Add("Print");
  _shown->Attach<SortingGroup>(Layer::Field, overPaint);
  if (element->image) {
    ShowPicture();
  } else {
    ShowText();
  }
  return _width;
}

void TargetFace::DarkenSilentLetters() {
  if (!_text) return;
  for (LumaglyphGPC& element : _text->gpcs()) {
    if (element.gpc.phoneme == PhonemeKey::NONE) element.grapheme.color(Theme::ink);
  }
}

void TargetFace::ShowPicture() {
  const auto picture = _shown->Add<Sprite>(_element->image, _room.y);
  picture->color = _element->imageColor;
  picture->edge = .04f;
  _width = std::min(picture->size().x, _room.x);
  _shown->localScale(_width / picture->size().x);
}

void TargetFace::ShowText() {
  const bool isLetter = _element->letterKey != LetterKey::NONE;
  const TextStyle style{.size = isLetter ? 160.f : 104.f, .bold = true, .color = Theme::ink, .spacing = .05f};
  const auto text = _text = _shown->Add<Lumaglyph>(_element->gPCText, style);
  if (isLetter) {
    text->modifier = LumaglyphModifiers::lettersOnly;
    text->object().localPosition({0, .08f});
  } else {
    text->Attach<MinigameDelayedLumaglyphController>();
    text->object().localPosition({0, -.2f});
  }
  const float width = text->SizeOf(_element->gPCText.text()).x;
  _width = std::min(width, _room.x);
  if (width > _room.x) _shown->localScale(_room.x / width);
}

}  // namespace Tandrel::Aiming
