#include "app/gallery/Gallery.h"
#include "engine/input/Pointers.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {

namespace {

/// Highlights the word of a label that is under the pointer and, if wanted, outlines each character.
class Marker : public Visual {
 public:
  Ref<Label> label;
  bool marksCharacters = false;

 private:
  void Draw(Painter& painter) const override {
    const std::vector<TextCharacter>& characters = label->characters();
    const int word = label->WordAt(Pointers::Current().primary().worldPosition().xy());
    if (word >= 0) {
      const auto [start, end] = label->Words()[word];
      painter.Draw(Theme::spoken, characters[start].rect.Joined(characters[end - 1].rect).Grown(6));
    }
    if (!marksCharacters) return;
    for (const TextCharacter& character : characters) {
      painter.Draw({.border = Theme::sea, .borderWidth = 2}, character.rect);
    }
  }
};

}  // namespace

GALLERY_PAGE(Text, "open-book") {
  const Ref<Column> reading = page.Card("A paragraph");
  const Ref<Marker> marker = reading->Size(640, 400).Add<Marker>();
  const Ref<Label> story = marker->label = marker->Fill().Add<Label>(
      "The <b>fox</b> and the <b>hen</b> had a <color=\"#3E9B55\">green</color> boat. It was <i>not</i> "
      "big, but it had a bed, a lamp and a bell. Ding, dong! Off they went.",
      Theme::body);
  const Ref<Row> ways = reading->Add<Row>();
  ways->Attach<ToggleGroup>();
  for (const auto& [name, align] : {std::pair("Left", Align::Start), std::pair("Middle", Align::Centre),
                                    std::pair("Right", Align::End)}) {
    const Ref<Tab> way = ways->Add<Tab>(name);
    way->isOn(align == story->align);
    way->onValueChanged += {story, [=](bool isOn) {
                              if (isOn) story->align = align;
                            }};
  }
  reading->Add<Toggle>("Characters")->onValueChanged +=
      {marker, [=](bool isOn) { marker->marksCharacters = isOn; }};

  const Ref<Column> writing = page.Card("As large as it fits");
  TextStyle fitting = Theme::display;
  fitting.leastSize = Theme::caption.size;
  const Ref<Label> sign =
      writing->Size(560, 400).Add<Panel>(Theme::field)->Fill(30).Add<Label>("Ahoy!", fitting);
  const auto read = [=](float share) {
    std::vector<TextCharacter>& characters = sign->characters();
    const size_t end = share * characters.size();
    for (size_t i = 0; i < characters.size(); ++i) {
      characters[i].color = i < end ? Theme::coral : Theme::ink;
    }
  };
  sign->Animate({.seconds = 4, .step = read, .repeats = -1});
  const Ref<TextField> field = writing->Add<TextField>("Write something");
  field->text(sign->text());
  field->onValueChanged += {sign, [=](const std::string& text) { sign->text(text); }};
}

}  // namespace Tandrel
