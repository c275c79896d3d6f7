#include "app-frame/date-input/DateInput.h"
#include "app-frame/forms/Form.h"
#include "app-frame/small-ui/DateTimeEventToStringEventConverter.h"
#include "app-frame/validation/FieldValidator.h"
#include "app/gallery/Gallery.h"

namespace Tandrel {

static const AssetOf<NonEmptyTextValidation> nameRule("Gallery name");
static void ReadProfanities(NoProfanityTextValidation& rule) {
  rule.profanityList = "forms/profanities.json";
}
static const AssetOf<NoProfanityTextValidation> kindnessRule("Gallery kindness", &ReadProfanities);
static const AssetOf<EmailTextValidation> emailRule("Gallery e-mail");
static void AskForMixture(PasswordTextValidation& rule) { rule.letters = rule.numberOrSymbol = true; }
static const AssetOf<PasswordTextValidation> passwordRule("Gallery password", &AskForMixture);

GALLERY_PAGE(Forms, "pencil") {
  const Ref<Form> signIn = page.cards->Add<Form>("Welcome back!");
  signIn->Add<TextField>("E-mail", ContentType::Email);
  signIn->Add<TextField>("Password", ContentType::Password);
  signIn->Add<Toggle>("Keep me signed in");
  signIn->Add<Button>("Sign in")->onClicked +=
      {signIn, [=] { signIn->Error("This e-mail and password do not match."); }};
  signIn->Add<Button>("I am new here", Theme::quiet);

  const Ref<Form> join = page.cards->Add<Form>("A new sailor");
  const Ref<TextField> name = join->Add<TextField>("First name");
  name->Attach<TextFieldValidator>(std::vector<Ref<TextValidation>>{nameRule, kindnessRule},
                                   "Please give a friendly name.");
  const Ref<TextField> email = join->Add<TextField>("E-mail", ContentType::Email);
  email->Attach<TextFieldValidator>(std::vector<Ref<TextValidation>>{emailRule},
                                    "This is no e-mail address.");
  const Ref<TextField> password = join->Add<TextField>("Password", ContentType::Password);
  password->Attach<TextFieldValidator>(std::vector<Ref<TextValidation>>{passwordRule},
                                       "Please use 8 characters, with a number or a symbol.");
  const Ref<DateInput> birthday = join->Add<DateInput>("Birthday");
  const Ref<Label> written = join->Add<Label>("There will be cake.", Theme::caption);
  const Ref<DateTimeEventToStringEventConverter> writer = join->Attach<DateTimeEventToStringEventConverter>();
  birthday->onValueChanged += {writer, &DateTimeEventToStringEventConverter::TriggerDateTimeToString};
  writer->onDateTimeToStringTriggered +=
      {written, [=](const std::string& date) { written->text("Born on " + date); }};
  const Ref<Dropdown> place =
      join->Add<Dropdown>("Cabin", std::vector<Dropdown::Option>{{"Choose one"}, {"Bow"}, {"Stern"}});
  const Ref<Button> go = join->Add<Button>("Come aboard");

  const Ref<FieldValidator> complete = join->Attach<FieldValidator>();
  for (const Ref<TextField>& field : {name, email, password}) complete->Watch(field);
  complete->Watch(place);
  complete->onStartValueValid += {go, &Button::interactable};
  complete->onValueChangedValid += {go, &Button::interactable};
}

}  // namespace Tandrel
