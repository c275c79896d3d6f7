#include "minigames/runners-builders/letterquest/WordVine.h"

#include "engine/drawing/Line.h"
#include "engine/ui/Theme.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Gestures.h"
#include "literacy/lumaglyph/Lumaglyph.h"

namespace Tandrel::LetterQuest {

static constexpr Vec2 pageSize{176, 232};
static constexpr Surface emptyPage{
    .top = white.Alpha(.45f), .bottom = white.Alpha(.3f), .radius = 32, .border = white, .borderWidth = 5};
static constexpr Surface woodenPeg{.top = 0xF2BE78_rgb, .bottom = 0xC98A45_rgb, .radius = 8};

void WordVine::Prepare(int length) {
  constexpr float spacing = 196, roomBetweenButtons = 1160;
  if (_row) _row->Destroy();
  _pages.clear();
  if (length == 0) return;
  _row = At(Centre).Size(10, 10).Add("Row");
  _row->localScale(std::min(1.f, roomBetweenButtons / (spacing * length)));

  // The vine's ends rise out of the screen.
  const float half = spacing * length / 2 + 160;
  const auto heightAt = [=](float x) { return 90 * std::pow(std::abs(x) / half, 5.f) - 6; };
  std::vector<Vec2> points;
  for (float x = -half; x <= half; x += 20) points.push_back({x, heightAt(x)});
  _row->At(Centre).Add<Line>(11.f, points)->color = 0x2B7C66_rgb;
  for (int index = 0; index < length; ++index) {
    const float x = spacing * (index - (length - 1) / 2.f);
    const Spot spot = _row->At(Centre, {x, heightAt(x) - 8 - pageSize.y / 2}).Size(pageSize.x, pageSize.y);
    Panel& page = *_pages.emplace_back(spot.Add<Panel>(emptyPage));
    page.At(Top, {0, 28}).Size(20, 40).Add<Panel>(woodenPeg);
    Gestures::PopUp(page.object(), .4f);
  }
}

void WordVine::Show(int index, const GPC& piece) {
  constexpr float oneLine = 1000;  // a long piece shrinks to fit its page, and never wraps
  Panel& page = *ItemAt(_pages, index);
  page.surface = Theme::page;
  const Ref<Lumaglyph> letters =
      page.At(Centre, {0, -40}).Width(oneLine).Add<Lumaglyph>(GPCText(piece), 112.f);
  letters->phonemeContainerScaleFactor = .53f;
  letters->Refresh();
  letters->object().localScale(std::min(1.f, (pageSize.x - 24) / letters->Measure(oneLine).x));
  Gestures::PopUp(page.object(), .5f, .5f);
}

void WordVine::PointOut(int index) { Gestures::Swell(ItemAt(_pages, index)->object(), .45f, .12f); }

}  // namespace Tandrel::LetterQuest
