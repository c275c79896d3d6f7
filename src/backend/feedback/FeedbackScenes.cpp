#include "app-frame/scenery/Ways.h"
#include "backend/account/AccountForm.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/Backdrops.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/feedback/FeedbackManager.h"
#include "backend/server/BackEndAddress.h"
#include "engine/device/Settings.h"
#include "engine/text/RichText.h"
#include "progress/LearnerRecord.h"
#include "progress/LessonSession.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Feedback {
namespace {

const AssetOf<GoogleFormsV2FeedbackSender> byForm("Feedback Form");
const AssetOf<EmailFeedbackSender> byMail("Feedback Mail");
const AssetOf<MinigamePrototypeFeedbackSender> onPrototype("Prototype Feedback Form");

/// Fetches the child that a message is about. The current learner stays who it is.
class FetchChildAPICaller : public APICallEvent {
 public:
  int child = 0;

  Task<APIAnswer> APICallAsync() override {
    if (const LMS::Learner* current = LMSManager::currentLearner(); current && current->id == child) {
      LMS::Learner learner = *current;
      learner.lessonProgressJSON = LearnerRecord::Current()->lessonProgressJSON;  // also what isn't sent yet
      co_return WebResult<LMS::Learner>{learner};
    }
    co_return co_await LMSManager::Learners::FetchLearnerAsync(child);
  }
};
const AssetOf<FetchChildAPICaller> fetchChildCaller("Fetch Child");

/// Tells the sender which child has been fetched, and where it is in the lessons.
class ChildProcessor : public APISuccessResponseProcessor {
 public:
  Ref<FeedbackSender> sender;

  void ProcessAPISuccessResponse(const std::any& response) override {
    const auto* child = std::any_cast<LMS::Learner>(&response);
    if (!child) return;
    const LessonStamp place = std::max(LessonProgress::PlaceIn(child->lessonProgressJSON), LessonStamp());
    sender->about = *child;
    sender->sessionLevelIndex = place.level;
    sender->sessionLessonIndex = place.lesson;
  }
};
const AssetOf<ChildProcessor> childProcessor("Child Processor");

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
  form.Get<AccountCall>()->onAPICallStart += {field, [=] { fetchChildCaller->child = ids[field->value()]; }};
}

constexpr char staysHere[] =
    "This copy of the app has no address to send to. Your message is kept in its data folder, in "
    "server/feedback.jsonl.";

void Thank(Scene& scene, bool leavesTheDevice, const std::string& back) {
  const auto card = scene.Add<Screen>()->At(Centre).Add<Form>("Thank you");
  card->Add<Label>(leavesTheDevice ? "Your message has been sent." : staysHere, Theme::body);
  card->Add<Button>("Done")->onClicked += To(back);
}

Ref<AccountForm> AddForm(Scene& scene, const std::string& title, const std::string& back) {
  Backdrops::Chart(scene);
  const auto form = scene.Add<Screen>()->At(Centre).Add<AccountForm>(title, fetchChildCaller, 1300);
  form->wayBack = AddWayBack(scene, back);
  return form;
}

constexpr char notSent[] =
    "Your message couldn't be sent. Your Wi-Fi may ask you to sign in: open a web page.";

void SendBy(Ref<FeedbackSender> sender, bool hasOwnAddress, Ref<AccountForm> form, const std::string& back,
            int linesOfMessage = 4) {
  const bool leavesTheDevice = hasOwnAddress || !BackEndAddress::setting().empty();
  AskForChild(*form);
  const auto message = form->Ask(form->Add<TextField>("Your message", ContentType::Text, linesOfMessage),
                                 "message", sender->messageBody);
  form->Add<Label>(leavesTheDevice
                       ? "We also send your name and e-mail, your team, the child's name, date of birth, "
                         "gender, dialect and lesson, and what device this is."
                       : staysHere,
                   Theme::caption, Align::Start);
  form->AddSubmit(form->Named("Send"), "Send");

  const auto manager = form->Attach<FeedbackManager>();
  manager->feedbackSender = sender;
  childProcessor->sender = sender;
  form->call->Then(childProcessor) += {manager, [=] {
                                         sender->messageBody = message->text();
                                         manager->Send();
                                       }};
  manager->onFeedbackSendingStart += {form, &AccountForm::Wait};
  manager->onFeedbackSendingFail += {form, [form] { form->Fail(notSent); }};
  manager->onFeedbackSendingSuccess += {form, [=] {
                                          Thank(form->scene(), leavesTheDevice, back);
                                          form->wayBack->interactable(true);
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
  SendBy(onPrototype, !onPrototype->formEntryMappingConfig.value().empty(), form, "ShipDashboard", 2);
}

}  // namespace Tandrel::Feedback
