#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"

namespace Engine {

/// A choice that is on or off, with its words beside it.
class Toggle : public Button {
 public:
  explicit Toggle(std::string text, bool isOn = false);

  Event<bool> onValueChanged;
  bool isOn() const { return _isOn; }
  /// Switching it on switches off the other toggle of its group first.
  void isOn(bool value);
  void SetWithoutNotice(bool value);

 protected:
  Toggle(std::string text, const ButtonStyle& style) : Button(std::move(text), style) {}
  virtual void Show();

 private:
  void OnClick() override;
  /// The other one of its group that is on.
  Ref<Toggle> Rival() const;

  Ref<Panel> _box;
  Ref<Image> _tick;
  bool _isOn = false;
  double _clickedAt = -1;
};

/// A choice that stays down like a pressed button: a page, one of a few numbers.
class Tab : public Toggle {
 public:
  explicit Tab(std::string text, const ButtonStyle& style = Theme::tab) : Toggle(std::move(text), style) {}

 private:
  void Show() override { isChosen(isOn()); }
};

/// Lets only one of the toggles below it be on.
class ToggleGroup : public Component {
 public:
  std::vector<Ref<Toggle>> toggles() const { return GetAllBelow<Toggle>(); }
  bool anyOn() const { return bool(on()); }
  Ref<Toggle> on() const;
};

}  // namespace Engine
