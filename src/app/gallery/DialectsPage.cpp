#include "app-frame/localisation/LocalizationSettings.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Theme.h"
#include "foundation/text/TextExtensions.h"

namespace Tandrel {

namespace {

/// The field for trying a dialect. It restores the app's own dialect when the page closes.
class DialectField : public TextField {
 public:
  DialectField() : TextField("Dialect") { text(_before); }

 private:
  void OnDestroyed() override { LocalizationSettings::TrySetDialect(_before); }

  const std::string _before = LocalizationSettings::currentDialect().completeTag();
};

std::string Names() {
  std::string names;
  for (const LocalizationType type : EnumNames<LocalizationType>::All()) {
    names += ToText(type) + ": " + BoldfaceTag(Localize("hello", type)) + "\n";
  }
  return names;
}

}  // namespace

GALLERY_PAGE(Dialects, "globe-showing-europe-africa") {
  const Ref<Column> card = page.Card("What a recording is called");
  const Ref<TextField> dialect = card->Add<DialectField>();
  const Ref<Label> names = card->Add<Label>(Names(), Theme::caption, Align::Start);
  dialect->onValueChanged +=
      {names, [=](std::string tag) {
         dialect->Error(LocalizationSettings::TrySetDialect(tag) ? "" : "Write it like en-GB-south.");
         names->text(Names());
       }};
}

}  // namespace Tandrel
