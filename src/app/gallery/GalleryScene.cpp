#include "app/scenery/Scenery.h"
#include "engine/core/App.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

using namespace Engine;

SCENE(Gallery) {
  auto screen = scene.Add<Screen>();
  Scenery::Harbour(*screen);
  screen->At(TopLeft, {130, 0}).Add<Label>("Tandrel", Theme::logo);

  auto form = screen->At(Right, {-40, 0}).Width(780).Add<Column>(Theme::card);
  form->align = Align::Fill;
  form->Add<Label>("Welcome back!", Theme::title);
  form->Add<TextField>("E-mail", ContentType::Email);
  form->Add<TextField>("Password", ContentType::Password);
  form->Add<Toggle>("Keep me signed in");
  form->Add<Button>("Sign in");
  form->Add<Button>("I am new here", Theme::quiet);
}
