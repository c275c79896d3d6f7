#include "engine/ui/Dropdown.h"

#include "engine/core/Scene.h"
#include "engine/input/DoubleTap.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace Engine {

namespace {

/// The second of two quick taps would take an option of a list that has just opened, or press what lies
/// behind one that has just closed.
void HoldOffSecondTap(Scene& scene) {
  const auto canvas = scene.Add<Canvas>(Layer::Modal, INT32_MAX);
  canvas->Fill().Add<Panel>(Surface{});
  canvas->After(RealSeconds(longestDoubleTap), [canvas] { canvas->object().Destroy(); });
}

class OptionButton : public Button {
 public:
  OptionButton(const Dropdown::Option& option, bool isChosen) : Button(option.text, Theme::option) {
    content().spread = Align::Start;
    content().rect().padding.x = Theme::field.padding.x - Theme::list.padding.x;  // in line with the box
    if (!option.picture.empty()) content().Add<Image>(option.picture, 56)->object().SetFirst();
    this->isChosen(isChosen);
  }
};

}  // namespace

Dropdown::Dropdown(std::string name, std::vector<Option> options) : Field(std::move(name)) {
  _picture = box().Add<Image>("", 56);
  TextStyle shrinking = Theme::body;
  shrinking.leastSize = Theme::caption.size * .8f;
  _caption =
      box().Height(Theme::body.size * Theme::body.lineHeight).Grow().Add<Label>("", shrinking, Align::Start);
  box().Add<Image>("open", 32, Theme::softInk);
  this->options(std::move(options));
}

void Dropdown::options(std::vector<Option> value) {
  _options = std::move(value);
  SetWithoutNotice(_value);
}

void Dropdown::SetWithoutNotice(int value) {
  _value = std::clamp(value, 0, std::max(0, int(_options.size()) - 1));
  const Option shown = _options.empty() ? Option("") : _options[_value];
  _caption->text(shown.text);
  _picture->SetActive(!shown.picture.empty());
  if (!shown.picture.empty()) _picture->picture(shown.picture);
}

void Dropdown::value(int value) {
  const int before = _value;
  SetWithoutNotice(value);
  if (_value != before) onValueChanged(_value);
}

void Dropdown::Open() {
  if (_list || _options.empty()) return;
  isInUse(true);
  _list = scene().Add<Canvas>(Layer::Modal, INT32_MAX);
  _list->Fill().Add<Panel>(Surface{})->Attach<Button>()->onClicked += {this, [this] { Choose(_value); }};
  _card = _list->At(Centre).Add<Column>(Theme::list);
  _card->align = Align::Fill;
  const Ref<ScrollView> view = _card->Grow().Add<ScrollView>();
  view->content->gap = 0;
  for (int i = 0; i < int(_options.size()); ++i) {
    view->Add<OptionButton>(_options[i], i == _value)->onClicked += {this, [=, this] { Choose(i); }};
  }
  PutBesideBox();
  view->Show(*view->content->object().children()[_value]);
  HoldOffSecondTap(scene());
}

/// The box may move, as when an on-screen keyboard leaves.
void Dropdown::OnLateFrame() {
  if (_list) PutBesideBox();
}

void Dropdown::PutBesideBox() {
  LayOutCanvases();
  const SceneObject& canvas = _list->object();
  const auto corners = WorldCorners(box().object());
  const Rect box{canvas.FromWorld(corners[0]).xy(), canvas.FromWorld(corners[2]).xy()};
  const Rect screen = canvas.bounds.Grown(-Theme::margin);
  const float below = box.min.y - screen.min.y, above = screen.max.y - box.max.y;
  const float wanted = Engine::Measure(_card->object(), box.Width()).y;
  const bool opensDown = wanted <= below || below > above;
  // A long list covers the box, since not everybody finds out that it scrolls.
  const float height = std::min(wanted, screen.Height());
  const float place = opensDown ? box.min.y - height / 2 : box.max.y + height / 2;
  _card->rect().size = {box.Width(), height};
  _card->rect().anchoredPosition = {box.Centre().x,
                                    std::clamp(place, screen.min.y + height / 2, screen.max.y - height / 2)};
  LayOutCanvases();
}

void Dropdown::Choose(int option) {
  Close();
  HoldOffSecondTap(scene());
  value(option);
}

void Dropdown::Close() {
  if (!_list) return;
  std::exchange(_list, {})->object().Destroy();
  isInUse(false);
}

}  // namespace Engine
