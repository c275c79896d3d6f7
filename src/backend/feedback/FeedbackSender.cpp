#include "backend/feedback/FeedbackSender.h"

#include "backend/lms/LMSManager.h"
#include "backend/server/BackEndAddress.h"
#include "backend/startup/AppVersion.h"
#include "engine/core/App.h"
#include "engine/data/Format.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/drawing/Graphics.h"
#include "engine/web/Address.h"
#include "engine/web/Mail.h"
#include "progress/LearnerCurriculum.h"
#include "progress/LearnerRecord.h"

namespace Tandrel::Feedback {

Task<bool> FeedbackSender::Send() {
  if (!LMSManager::currentUser() || !LMSManager::currentTeam() || !learner()) co_return false;
  try {
    co_return co_await SendAsync();
  } catch (const Error& error) {
    Log::Warning(std::string("Feedback can't be sent: ") + error.what());
  }
  co_return false;
}

const LMS::Learner* FeedbackSender::learner() const { return about ? &*about : LMSManager::currentLearner(); }

std::string FeedbackSender::curriculum() const {
  if (!about) return learnerCurriculum->GetCurriculumIdentifier();
  const JSONNode& progress = about->lessonProgressJSON;
  if (IsEmptyDocument(progress)) return curriculumConfig->GetCurriculumIdentifier();
  LearnerCurriculum followed;
  followed.SetValues(progress["curriculum_track"].text(), progress["curriculum_version"].integer());
  return followed.GetCurriculumIdentifier();
}

FeedbackSender::Fields FeedbackSender::PeopleFields() const {
  const LMS::User& user = *LMSManager::currentUser();
  const LMS::Teams::Team& team = *LMSManager::currentTeam();
  const LMS::Learner& learner = *this->learner();
  return {{"UserName", user.firstName},
          {"UserEmail", user.email},
          {"UserRole", user.userRole},
          {"TeamName", team.teamName},
          {"TeamCountry", team.country},
          {"LearnerName", learner.fullName()},
          {"LearnerGender", learner.genderString()},
          {"LearnerDialect", learner.dialect},
          {"LearnerDateOfBirth", learner.dateOfBirthString()}};
}

FeedbackSender::Fields FeedbackSender::SystemFields() {
  const Graphics& graphics = RunState<Graphics>();
  return {{"BundleVersion", AppVersionConfig::GetAppVersion()},
          {"DeviceModel", Device::model()},
          {"DeviceName", Device::name()},
          {"DeviceType", Device::platform() == Platform::Desktop ? "Desktop" : "Handheld"},
          {"OperatingSystem", Device::operatingSystem()},
          {"OperatingSystemFamily", Device::operatingSystemFamily()},
          {"SystemMemorySize", ToText(Device::memoryMegabytes())},
          {"MaxTextureSize", ToText(graphics.maxTextureSize)},
          {"GraphicsShaderLevel", ToText(graphics.shaderLevel)},
          {"GraphicsMemorySize", ToText(graphics.memoryMegabytes)}};
}

Task<bool> GoogleFormsFeedbackSender::SendAsync() {
  const std::string text = formEntryMappingConfig;
  const JSONNode config = text.empty() ? JSONNode() : JSONNode::Parse(text);
  std::vector<std::string> form;
  const auto add = [&](const Fields& fields, const char* mapping) {
    for (const auto& [name, value] : fields) {
      const std::string entry = text.empty() ? name : config[mapping][name].text();
      if (entry.empty()) throw KeyNotFoundError("The form has no entry for " + name);
      form.push_back(Escape(entry) + "=" + Escape(value));
    }
  };
  add(UserFields(), mappingOfUserFields());
  add(SystemFields(), systemMapping);

  const WebResponse response =
      co_await Web::Send({.method = "POST",
                          .address = text.empty() ? backEndAddress->value() + "/forms/feedback"
                                                  : config["google_forms_url"].text(),
                          .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                          .body = Join(form, "&")});
  // The back end answers nothing; whatever does, such as a Wi-Fi's login page, has kept no message.
  if (text.empty()) co_return response.isSuccess() && response.body.empty();
  // A redirect counts as success: a form may answer with one to its page of thanks.
  co_return response.isSuccess() ||
      (response.outcome == WebResponse::Outcome::HTTPError && response.status < 400);
}

FeedbackSender::Fields GoogleFormsV2FeedbackSender::UserFields() const {
  Fields fields{{"MailBody", messageBody.value()}};
  for (const auto& [name, value] : PeopleFields()) fields.Add(name, value);
  fields.Add("SessionLessonStamp", Format("{0}-{1}", sessionLevelIndex + 1, sessionLessonIndex + 1));
  fields.Add("CurriculumTrackVersion", curriculum());
  return fields;
}

FeedbackSender::Fields MinigamePrototypeFeedbackSender::UserFields() const {
  Fields fields{{"MailBody", messageBody.value()},
                {"MinigameId", minigameId.value()},
                {"MinigameFeedbackName", minigameFeedbackName.value()},
                {"MinigameRatingName", minigameRatingName.value()}};
  for (const auto& [name, value] : PeopleFields()) fields.Add(name, value);
  return fields;
}

bool EmailFeedbackSender::isConfigured() { return !Settings::Get("mail-host").empty(); }

std::string EmailFeedbackSender::CreateMessageBody() const {
  const Fields people = PeopleFields(), system = SystemFields();
  return Join(std::vector<std::string>{"*** USER FEEDBACK ***\n",
                                       messageBody.value(),
                                       "\n*** FACILITATOR INFO ***\n",
                                       "Name:\t" + people.At("UserName"),
                                       "Email:\t" + people.At("UserEmail"),
                                       "Role:\t" + people.At("UserRole"),
                                       "\n*** TEAM INFO ***\n",
                                       "Team Name:\t" + people.At("TeamName"),
                                       "Country:\t" + people.At("TeamCountry"),
                                       "\n*** LEARNER INFO ***\n",
                                       "Name:\t" + people.At("LearnerName"),
                                       "Gender:\t" + people.At("LearnerGender"),
                                       "Dialect:\t" + people.At("LearnerDialect"),
                                       "DOB:\t" + people.At("LearnerDateOfBirth"),
                                       "\n*** SESSION INFO ***\n",
                                       "Level:\t" + ToText(sessionLevelIndex.value()),
                                       "Lesson:\t" + ToText(sessionLessonIndex.value()),
                                       "\n*** SYSTEM INFO ***\n",
                                       "-- Tandrel --",
                                       "Bundle Version:\t" + system.At("BundleVersion"),
                                       "Curriculum:\t" + curriculum(),
                                       "\n-- Device --",
                                       "Device Model:\t" + system.At("DeviceModel"),
                                       "Device Name:\t" + system.At("DeviceName"),
                                       "Device Type:\t" + system.At("DeviceType"),
                                       "\n-- Operating System --",
                                       "Operating System:\t" + system.At("OperatingSystem"),
                                       "Operating System Family:\t" + system.At("OperatingSystemFamily"),
                                       "\n-- Capacity --",
                                       "System Memory Size:\t" + system.At("SystemMemorySize"),
                                       "Max Texture Size:\t" + system.At("MaxTextureSize"),
                                       "Graphics Shader Level:\t" + system.At("GraphicsShaderLevel"),
                                       "Graphics Memory Size:\t" + system.At("GraphicsMemorySize") + "\n"},
              "\n");
}

Task<bool> EmailFeedbackSender::SendAsync() {
  return Mail{.from = {Settings::Get("mail-from"), Settings::Get("mail-from-name")},
              .to = {Settings::Get("mail-to"), Settings::Get("mail-to-name")},
              .subject = Settings::Get("mail-subject"),
              .body = CreateMessageBody(),
              .host = Settings::Get("mail-host"),
              .password = Settings::Get("mail-password"),
              .certificates = Settings::Get("mail-certificates")}
      .Send();
}

}  // namespace Tandrel::Feedback
