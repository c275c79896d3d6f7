#include "app-frame/date-input/DateInput.h"
#include "app-frame/forms/NameLabel.h"
#include "app-frame/scenery/Porthole.h"
#include "app-frame/scenery/Ways.h"
#include "backend/account/AccountForm.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/Backdrops.h"
#include "backend/account/DropdownHandlers.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/server/Accounts.h"

namespace Tandrel {
namespace {

const AssetOf<CreateLearnerAPICaller> createLearnerCaller("Create Learner");

constexpr float half = 482, stubWidth = 400;

/// The form looks like a boarding card; its stub shows the child's name as it is typed.
void AddStub(AccountForm& card, const Ref<TextField>& firstName) {
  Surface paper = Theme::card;
  paper.top = Blend(Theme::sea, white, .1f);
  paper.bottom = Blend(Theme::sea, Theme::ink, .25f);
  const auto stub = card.object().At(Right, {stubWidth + 16, 0}).Width(stubWidth).Add<Panel>(paper);
  stub->rect().anchorMin.y = 0;
  stub->rect().anchorMax.y = 1;
  const TextStyle light{.size = 30, .color = white.Alpha(.85f)};
  stub->At(Top, {0, -60})
      .Add<RoundWindow>(250.f)
      ->At(Centre, {0, -4})
      .Add<Image>("", 86)
      ->picture(ReadPicture("figures/puffin-cap.png"));
  stub->At(Top, {0, -346}).Add<Label>("Sailor", light);
  const auto name = stub->At(Top, {0, -384})
                        .Size(340, 90)
                        .Add<NameLabel>("", TextStyle{.size = 64, .bold = true, .color = white});
  firstName->onValueChanged += {name, [name](const std::string& text) { name->Show(text); }};
  stub->At(Top, {0, -496}).Add<Label>("Crew", light);
  stub->At(Top, {0, -534})
      .Size(340, 70)
      .Add<NameLabel>(LMSManager::currentTeam()->teamName,
                      TextStyle{.size = 42, .bold = true, .color = white});
  stub->At(Bottom, {0, 50}).Add<Image>("anchor-mark", 130, white.Alpha(.3f));
}

/// After a flat battery some devices believe that it is the year 2000, and the child's year isn't offered.
bool HasWrongDate() { return DateTime::Now().year() < 2024; }

/// Once the date is set, the form opens anew with the right years. One with a birthday may have been sent.
Routine AskForDate(Ref<DateInput> field) {
  field->Error("This device has a wrong date. Please set it first.");
  co_await Until([] { return !HasWrongDate(); });
  if (!field->value()) To("NewLearner")();
}

Ref<Field> AskForBirthday(AccountForm& form) {
  const auto field = form.Add<DateInput>("Date of birth", DateRange::YearsBeforeDateNow(19));
  const auto read = [field] { return field->value() ? field->value()->ToText("yyyy-MM-dd") : ""; };
  if (const auto date = DateTime::Parse(createLearnerCaller->dateOfBirth.value())) {
    field->year(date->year());
    field->month(DateInput::Month(date->month()));
    field->day(date->day());
  }
  form.Ask(field, "date_of_birth", createLearnerCaller->dateOfBirth, read,
           "Please choose day, month and year.");
  field->onValueChanged += {field, [field](std::optional<DateTime> date) {
                              if (date) field->Error("");
                            }};
  if (HasWrongDate()) field->StartRoutine(AskForDate(field));
  return field;
}

void AskForGender(AccountForm& form, const Spot& spot) {
  const auto field =
      spot.Add<Dropdown>("Girl or boy", std::vector<Dropdown::Option>{{"Rather not say"}, {"Boy"}, {"Girl"}});
  const LMS::Gender typed =
      EnumNames<LMS::Gender>::Parse(createLearnerCaller->gender.value()).value_or(LMS::Gender::Undefined);
  const auto gender = std::make_shared<std::string>(ToText(typed));
  field->SetWithoutNotice(int(typed));
  field->Attach<DropdownGenderHandler>()->genderSelected +=
      [gender](const std::string& name) { *gender = name; };
  form.Ask(field, "gender", createLearnerCaller->gender, [gender] { return *gender; }, "");
}

/// Another family may have begun to add a child on this device, and then signed out.
void ForgetOthersChild() {
  static const AssetOf<IntVariable> writer("New Learner's Writer");
  const int user = AccountVariables::userId->value();
  if (writer->value() == user) return;
  writer->value(user);
  CreateLearnerAPICaller& child = *createLearnerCaller;
  for (StringReference* typed :
       {&child.firstName, &child.lastName, &child.gender, &child.dateOfBirth, &child.dialect})
    typed->value("");
}

std::string DialectOfLatestChild() {
  std::string dialect;
  for (const auto& [id, learner] : LMSManager::currentTeam()->learners) dialect = learner.dialect;
  return dialect;
}

}  // namespace

SCENE(NewLearner) {
  if (!LMSManager::currentTeam()) return GoToAccount();
  ForgetOthersChild();
  Backdrops::Chart(scene);
  CreateLearnerAPICaller& child = *createLearnerCaller;
  const auto form = scene.Add<Screen>()
                        ->At(Centre, {-150, 0})
                        .Add<AccountForm>("Who is coming aboard?", createLearnerCaller, 1120);
  form->wayBack = AddWayBack(scene, "Learners");
  auto line = form->AddLine();
  AddStub(*form, form->Ask(line->Width(half).Add<TextField>("Child's first name"), "first_name",
                           child.firstName, nameRule, unwritableName));
  const auto lastName = form->Ask(line->Width(half).Add<TextField>("Last name"), "last_name", child.lastName,
                                  nameRule, unwritableName);
  lastName->next = AskForBirthday(*form);
  line = form->AddLine();
  AskForGender(*form, line->Width(half));
  form->Ask(line->Width(half).Add<Dropdown>("English as spoken in"), "dialect", child.dialect,
            fetchDialectsCaller)
      ->usualCode = DialectOfLatestChild();
  line = form->Add<Row>(Theme::gap);
  line->Width(half).Add<Label>("The voice is British English, whichever you choose.", Theme::caption,
                               Align::Start);
  form->AddSubmit(line->Width(half), "Come aboard");
  form->TakeBack();

  // The list opens even if this fetch fails: the child exists by now, and the form must not add it twice.
  const auto team = scene.Add<AccountCall>(fetchTeamCaller);
  form->call->Then(learnerProcessor) += {form, &AccountForm::Wait};
  form->call->Then() += {team, [=] {
                           // The back end answers with the child of that name and birthday, if it is new too.
                           if (LMSManager::currentTeam()->learners.Has(AccountVariables::learnerId->value()))
                             return form->Fail(Server::Accounts::namesake);
                           team->Run();
                         }};
  team->Then(teamProcessor);
  team->onAPICallFinish += To("Learners");
}

}  // namespace Tandrel
