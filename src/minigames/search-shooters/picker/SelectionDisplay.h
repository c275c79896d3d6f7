#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::Picker {

/// Brings a biscuit in and takes it away under its cover. The biscuit is invisible until it is shown.
class PickerSelectionJuice : public Component {
 public:
  PickerSelectionJuice();

  bool isShown() const { return _isShown; }  ///< Its cover is off.
  // Each ends the movement before it, whose completion is dropped.
  void Show(std::function<void()> onComplete = {});
  void Hide(std::function<void()> onComplete = {});
  void HideImmediate();

 private:
  void OnDisabled() override { HideImmediate(); }
  void Play(Tween tween);
  void LiftCover(float share);

  const Ref<CanvasGroup> _myCanvasGroup;
  Ref<Image> _cover;
  TweenId _movement = 0;
  bool _isShown = false;
};

/// A biscuit with one of the round's choices in icing.
class SelectionDisplay : public Button {
 public:
  GameElementRef gameElement;
  PhonemeKey phonemeKey = PhonemeKey::NONE;

  Event<GameElementRef, PhonemeKey> onSelectionDisplaySelected;
  Event<> onTappedWhileLocked;

  virtual void SetContent(GameElementRef element, PhonemeKey key) = 0;
  PickerSelectionJuice& juice() const { return *_juice; }

  void Hop();
  void Wobble();
  void Glow();
  bool isGlowing() const { return _glow->isActiveAndEnabled(); }

 protected:
  SelectionDisplay(const std::string& dough, Vec2 size);

  Ref<Image> biscuit;

 private:
  void OnPointerClick(Pointer&) override;
  void OnClick() override;
  void OnDisabled() override { Clear(); }
  void Clear();

  Ref<Image> _glow;
  Ref<PickerSelectionJuice> _juice;
};

class ImageSelectionDisplay : public SelectionDisplay {
 public:
  ImageSelectionDisplay();
  void SetContent(GameElementRef element, PhonemeKey) override;

 private:
  Ref<Image> _image;
};

class WordSelectionDisplay : public SelectionDisplay {
 public:
  WordSelectionDisplay();
  void SetContent(GameElementRef element, PhonemeKey) override;

 private:
  Ref<Component> _word;
};

/// Shows the friend who makes the sound.
class PhonemeSelectionDisplay : public SelectionDisplay {
 public:
  PhonemeSelectionDisplay();
  void SetContent(GameElementRef, PhonemeKey key) override;

 private:
  Ref<Image> _image;
};

}  // namespace Tandrel::Picker
