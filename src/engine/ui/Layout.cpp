#include "engine/ui/Layout.h"

#include "engine/core/App.h"
#include "engine/drawing/View.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"

namespace Engine {

Stack::Stack(bool isRow, float gap) : gap(gap), _isRow(isRow) {}
Row::Row() : Stack(true, Theme::gap) {}
Column::Column() : Stack(false, Theme::gap) {}

Row::Row(const Surface& surface) : Row() {
  Attach<Panel>(surface);
  rect().padding = surface.padding;
}

Column::Column(const Surface& surface) : Column() {
  Attach<Panel>(surface);
  rect().padding = surface.padding;
}

static const RectTransform& RectOf(const SceneObject& object) { return object.rect(); }

static bool isLaidOut(const SceneObject& object) { return object.activeSelf() && !object.isDestroyed(); }

std::vector<SceneObject*> Stack::Line() const {
  std::vector<SceneObject*> line;
  for (const auto& child : object().children()) {
    if (isLaidOut(*child) && !RectOf(*child).pinned) line.push_back(child.get());
  }
  return line;
}

Vec2 Stack::Measure(float width) const {
  const Vec2 padding = rect().padding;
  const float room = std::max(0.f, width - 2 * padding.x);
  Vec2 size;
  int count = 0;
  for (const SceneObject* child : Line()) {
    const Vec2 wanted = Engine::Measure(*child, room);
    const float space = count++ ? gap : 0;
    size = _isRow ? Vec2{size.x + space + wanted.x, std::max(size.y, wanted.y)}
                  : Vec2{std::max(size.x, wanted.x), size.y + space + wanted.y};
  }
  return size + padding * 2;
}

bool Stack::Arrange() {
  const std::vector<SceneObject*> line = Line();
  const Rect& bounds = object().bounds;
  const Vec2 padding = rect().padding;
  const Rect inside{bounds.min + padding, bounds.max - padding};
  const float across = _isRow ? inside.Height() : inside.Width();
  float left = (_isRow ? inside.Width() : inside.Height()) - gap * (int(line.size()) - 1);
  int growing = 0;
  std::vector<Vec2> sizes;
  for (const SceneObject* child : line) {
    sizes.push_back(Engine::Measure(*child, inside.Width()));
    left -= _isRow ? sizes.back().x : sizes.back().y;
    growing += RectOf(*child).grows;
  }

  auto startOf = [](Align how, float room) {
    return how == Align::Centre ? room / 2 : how == Align::End ? room : 0;
  };
  float along = growing ? 0 : startOf(spread, left);
  for (size_t i = 0; i < line.size(); ++i) {
    Vec2 size = sizes[i];
    if (RectOf(*line[i]).grows) (_isRow ? size.x : size.y) += left / growing;
    if (align == Align::Fill) (_isRow ? size.y : size.x) = across;
    const float aside = startOf(align, across - (_isRow ? size.y : size.x));
    const Vec2 topLeft = _isRow ? Vec2{inside.min.x + along, inside.max.y - aside}
                                : Vec2{inside.min.x + aside, inside.max.y - along};
    const Rect slot{{topLeft.x, topLeft.y - size.y}, {topLeft.x + size.x, topLeft.y}};
    Place(*line[i], slot.Moved(RectOf(*line[i]).anchoredPosition));
    along += gap + (_isRow ? size.x : size.y);
  }
  return true;
}

Canvas::Canvas(Layer layer, int order) { Attach<SortingGroup>(layer, order); }

Screen::Screen() { rect().padding = {Theme::margin, Theme::margin}; }

Vec2 Measure(const SceneObject& object, float width) {
  const Vec2 size = RectOf(object).size;
  Vec2 wanted;
  if (size.x > 0) width = size.x;
  for (const auto& component : object.components()) {
    if (auto* visual = dynamic_cast<const Visual*>(component.get())) {
      const Vec2 asks = visual->Measure(width);
      wanted = {std::max(wanted.x, asks.x), std::max(wanted.y, asks.y)};
    }
  }
  return {size.x > 0 ? size.x : wanted.x, size.y > 0 ? size.y : wanted.y};
}

/// Holds an object by its anchors.
static void Pin(SceneObject& object, Rect parent) {
  const RectTransform& rect = RectOf(object);
  const Vec2 from = parent.At(rect.anchorMin), span = parent.At(rect.anchorMax) - from;
  Vec2 size = Measure(object, span.x > 0 ? span.x : parent.Width());
  if (span.x > 0) size.x = span.x + rect.size.x;
  if (span.y > 0) size.y = span.y + rect.size.y;
  const Vec2 corner = from + span * rect.pivot + rect.anchoredPosition - size * rect.pivot;
  Place(object, {corner, corner + size});
}

void Place(SceneObject& object, Rect area) {
  const RectTransform& rect = RectOf(object);
  const Vec2 pivot = area.At(rect.pivot);
  object.PlaceByLayout(pivot);
  object.bounds = area.Moved(-pivot);
  bool isArranged = false;
  for (const auto& component : object.components()) {
    if (auto* visual = dynamic_cast<Visual*>(component.get())) isArranged |= visual->Arrange();
  }
  const Rect inside{object.bounds.min + rect.padding, object.bounds.max - rect.padding};
  for (const auto& child : object.children()) {
    const RectTransform& held = RectOf(*child);
    if (!isLaidOut(*child) || (isArranged && !held.pinned)) continue;
    Pin(*child, held.anchorMin == held.anchorMax ? inside : object.bounds);
  }
}

namespace {

struct LayoutState {
  uint32_t version = 0;
  Vec2 viewSize;
};

}  // namespace

void LayOutCanvases() {
  Label::LayOutChanged();
  auto& [version, viewSize] = RunState<LayoutState>();
  const Vec2 size = View::Current().size();
  const uint32_t now = App::Current().layoutVersion;
  if (version == now && viewSize == size) return;
  viewSize = size;
  for (const Ref<Canvas>& canvas : FindAll<Canvas>()) {
    if (!canvas->object().activeInHierarchy()) continue;
    canvas->object().localScale(.01f);
    Place(canvas->object(), Rect::Around({}, size * 100));
  }
  version = App::Current().layoutVersion;
}

}  // namespace Engine
