#include "app-frame/audio/AudioSwitch.h"
#include "backend/account/AccountInfoDisplay.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/Backdrops.h"
#include "backend/account/LMSURLRerouter.h"
#include "backend/account/calls/ProgressSaver.h"
#include "backend/lms/LMSManager.h"
#include "backend/startup/AppVersion.h"
#include "engine/data/Format.h"
#include "engine/device/AppInfo.h"
#include "engine/device/Device.h"
#include "engine/ui/Toggle.h"
#include "forms/Form.h"
#include "scenery/Ways.h"

namespace Tandrel {
namespace {

void AddAccountNumber(Form& card, int number) {
  const auto line = card.Add<Row>();
  line->Grow().Add<Label>("Team number " + ToText(number), Theme::body, Align::Start);
  const auto copy = line->Add<Button>("Copy", Theme::quiet);
  copy->onClicked += {copy, [=] {
                        Device::CopyToClipboard(ToText(number));
                        copy->label->text("Copied");
                      }};
}

void AddAccount(Form& card) {
  card.Add<AccountInfoDisplay>(110.f);
  if (const LMS::Teams::Team* team = LMSManager::currentTeam()) AddAccountNumber(card, team->accountNumber);
  AddLink(card, "Open the website", webPages->lms);
  if (LMSManager::currentUser()->facilitator.hasPendingInvitations)
    AddLink(card, "Answer invitations", webPages->pendingInvitations);
  AddLink(card, "Change password", webPages->passwordReset);
  AddLink(card, "Delete account", webPages->requestAccountDeletion);
  if (ProgressSaver::hasUnsent())
    card.Add<Label>("Some progress hasn't been sent yet. It stays on this device, also when you sign out.",
                    Theme::caption);
  card.Add<Button>("Sign out", Theme::secondary)->onClicked += SignOut;
}

void AddSwitch(Form& card, const char* name, Ref<AudioSwitch> sound) {
  card.Add<Toggle>(name, sound->value())->onValueChanged +=
      {sound, [sound](bool isOn) { sound->value(isOn); }};
}

std::string AppInformation() {
  return Format("Version {0}\n{1}\n© {2}", AppVersionConfig::GetAppVersion(), AppInfo::company,
                DateTime::Now().year());
}

}  // namespace

SCENE(Account) {
  if (!LMSManager::currentUser()) return GoToAccount();
  Backdrops::Chart(scene);
  AddWayBack(scene, "Learners");
  const auto cards = scene.Add<Screen>()->At(Centre, {40, 0}).Add<Row>(Theme::gap);
  cards->align = Align::Start;
  AddAccount(*cards->Add<Form>("Your account"));

  const auto app = cards->Add<Form>("The app");
  AddSwitch(*app, "Sound effects", SFXSwitch);
  AddSwitch(*app, "Music", BGMSwitch);
  app->Named("Version").Add<Label>(AppInformation(), Theme::caption);
}

}  // namespace Tandrel
