#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/audio/VolumePromptScenario.h"
#include "app-frame/forms/ConditionalEvents.h"
#include "app-frame/forms/Form.h"
#include "app-frame/scenery/Ways.h"
#include "backend/account/AccountInfoDisplay.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/Backdrops.h"
#include "backend/account/LMSURLRerouter.h"
#include "backend/account/calls/AccountVariables.h"
#include "backend/account/calls/ProgressSaver.h"
#include "backend/devtools/DeveloperModeConfig.h"
#include "backend/lms/LMSManager.h"
#include "backend/startup/AppVersion.h"
#include "engine/data/Format.h"
#include "engine/device/AppInfo.h"
#include "engine/device/Device.h"
#include "engine/ui/Toggle.h"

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

void AddWhetherRemembered(Form& card) {
  const auto note = card.Add<Label>("", Theme::caption, Align::Start);
  const auto check = note->Attach<ConditionalEvents>();
  check->condition = AccountVariables::rememberMe;
  check->trueEvent += {note, [note] { note->text("You stay signed in on this device."); }};
  check->falseEvent += {note, [note] { note->text("You will sign in again at the next start."); }};
}

void AddAccount(Form& card) {
  card.Add<AccountInfoDisplay>(110.f);
  AddWhetherRemembered(card);
  if (const LMS::Teams::Team* team = LMSManager::currentTeam()) AddAccountNumber(card, team->accountNumber);
  AddLink(card, "Open the website", webPages->lms);
  if (LMSManager::currentUser()->facilitator.hasPendingInvitations)
    AddLink(card, "Answer invitations", webPages->pendingInvitations);
  AddLink(card, "Change password", webPages->passwordReset);
  AddLink(card, "Delete account", webPages->requestAccountDeletion);
  if (ProgressSaver::hasUnsent())
    card.Add<Label>("Some progress hasn't been sent yet. It stays on this device, also when you sign out.",
                    Theme::caption);
  card.Add<Button>("Sign out", Theme::secondary)->onClicked += AskToSignOut;
}

void AddSwitch(Form& card, const char* name, Ref<AudioSwitch> sound) {
  card.Add<Toggle>(name, sound->value())->onValueChanged +=
      {sound, [sound](bool isOn) { sound->value(isOn); }};
}

std::string AppInformation() {
  return Format("Version {0}\n{1}\n© {2}", AppVersionConfig::GetAppVersion(), AppInfo::company,
                DateTime::Now().year());
}

/// Adds the app's version; five taps on it switch developer mode.
void AddVersion(Form& card) {
  const auto version = card.Named("Version").Add<Label>(AppInformation(), Theme::caption);
  const auto note = card.Add<Label>("Developer mode is on", Theme::fault);
  const auto activator = version->Attach<DeveloperModeActivator>();
  version->Attach<Button>()->onClicked += {activator, &DeveloperModeActivator::RegisterNudge};
  activator->onDeveloperModeEnabled += {note, [note] { note->SetActive(true); }};
  activator->onDeveloperModeDisabled += {note, [note] { note->SetActive(false); }};
  version->Attach<DeveloperModeHandler>()->onEnableDeveloperModeCheck += {note, &Label::SetActive};
}

}  // namespace

SCENE(Account) {
  if (!LMSManager::currentUser()) return GoToAccount();
  Backdrops::Chart(scene);
  AddWayBack(scene, "Learners");
  const auto cards = scene.Add<Screen>()->At(Centre, {40, 0}).Add<Row>(Theme::gap);
  cards->align = Align::Fill;
  AddAccount(*cards->Add<Form>("Your account"));

  const auto app = cards->Add<Form>("The app");
  AddSwitch(*app, "Voices", VOXSwitch);
  AddSwitch(*app, "Sound effects", SFXSwitch);
  AddSwitch(*app, "Music", BGMSwitch);
  app->Add<Button>("I can't hear anything", Theme::quiet)->onClicked +=
      {app->Attach<VolumePromptScenario>(), &VolumePromptScenario::NoSoundScenario};
  const LMS::Teams::Team* team = LMSManager::currentTeam();
  if (team && !team->learners.isEmpty())
    app->Add<Button>("Send feedback", Theme::secondary)->onClicked += To("Feedback");
  AddVersion(*app);
}

}  // namespace Tandrel
