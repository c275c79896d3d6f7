#include "engine/ui/Layout.h"

#include "engine/core/App.h"
#include "engine/drawing/View.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Engine {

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

static std::vector<SceneObject*> InLine(const SceneObject& parent) {
  std::vector<SceneObject*> line;
  for (const auto& child : parent.children()) {
    if (isLaidOut(*child) && !RectOf(*child).pinned) line.push_back(child.get());
  }
  return line;
}

static Rect Padded(const SceneObject& object) {
  const Vec2 padding = RectOf(object).padding;
  return {object.bounds.min + padding, object.bounds.max - padding};
}

std::vector<Stack::Part> Stack::Parts(float width) const {
  std::vector<Part> parts;
  for (SceneObject* child : InLine(object())) parts.push_back({child, Engine::Measure(*child, width)});
  if (!_isRow || width <= 0) return parts;
  float left = width - LengthOf(parts);
  std::vector<Part*> growing;
  for (Part& part : parts) {
    if (!RectOf(*part.object).grows) continue;
    left += part.size.x;
    growing.push_back(&part);
  }
  for (Part* part : growing) {  // words break where the others leave no more room
    part->size = Engine::Measure(*part->object, std::max(1.f, left / growing.size()));
  }
  return parts;
}

float Stack::LengthOf(const std::vector<Part>& parts) const {
  float length = parts.empty() ? 0 : -gap;
  for (Part part : parts) length += gap + Along(part.size);
  return length;
}

Vec2 Stack::Measure(float width) const {
  const Vec2 padding = rect().padding * 2;
  const std::vector<Part> parts = Parts(std::max(0.f, width - padding.x));
  Vec2 size;
  Along(size) = LengthOf(parts);
  for (Part part : parts) Across(size) = std::max(Across(size), Across(part.size));
  return size + padding;
}

static float StartOf(Align align, float room) {
  return align == Align::Centre ? room / 2 : align == Align::End ? room : 0;
}

bool Stack::Arrange() {
  const Rect inside = Padded(object());
  Vec2 room = inside.Size();
  std::vector<Part> parts = Parts(room.x);
  const float left = Along(room) - LengthOf(parts);
  const auto growing = std::ranges::count_if(parts, [](Part part) { return RectOf(*part.object).grows; });
  float along = growing ? 0 : StartOf(spread, left);
  for (auto& [child, size] : parts) {
    if (RectOf(*child).grows) Along(size) += left / growing;
    if (align == Align::Fill) Across(size) = Across(room);
    Vec2 start;
    Along(start) = along;
    Across(start) = StartOf(align, Across(room) - Across(size));
    const Vec2 corner = {inside.min.x + start.x, inside.max.y - start.y - size.y};
    Place(*child, Rect{corner, corner + size}.Moved(RectOf(*child).anchoredPosition));
    along += gap + Along(size);
  }
  return true;
}

Grid::Grid(int columns) : Grid(columns, Theme::gap) {}

static Vec2 CountOf(size_t cells, int columns) {
  return {float(columns), float(std::max(1, (int(cells) + columns - 1) / columns))};
}

Vec2 Grid::Measure(float width) const {
  const Vec2 padding = rect().padding * 2;
  const std::vector<SceneObject*> cells = InLine(object());
  const float room = (width - padding.x - gap * (columns - 1)) / columns;
  Vec2 cell;
  for (const SceneObject* child : cells) {
    const Vec2 wanted = Engine::Measure(*child, std::max(0.f, room));
    cell = {std::max(cell.x, wanted.x), std::max(cell.y, wanted.y)};
  }
  const Vec2 count = CountOf(cells.size(), columns);
  return cell * count + (count - Vec2{1, 1}) * gap + padding;
}

bool Grid::Arrange() {
  const std::vector<SceneObject*> cells = InLine(object());
  const Rect inside = Padded(object());
  const Vec2 count = CountOf(cells.size(), columns);
  const Vec2 step = (inside.Size() + Vec2{gap, gap}) * Vec2{1 / count.x, 1 / count.y};
  for (size_t i = 0; i < cells.size(); ++i) {
    const Vec2 corner{inside.min.x + step.x * (i % columns), inside.max.y - step.y * (i / columns)};
    const Rect cell{{corner.x, corner.y - step.y + gap}, {corner.x + step.x - gap, corner.y}};
    Place(*cells[i], cell.Moved(RectOf(*cells[i]).anchoredPosition));
  }
  return true;
}

namespace {

struct LayoutState {
  std::vector<Ref<Canvas>> canvases;
  uint32_t version = 0;
  View seen;
};

}  // namespace

Canvas::Canvas(Layer layer, int order) {
  object().BecomeCanvas();
  RunState<LayoutState>().canvases.push_back(this);
  Attach<SortingGroup>(layer, order);
}

Screen::Screen() {
  View::onResized() += {this, &Screen::KeepClear};
  KeepClear();
}

void Screen::KeepClear() {
  const View view = View::Current();
  const Vec2 low = view.safeArea.min, high = view.pixels - view.safeArea.max;
  const Vec2 covered{std::max(low.x, high.x), std::max(low.y, high.y)};
  rect().padding = covered * (100 / (view.pixelsPerUnit() * view.zoom)) + Vec2{Theme::margin, Theme::margin};
}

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
  const Rect inside = Padded(object);
  for (const auto& child : object.children()) {
    const RectTransform& held = RectOf(*child);
    if (!isLaidOut(*child) || (isArranged && !held.pinned)) continue;
    Pin(*child, held.anchorMin == held.anchorMax ? inside : object.bounds);
  }
}

void LayOutCanvases() {
  Label::LayOutChanged();
  auto& [canvases, version, seen] = RunState<LayoutState>();
  const View view = View::Current();
  const uint32_t now = App::Current().layoutVersion;
  const bool isSettled = version == now && seen.pixels == view.pixels;
  if (isSettled && seen == view) return;
  seen = view;
  std::erase_if(canvases, [](const Ref<Canvas>& canvas) { return !canvas; });
  for (const Ref<Canvas>& canvas : canvases) {
    SceneObject& object = canvas->object();
    const Ref<SceneObject> above = object.parent();
    if (!object.activeInHierarchy() || (above && above->isOnCanvas())) continue;
    object.localScale(.01f * view.zoom);
    if (isSettled) {
      object.PlaceByLayout(view.centre);
    } else {
      Place(object, Rect::Around(view.centre, view.size() / view.zoom * 100));
    }
  }
  version = App::Current().layoutVersion;
}

std::array<Vec3, 4> WorldCorners(const SceneObject& object) {
  const auto& [min, max] = object.bounds;
  const Matrix& toWorld = object.ToWorld();
  return {toWorld * Vec3(min), toWorld * Vec3(min.x, max.y), toWorld * Vec3(max),
          toWorld * Vec3(max.x, min.y)};
}

bool ContainsScreenPoint(const SceneObject& object, Vec2 screen) {
  return object.bounds.Contains(object.FromWorld(View::Current().ToWorld(screen)).xy());
}

}  // namespace Engine
