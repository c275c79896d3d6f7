#include "app-frame/forms/Form.h"

#include "engine/drawing/Units.h"
#include "engine/drawing/View.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {

Form::Form(const std::string& title) : Column(Theme::card) {
  align = Align::Fill;
  const Vec2 padding = Theme::card.padding, bar = {24, 0};
  rect().size.x = 780;
  rect().padding = bar + Vec2{0, padding.y};
  _view = Grow().Add<ScrollView>();
  _view->content->rect().padding = {padding.x - bar.x, 0};
  _title = Add<Label>("", Theme::title);
  Title(title);
  _error = Add<Label>("", Theme::fault);
  _error->SetActive(false);
}

SceneObject& Form::Inside() { return _view ? _view->content->object() : object(); }

Vec2 Form::Measure(float width) const {
  const Vec2 wanted = Column::Measure(width);
  const View view = View::Current();
  const float screen = view.size().y / view.zoom * canvasUnitsPerFieldUnit;
  return {wanted.x, std::min(wanted.y, screen - 2 * Theme::margin)};
}

void Form::Title(const std::string& text) {
  _title->text(text);
  _title->SetActive(!text.empty());
}

void Form::Error(const std::string& text) {
  _error->text(text);
  _error->SetActive(!text.empty());
}

void Form::OnFirstFrame() {
  Ref<TextField> before;
  for (const Ref<Component>& part : _view->content->GetAllBelow<Component>()) {
    const Ref<TextField> field = As<TextField>(part);
    if (!field && (!As<Button>(part) || As<Toggle>(part))) continue;
    if (before && !before->next) before->next = part;
    before = field;
  }
}

}  // namespace Tandrel
