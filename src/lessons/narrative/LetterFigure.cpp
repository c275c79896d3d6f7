#include "lessons/narrative/LetterFigure.h"

#include "app-frame/scenery/Moving.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/characters/SoundFriends.h"

namespace Tandrel::Lessons {

namespace {

constexpr float largestScale = .95f, overlap = 6, friendHeight = 200;
constexpr float topOfShortLetters = 760;

/// The colour of a sound's letters. It is never turquoise, which would be lost against the stage's sea.
Color ColorOf(PhonemeKey sound) {
  using enum PhonemeKey;
  enum { red, yellow, green, blue = 4, purple, pink };
  const std::pair<int, std::vector<PhonemeKey>> soundsByColor[] = {
      {red, {A1, A3, CR, V, Y, H}},
      {yellow, {S, A2, B, C, CH, D, E1, E2, L, N, O3, O6, Q, ST, X}},
      {green, {O4, T, TR, W, G}},
      {blue, {A4, DR, E3, F, I1, O2, O5, SH, TH, U1, U2, Z}},
      {purple, {K, M, O1, O7, SC, NG}}};
  for (const auto& [color, sounds] : soundsByColor) {
    if (Contains(sounds, sound)) return Theme::bright[color];
  }
  return Theme::bright[pink];
}

/// What the figure's outermost part covers of its drawing.
Rect OutlineOf(const Skeleton& figure) {
  const Skeleton::Part& rim = figure.parts.front();
  const Vec2 size = rim.picture->area.Size();
  return Rect{{}, size}.Moved(rim.place - size * rim.pivot);
}

}  // namespace

void LetterFigure::Show(const GPC& spelling) {
  if (_body) _body->Destroy();
  _talkers.clear();
  _grapheme = spelling.grapheme;
  _color = ColorOf(spelling.phoneme);
  _body = At(Centre).Size(2, 2).Add("Body");
  _line = _body->At(Centre).Size(2, 2).Add("Letters");

  float width = 0, bottom = 1e6f, top = 0;
  std::optional<Rect> lowest;
  for (const char letter : _grapheme) {
    const bool isLetter = letter >= 'a' && letter <= 'z';
    const Rect area = isLetter ? AddLetter(letter, width) : AddGap(width);
    if (isLetter && (!lowest || area.max.y < lowest->max.y - 30)) lowest = area;
    width = area.max.x - overlap;
    bottom = std::min(bottom, area.min.y);
    top = std::max(top, area.max.y);
  }
  if (!lowest) return;

  // The sound's character rides only on short letters: on a tall one it would look like the dot of an i, and
  // the e after a gap is silent.
  const bool rides = lowest->max.y < topOfShortLetters && _grapheme.find('-') == _grapheme.npos;
  const Vec2 room = rides ? Vec2{780, 470} : Vec2{560, 590};
  const float scale = std::min({largestScale, room.x / width, room.y / (top - bottom)});
  const Vec2 foot{width / 2 + (rides ? 0 : friendHeight / 2 / scale), bottom};
  _line->localScale(scale);
  _line->anchoredPosition(-foot * scale);
  _mouth = Vec2{width - foot.x, (top - bottom) * .6f} * scale;
  const Vec2 shoulder = (Vec2{lowest->Centre().x, lowest->max.y} - foot) * scale;
  Seat(spelling.phoneme, rides ? shoulder : Vec2{_mouth.x + friendHeight * .6f, 0});
  _body->Attach<Moving>(Moving::Way{.turn = 1.5f, .seconds = 1.3f});
  Rest();
}

Rect LetterFigure::AddLetter(char letter, float left) {
  static const std::string figures = "letter-";
  const SkeletonRef drawing = FindSkeleton(figures + letter);
  const Rect outline = OutlineOf(*drawing);
  const Vec2 shift{left - outline.min.x, 0};
  const auto figure = _line->At(Centre, drawing->size / 2 + shift).Add<SkeletonAnimation>(drawing->name);
  figure->object().Find("Parts/rim/body")->Attach<TintGroup>(Blend(_color, white, .08f));
  _talkers.push_back(figure);
  return outline.Moved(shift);
}

Rect LetterFigure::AddGap(float left) {
  const Rect area{{left + 24, 430}, {left + 214, 530}};
  _line->At(Centre, area.Centre())
      .Size(area.Width(), area.Height())
      .Add<Panel>(Surface{.top = _color, .bottom = _color, .radius = 50, .border = white, .borderWidth = 18});
  return area.Grown(34);
}

void LetterFigure::Seat(PhonemeKey sound, Vec2 place) {
  const LumaglyphCharacter character = soundFriends->Item(sound);
  if (!character.idlePose) return;
  const auto seat = _body->At(Centre, place).Size(2, 2).Add("Friend");
  const auto rider = seat->At(Centre, {0, friendHeight * .42f}).Add<Image>("", friendHeight);
  rider->picture(character.idlePose);
  rider->Attach<Moving>(Moving::Way{.move = {0, 4}, .turn = 5, .seconds = .9f});
}

void LetterFigure::Talk() {
  for (const auto& talker : _talkers) talker->SetAnimation("talk", true);
  for (const float delay : {0.f, .45f, .9f}) Print(delay);
  Animate({.seconds = .6f,
           .step =
               [this](float share) {
                 const float stretch = .07f * std::sin(share * 2 * pi) * (1 - share);
                 object().localScale({1 - stretch, 1 + stretch, 1});
               },
           .aspect = Aspect::Size});
}

void LetterFigure::Rest() {
  for (const auto& talker : _talkers) talker->SetAnimation("idle", true);
}

void LetterFigure::Hop() {
  if (!_body) return;
  const auto step = [body = _body](float share) {
    body->anchoredPosition({0, 60 * std::abs(std::sin(share * 3 * pi)) * (1 - share * .6f)});
  };
  Animate({.seconds = 1.3f, .step = step, .aspect = Aspect::Place});
}

void LetterFigure::Print(float delay) {
  const auto sound = At(Centre).Add<Label>(_grapheme, Theme::logo);
  sound->takesTouch = false;
  sound->color = _color.Alpha(0);
  const auto fly = [sound, from = _mouth](float share) {
    sound->object().anchoredPosition(from + Vec2{260 * share, 230 * share + 22 * std::sin(share * 9)});
    sound->object().localScale(.2f + .7f * share);
    sound->color.a = Clamp01(4 - 4 * share);
  };
  sound->Animate(
      {.seconds = 1.7f, .step = fly, .onComplete = [=] { sound->object().Destroy(); }, .delay = delay});
}

}  // namespace Tandrel::Lessons
