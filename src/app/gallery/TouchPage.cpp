#include "app-frame/pointer/DraggableSortingGroupController.h"
#include "app-frame/pointer/PointerEvents.h"
#include "app-frame/pointer/UIAction.h"
#include "app-frame/pointer/WordSelector.h"
#include "app-frame/small-ui/ImageRecolorSwitcher.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {

static void AddHolding(Column& card) {
  const Ref<PictureButton> button = card.Add<PictureButton>("Hold me", "balloon");
  const Ref<ProgressBar> bar = card.Add<ProgressBar>();
  const Ref<UIAction> action = button->Attach<UIAction>();
  action->delay = 1.f;
  action->onUpdate += {bar, [=](float share) { bar->fillAmount = share; }};
  action->onExecute += {bar, [=] { bar->fillAmount = 1; }};
  action->onCancel += {bar, [=] { bar->fillAmount = 0; }};
  button->Attach<OnPointerDownEvent>()->onDoPointerDown += {action, &UIAction::Execute};
  button->Attach<OnPointerUpEvent>()->onDoPointerUp += {action, &UIAction::Cancel};
}

static void AddWords(Column& card) {
  const Ref<Label> words = card.Add<Label>("The fox is in the box", Theme::heading);
  const Ref<Label> answer = card.Add<Label>("Which word?", Theme::caption);
  const Ref<WordSelector> selector = words->Attach<WordSelector>();
  selector->richText = words;
  selector->onWordClicked +=
      {answer, [=](int word) {
         answer->text(word < 0 ? "That was no word." : "That was word " + std::to_string(word + 1) + ".");
       }};
}

static void AddSwitch(Column& card) {
  const Ref<Toggle> light = card.Add<Toggle>("Light", true);
  const Ref<ImageRecolorSwitcher> lamp = card.Add<Image>("light-bulb", 160)->Attach<ImageRecolorSwitcher>();
  lamp->colorFalse = Theme::softInk;
  light->onValueChanged += {lamp, &ImageRecolorSwitcher::SetValue};
}

GALLERY_PAGE(Touch, "backhand-index-pointing-up") {
  AddHolding(*page.Card("For a second"));
  const Ref<Column> words = page.Card("Tap a word");
  AddWords(*words);
  AddSwitch(*words);

  const Ref<Column> basket = page.Card("Carry them");
  basket->Add<Image>("basket", 240);
  for (const char* fruit : {"red-apple", "banana", "grapes"}) {
    const Ref<Image> image = basket->Add<Image>(fruit, 140);
    image->Attach<Draggable>();
    image->Attach<SortingGroup>(Layer::Screen);
    image->Attach<DraggableSortingGroupController>()->sortingLayerOnDrag = Layer::Modal;
  }
}

}  // namespace Tandrel
