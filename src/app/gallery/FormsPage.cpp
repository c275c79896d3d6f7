#include "app/forms/Form.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

using namespace Tandrel;

GALLERY_PAGE(Forms, "pencil") {
  const Ref<Form> form = page.cards->Add<Form>("Welcome back!");
  const Ref<TextField> email = form->Add<TextField>("E-mail", ContentType::Email);
  form->Add<TextField>("Password", ContentType::Password);
  form->Add<Toggle>("Keep me signed in");
  form->Add<Button>("Sign in")->onClicked +=
      {form, [=] {
         form->Error("This e-mail and password do not match.");
         email->Error(email->text().empty() ? "Please write your e-mail here." : "");
       }};
  form->Add<Button>("I am new here", Theme::quiet);
}
