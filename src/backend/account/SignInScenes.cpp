#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "app-frame/scenery/Logo.h"
#include "app-frame/scenery/Ways.h"
#include "app-frame/validation/TextFieldValidator.h"
#include "backend/account/AccountForm.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/Backdrops.h"
#include "backend/account/DropdownHandlers.h"
#include "backend/account/LMSURLRerouter.h"
#include "backend/account/LogoAnimator.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/account/calls/SignInCalls.h"
#include "backend/server/BackEndAddress.h"
#include "engine/data/Text.h"
#include "engine/device/Settings.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {
namespace {

using namespace AccountVariables;

const AssetOf<EmailSignInMethod> byEmail("E-Mail Sign-In");
const AssetOf<SignInAuthAPICaller> signInCaller("Sign In", [](auto& it) { it.signInMethod = byEmail; });
const AssetOf<RegisterAuthAPICaller> registerCaller("Register");

constexpr float shipBesideForm = -400, formAt = 510, third = 512, forEmail = 660, forPassword = 438;
constexpr char wrongEmail[] = "Not a whole address yet.", shortPassword[] = "At least 8 characters.";

/// The password that the second field has to repeat.
struct FirstPassword : StringCustomVariable {
  Ref<TextField> field;
  std::string GetValue() override { return field ? field->text() : ""; }
};
const AssetOf<FirstPassword> firstPassword("First Password");
const AssetOf<StringComparisonTextValidation> samePassword("Same Password",
                                                           [](auto& it) { it.toCompare = firstPassword; });

/// Forgets the remembered token when a sign-in form opens, and turns "Keep me signed in" on for the next
/// user.
class RememberMeInitializer : public Component {
  void OnFirstFrame() override {
    if (!rememberMe->value()) rememberMe->SetValueWithNotification(true);
    if (!IsBlank(authToken->value())) authToken->SetValueWithNotification("");
  }
};

void AddRememberMe(Builder& form) {
  const auto toggle = form.Add<Toggle>("Keep me signed in", true);
  toggle->Attach<RememberMeInitializer>();
  toggle->onValueChanged += [](bool isOn) { rememberMe->SetValueWithNotification(isOn); };
}

/// The logo above the ship, and the bar that shows while the account is opened.
Ref<AccountOpener> AddOpening(Scene& scene, float shipAt) {
  Backdrops::Harbour(scene, shipAt);
  const auto canvas = scene.Add<Canvas>();
  const auto logo = canvas->At(Centre, {shipAt, 382}).Add<Logo>();
  logo->object().localScale(.8f);
  logo->Attach<LogoAnimator>();
  const auto opener = scene.Add<AccountOpener>();
  opener->userHandler->delayer = logo->Attach<LogoControllerDelayer>();

  const auto bar = canvas->At(Centre, {shipAt, -420}).Width(520).Add<UserDataLoadingUI>();
  bar->SetActive(false);
  opener->user->onAPICallStart += {bar, [bar] { bar->SetActive(true); }};
  opener->onFailure += {bar, [bar](const std::string&) { bar->SetActive(false); }};
  opener->onNoTeam += {bar, [bar] { bar->SetActive(false); }};
  return opener;
}

void OpenAfter(const Ref<AccountForm>& form, const Ref<AccountOpener>& opener) {
  form->call->Then(authProcessor) += {form, &AccountForm::Wait};
  form->call->Then() += {opener, &AccountOpener::Open};
  opener->onFailure += {form, &AccountForm::Fail};
  opener->onNoTeam += To("NewTeam");
}

/// The next to make an account on this device may be somebody else.
void ForgetNewAccount() {
  RegisterAuthAPICaller& account = *registerCaller;
  for (StringReference* typed :
       {&account.firstName, &account.lastName, &account.email, &account.country, &account.facilitatorType,
        &account.howDidYouHearAboutUs, &account.specifyHowDidYouHearAboutUs})
    typed->value("");
}

/// Adds a button that fills in the test account, if the settings name one.
void AddTestAccount(Builder& parent, const Ref<TextField>& email, const Ref<TextField>& password) {
  if (Settings::Get("test-email").empty()) return;
  parent.Add<Button>("Test account", Theme::quiet)->onClicked += [=] {
    email->text(Settings::Get("test-email"));
    password->text(Settings::Get("test-password"));
  };
}

/// Opens the account again every 10 seconds, and explains the wait when the fetch of the user gets no answer.
Routine KeepTrying(Ref<AccountOpener> opener, std::function<void(std::string)> explain) {
  co_await NextFrame();
  while (true) {
    opener->Open();
    co_await RealSeconds(10);
    if (opener->user->isRunning()) explain(AccountCall::noConnection);
  }
}

}  // namespace

SCENE(SignIn) {
  const auto opener = AddOpening(scene, shipBesideForm);
  // Until somebody has signed in here, there may be no account to come back to.
  const char* title = userId->value() ? "Welcome back" : "Welcome aboard";
  const auto form = scene.Add<Screen>()->At(Centre, {formAt, 0}).Add<AccountForm>(title, signInCaller);
  const auto email = form->Ask(form->Add<TextField>("E-mail", ContentType::Email), "email", byEmail->email,
                               emailRule, wrongEmail);
  email->text(registerCaller->email);  // typed for an account that it turned out to have
  const auto password = form->Ask(form->Add<TextField>("Password", ContentType::Password), "password",
                                  byEmail->password, passwordRule, shortPassword);
  AddRememberMe(*form);
  form->AddSubmit(form->Named("Sign in"), "Sign in");
  const auto links = form->Add<Row>(0.f);
  links->Add<Button>("I am new here", Theme::quiet)->onClicked += To("Register");
  AddLink(*links, "Forgot password?", webPages->passwordReset);
  AddTestAccount(*form, email, password);
  OpenAfter(form, opener);
  form->call->Then() += &ForgetNewAccount;
  // The account may have been made on another device.
  if (BackEndAddress::setting().empty() && !userId->value())
    form->call->onFailure += {form, [form](const std::string&) {
                                form->Error("Each device keeps its own accounts. Please make one here.");
                              }};
}

SCENE(Register) {
  Backdrops::Chart(scene);
  RegisterAuthAPICaller& account = *registerCaller;
  const auto form =
      scene.Add<Screen>()->At(Centre).Add<AccountForm>("Make your account", registerCaller, 1720);
  auto line = form->AddLine();
  const auto next = [&] { return line->Width(third); };
  form->Ask(next().Add<TextField>("Your first name"), "first_name", account.firstName, nameRule,
            unwritableName);
  form->Ask(next().Add<TextField>("Your last name"), "last_name", account.lastName, nameRule, unwritableName);
  form->Ask(next().Add<Dropdown>("I am a"), "facilitator_type", account.facilitatorType,
            fetchFacilitatorTypesCaller);
  line = form->AddLine();
  form->Ask(line->Width(forEmail).Add<TextField>("E-mail", ContentType::Email), "email", account.email,
            emailRule, wrongEmail);
  const auto password = form->Ask(line->Width(forPassword).Add<TextField>("Password", ContentType::Password),
                                  "password1", account.password1, passwordRule, shortPassword);
  password->placeholder("At least 8 characters");
  firstPassword->field = password;
  const auto again =
      form->Ask(line->Width(forPassword).Add<TextField>("Password again", ContentType::Password), "password2",
                account.password2, samePassword, "Not the same yet.");
  password->onValueChanged += {again, [again](const std::string&) {
                                 if (!again->text().empty())
                                   again->Get<TextFieldValidator>()->TriggerValidityChanged();
                               }};
  line = form->AddLine();
  again->next = form->Ask(next().Add<Dropdown>("Country"), "country", account.country, fetchCountriesCaller)
                    ->Get<Dropdown>();
  const auto referrer =
      form->Ask(next().Add<Dropdown>("How did you hear about us?"), "how_did_you_hear_about_us",
                account.howDidYouHearAboutUs, fetchReferrersCaller);
  const auto other = next().Add<TextField>("Where was that?");
  form->Ask(
      other, "specify_how_did_you_hear_about_us", account.specifyHowDidYouHearAboutUs,
      [other] { return other->text(); }, "");
  referrer->Attach<DropdownOtherReferrerHandler>()->onIsOthersSelected += {other, &TextField::SetActive};

  line = form->Add<Row>(Theme::gap);
  AddRememberMe(*line);
  line->Grow().Add("Room");
  AddLink(*line, "On the web", webPages->signUp);
  line->Add<Button>("I have an account", Theme::quiet)->onClicked += To("SignIn");
  other->next = form->AddSubmit(next(), "Make account");
  form->TakeBack();

  const auto opener = scene.Add<AccountOpener>();
  OpenAfter(form, opener);
  // The account exists by now, so sending the same form again would be refused.
  opener->onFailure += [](const std::string&) { GoToAccount(); };
}

SCENE(RememberMe) {
  if (!LMSManager::isAuthorized()) return GoToAccount();
  LMSManager::InitializeAuth(LMSManager::data()->currentUserId, LMSManager::authToken());
  const auto opener = AddOpening(scene, 0);
  opener->isRemembered = true;
  opener->onNoTeam += To("NewTeam");

  const auto screen = scene.Add<Screen>();
  const auto card = screen->At(Bottom).Width(1640).Add<Row>(Theme::card);
  card->SetActive(false);
  const auto words = card->Grow().Add<Column>(Theme::tightGap);
  words->align = Align::Fill;
  const auto why = words->Add<Label>("", Theme::body, Align::Start);
  words->Add<Label>("All progress is kept. We will go on trying.", Theme::caption, Align::Start);
  card->Add<Button>("Try again")->onClicked += {card, [=] {
                                                  card->SetActive(false);
                                                  opener->Open();
                                                }};
  const auto signOut = screen->At(TopLeft).Add<GrownUpsButton>("Grown-ups: hold to sign in again");
  signOut->onHeld += AskToSignOut;
  signOut->SetActive(false);

  const auto explain = [=](const std::string& message) {
    if (why->text().empty()) AudioChannel::Play(FindVoice("who.trouble.1"));
    why->text(message);
    card->SetActive(true);
    signOut->SetActive(true);
  };
  opener->onFailure += {card, explain};
  opener->StartRoutine(KeepTrying(opener, explain));
}

SCENE(NewTeam) {
  const LMS::User* user = LMSManager::currentUser();
  if (!user) return GoToAccount();
  const bool isInvited = user->facilitator.hasPendingInvitations;
  const auto opener = AddOpening(scene, shipBesideForm);
  const auto card =
      scene.Add<Screen>()->At(Centre, {formAt, 0}).Add<Form>(isInvited ? "You are invited" : "Your crew");
  card->Add<Label>(isInvited
                       ? "A team is waiting for your answer. Accept on our website, then come back here."
                       : "The children you teach make a team. Start yours, or ask a colleague to invite you.",
                   Theme::body);
  AddLink(*card, isInvited ? "Answer on the website" : "Open the website",
          isInvited ? webPages->pendingInvitations : webPages->lms);
  card->Add<Button>("Start a team", isInvited ? Theme::secondary : Theme::primary)->onClicked +=
      {opener, &AccountOpener::CreateTeam};
  card->Add<Button>("I have joined one", isInvited ? Theme::primary : Theme::secondary)->onClicked +=
      {opener, &AccountOpener::Open};
  card->Add<Button>("Sign out", Theme::quiet)->onClicked += AskToSignOut;
  opener->onFailure += {card, &Form::Error};
  opener->onNoTeam += {card, [card] { card->Error("You aren't in a team yet."); }};
}

}  // namespace Tandrel
