#include "library/presentation/Colouring.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Panel.h"

namespace Tandrel::Library {

constexpr Vec2 size{13.8f, 5.5f};
constexpr size_t strokeCount = 4;

Colouring::Colouring() {
  object().bounds = Rect::Around({}, size);
  Attach<Mask>(.3f);
  constexpr Vec3 raised{0, .8f};  // crops the sky, as the action is low in the picture
  const auto pencil = At(raised).Add("Pencil");
  pencil->Attach<GreyscaleGroup>()->amount = 1;
  _pencil = pencil->Add<Sprite>(PictureRef(), 8.65f);
  _pencil->color.a = .45f;
  _paint = At(raised).Add<Sprite>(PictureRef(), 8.65f);
  _paint->order = 2;
  _paint->staysInCutouts = true;
}

void Colouring::Show(const PictureRef& picture, float share) {
  const size_t wanted = std::min(strokeCount, size_t(std::lround(share * strokeCount)));
  const size_t kept = picture == _paint->picture() ? std::min(wanted, _strokes.size()) : 0;
  for (; _strokes.size() > kept; _strokes.pop_back()) _strokes.back()->object().Destroy();
  _pencil->picture(picture);
  _paint->picture(picture);
  while (_strokes.size() < wanted) AddStroke();
}

void Colouring::AddStroke() {
  const float width = size.x / strokeCount, x = -size.x / 2 + width * (float(_strokes.size()) + .28f);
  const auto pen = _strokes.emplace_back(At({x, 0}).Add<Cutout>("pen-strokes", 6.3f));
  pen->order = 1;
  pen->size({width * (_strokes.size() < strokeCount ? 1.75f : 2.2f), 6.3f});
  pen->Animate({.seconds = .4f,
                .ease = EaseType::EaseOutCubic,
                .step =
                    [=](float share) {
                      pen->object().localScale({1, share, 1});
                      pen->object().localPosition({x, (1 - share) * 2.8f});
                    },
                .isPrompt = true,
                .onCutOff =
                    [=] {
                      pen->object().localScale(1);
                      pen->object().localPosition({x, 0});
                    }});
}

}  // namespace Tandrel::Library
