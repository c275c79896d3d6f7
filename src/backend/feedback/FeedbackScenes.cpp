#include "app-frame/scenery/Ways.h"
#include "backend/account/AccountForm.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/Backdrops.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/feedback/FeedbackManager.h"
#include "backend/server/BackEndAddress.h"
#include "engine/device/Settings.h"
#include "engine/text/RichText.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Feedback {
namespace {

const AssetOf<GoogleFormsV2FeedbackSender> byForm("Feedback Form");
const AssetOf<EmailFeedbackSender> byMail("Feedback Mail");
const AssetOf<MinigamePrototypeFeedbackSender> onPrototype("Prototype Feedback Form");

/// The child who is chosen becomes the current learner when the form is sent.
void AskForChild(Form& form) {
  std::vector<Dropdown::Option> names;
  std::vector<int> ids;
  int current = 0;
  for (const auto& [id, learner] : LMSManager::currentTeam()->learners) {
    if (id == AccountVariables::learnerId->value()) current = int(ids.size());
    names.push_back(Verbatim(learner.fullName()));
    ids.push_back(id);
  }
  const auto field = form.Add<Dropdown>("Which child is it about?", names);
  field->SetWithoutNotice(current);
  field->SetActive(ids.size() > 1);
  form.Get<AccountCall>()->onAPICallStart +=
      {field, [=] { AccountVariables::learnerId->SetValueWithNotification(ids[field->value()]); }};
}

/// A text field shows one line, so a longer message is also shown whole below it.
Ref<TextField> AskForMessage(AccountForm& form) {
  const auto field = form.Add<TextField>("Your message");
  const auto whole = form.Add<Label>("", Theme::caption, Align::Start);
  whole->color = Theme::ink;
  whole->SetActive(false);
  field->onValueChanged += {whole, [whole](const std::string& text) {
                              whole->text(Verbatim(text));
                              whole->SetActive(text.size() > 50);
                            }};
  return field;
}

void Thank(Scene& scene, bool leavesTheDevice, const std::string& back) {
  const auto card = scene.Add<Screen>()->At(Centre).Add<Form>("Thank you");
  card->Add<Label>(leavesTheDevice
                       ? "Your message has been sent."
                       : "This copy of the app has no address to send to. Your message is kept in its "
                         "data folder, in server/feedback.jsonl.",
                   Theme::body);
  card->Add<Button>("Done")->onClicked += To(back);
}

Ref<AccountForm> AddForm(Scene& scene, const std::string& title, const std::string& back) {
  Backdrops::Chart(scene);
  AddWayBack(scene, back);
  return scene.Add<Screen>()->At(Centre).Add<AccountForm>(title, chooseLearnerCaller, 1300);
}

void SendBy(Ref<FeedbackSender> sender, bool hasOwnAddress, Ref<AccountForm> form, const std::string& back) {
  AskForChild(*form);
  const auto message = form->Ask(AskForMessage(*form), "message", sender->messageBody);
  form->Add<Label>(
      "With it go your name and e-mail, your team, the child's name, date of birth, gender, dialect and "
      "lesson, and what device this is.",
      Theme::caption, Align::Start);
  form->AddSubmit(form->Named("Send"), "Send");

  const auto manager = form->Attach<FeedbackManager>();
  manager->feedbackSender = sender;
  form->call->Then() += {manager, [=] {
                           const LessonStamp place =
                               lessonSessionData->loadedSession().lastCompletedLessonActivity;
                           sender->sessionLevelIndex = std::max(0, place.level);
                           sender->sessionLessonIndex = std::max(0, place.lesson);
                           sender->messageBody = message->text();
                           manager->Send();
                         }};
  manager->onFeedbackSendingStart += {form, &AccountForm::Wait};
  manager->onFeedbackSendingFail +=
      {form, [form] { form->Fail("Your message couldn't be sent. It is still here: please try again."); }};
  manager->onFeedbackSendingSuccess +=
      {form, [=] {
         Thank(form->scene(), hasOwnAddress || !BackEndAddress::setting().empty(), back);
         form->SetActive(false);
       }};
}

void AskForOpinion(const Spot& spot, const char* question, StringReference& value,
                   std::vector<Dropdown::Option> names) {
  const auto field = spot.Add<Dropdown>(question, names);
  field->onValueChanged += [&value, names](int index) { value = names[index].text; };
  field->value(1);
}

bool HasChildren() { return LMSManager::currentTeam() && !LMSManager::currentTeam()->learners.isEmpty(); }

}  // namespace

SCENE(Feedback) {
  if (!HasChildren()) return GoToAccount();
  const auto form = AddForm(scene, "Tell us what you think", "Account");
  byForm->formEntryMappingConfig = Settings::Get("feedback-form");
  const bool hasForm = !byForm->formEntryMappingConfig.value().empty();
  if (!hasForm && EmailFeedbackSender::isConfigured()) return SendBy(byMail, true, form, "Account");
  SendBy(byForm, hasForm, form, "Account");
}

SCENE(PrototypeFeedback) {
  if (!HasChildren()) return GoToAccount();
  onPrototype->minigameId = MinigameVariables::minigameId;
  onPrototype->formEntryMappingConfig = Settings::Get("prototype-feedback-form");
  const auto form = AddForm(scene, "How was " + onPrototype->minigameId.value() + "?", "ShipDashboard");
  const auto line = form->AddLine();
  AskForOpinion(line->Width(572), "To play it was", onPrototype->minigameFeedbackName,
                {{"Too easy"}, {"About right"}, {"Too hard"}});
  AskForOpinion(line->Width(572), "The child's rating", onPrototype->minigameRatingName,
                {{"Dislike"}, {"Like"}});
  SendBy(onPrototype, !onPrototype->formEntryMappingConfig.value().empty(), form, "ShipDashboard");
}

}  // namespace Tandrel::Feedback
