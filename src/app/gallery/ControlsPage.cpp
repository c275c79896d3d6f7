#include "app/gallery/Gallery.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {

GALLERY_PAGE(Controls, "joystick") {
  const Ref<Column> buttons = page.Card("Buttons");
  buttons->Add<Button>("Sign in");
  buttons->Add<Button>("Stop", Theme::secondary);
  buttons->Add<Button>("Not yet")->interactable(false);
  buttons->Add<Button>("I am new here", Theme::quiet);
  const Ref<Row> round = buttons->Add<Row>();
  for (const char* picture : {"pause", "speaker", "help"}) round->Add<IconButton>(picture);
  round->GetAllBelow<Button>().back()->interactable(false);

  const Ref<Column> choices = page.Card("Choices");
  choices->Add<Toggle>("Music", true);
  choices->Add<Toggle>("Sounds");
  const std::vector<Dropdown::Option> friends{{"Rabbit", "rabbit-face"}, {"Bear", "bear"}, {"Fox", "fox"}};
  choices->Add<Dropdown>("Friend", friends);
  const Ref<Row> pages = choices->Add<Row>();
  pages->Attach<ToggleGroup>();
  for (const char* number : {"1", "2", "3"}) pages->Add<Tab>(number);
  pages->GetBelow<Toggle>()->isOn(true);
  const Ref<ProgressBar> bar = choices->Add<ProgressBar>();
  bar->Animate(
      {.seconds = 4, .step = [=](float t) { bar->fillAmount = t; }, .repeats = -1, .pingPong = true});

  const Ref<ScrollView> list = page.Card("A long list")->Size(300, 560).Add<ScrollView>();
  list->content->gap = 0;
  for (const char* animal :
       {"Ant", "Bee", "Cat", "Dog", "Eel", "Fox", "Goat", "Hen", "Ibis", "Jay", "Kiwi"}) {
    list->Add<Button>(animal, Theme::option);
  }
}

}  // namespace Tandrel
