#include "backend/feedback/FeedbackSender.h"
#include "backend/test/ScreensTest.h"
#include "engine/data/Crypto.h"
#include "engine/device/Settings.h"
#include "engine/test/MailServer.h"
#include "engine/test/TestServer.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Feedback {
namespace {

class Feedback : public ScreensTest {
 protected:
  const Family family = backEnd.SignInFamily({"Amira", "Ben"});
};

TEST_F(Feedback, AMessageOutlastsAFailureAndNamesTheChosenChild) {
  backEnd.Choose(family.learners[1]);
  Open("Feedback");
  Type("Your message", "Fish & chips = 100% fun");
  backEnd.Stop();
  Tap("Send");
  EXPECT_TRUE(Shows("couldn't be sent"));

  backEnd.Start();
  Choose("Ben Lee", "Amira Lee");
  Finger::Tap(*Finger::Find("Send"));
  Tap("Back");
  EXPECT_TRUE(Shows("has been sent"));
  const JSONNode sent = JSONNode::Parse(ReadFile(backEnd.folder.path + "/feedback.jsonl"));
  EXPECT_EQ(sent["MailBody"].text(), "Fish & chips = 100% fun");
  EXPECT_EQ(sent["LearnerName"].text(), "Amira Lee");
  EXPECT_EQ(sent["SessionLessonStamp"].text(), "1-1");
  EXPECT_EQ(LMSManager::currentLearner()->id, family.learners[1]) << "play goes on as the child who played";
  EXPECT_EQ(AccountVariables::learnerId->value(), family.learners[1]);
}

TEST_F(Feedback, TellsBeforehandWhetherItLeavesTheDevice) {
  for (const std::string& address : {Settings::Get("backend-address"), std::string()}) {
    Settings::Set("backend-address", address);
    Open("Feedback");
    EXPECT_EQ(Shows("We also send"), !address.empty());
    EXPECT_EQ(Shows("kept in its data folder"), address.empty());
  }
}

TEST_F(Feedback, ATesterRatesTheGameThatWasPlayed) {
  backEnd.Choose(family.learners[0]);
  MinigameVariables::minigameId->value("Fishing");
  Open("PrototypeFeedback");
  Choose("About right", "Too hard");
  Choose("Like", "Dislike");
  Type("Your message", "The fish");
  Keyboard::Current().Press(Key::Return);
  Run(.1f);
  Keyboard::Current().Type("hide");
  Run(.1f);
  Tap("Send");
  const JSONNode sent = JSONNode::Parse(ReadFile(backEnd.folder.path + "/feedback.jsonl"));
  std::string fields;
  for (const char* field : {"MinigameId", "MinigameFeedbackName", "MinigameRatingName", "MailBody"})
    fields += sent[field].text() + "|";
  EXPECT_EQ(fields, "Fishing|Too hard|Dislike|The fish\nhide|");
}

TEST_F(Feedback, AFormNeedsALearnerAndAnEntryForEveryField) {
  TestServer site;
  site.Serve("/form", {"Thanks"});
  JSONNode entries;
  int number = 0;
  for (const std::string& name : Split(
           "MailBody MinigameId MinigameFeedbackName MinigameRatingName UserName UserEmail UserRole TeamName "
           "TeamCountry LearnerName LearnerGender LearnerDialect LearnerDateOfBirth BundleVersion "
           "DeviceModel "
           "DeviceName DeviceType OperatingSystem OperatingSystemFamily SystemMemorySize MaxTextureSize "
           "GraphicsShaderLevel GraphicsMemorySize Misspelt",
           " "))
    entries.Set(name, "entry." + ToText(++number));
  const auto sender = MakeAsset<MinigamePrototypeFeedbackSender>("Sender");
  sender->minigameId = "Fishing";
  const auto send = [&](const char* path, const char* mapping) {
    sender->formEntryMappingConfig =
        JSONNode().Set("google_forms_url", site.Address(path)).Set(mapping, entries).ToJSONText();
    return Await(sender->Send());
  };

  EXPECT_FALSE(send("/form", "system_form_entry_mapping"));
  backEnd.Choose(family.learners[0]);
  EXPECT_FALSE(send("/form", "user_form_entry_mapping"));
  EXPECT_TRUE(site.requests().empty());
  EXPECT_FALSE(send("/gone", "system_form_entry_mapping"));
  EXPECT_TRUE(send("/form", "system_form_entry_mapping"));
  EXPECT_NE(site.requests().back().find("\r\n\r\nentry.1=&entry.2=Fishing&"), std::string::npos);
  sender->formEntryMappingConfig = "{broken";
  EXPECT_FALSE(Await(sender->Send()));

  sender->formEntryMappingConfig = "";
  EXPECT_TRUE(Await(sender->Send()));
  Settings::Set("backend-address", site.Address(""));
  site.Serve("/forms/feedback", {"<html>Please sign in to this Wi-Fi</html>"});
  EXPECT_FALSE(Await(sender->Send()));
}

TEST_F(Feedback, GoesByMailWhereTheSettingsNameAHost) {
  MailServer provider;
  Settings::Set("mail-host", provider.host());
  Settings::Set("mail-certificates", provider.certificates());
  Settings::Set("mail-from", "app@example.org");
  Settings::Set("mail-to", "team@example.org");
  Settings::Set("mail-password", "secret");
  backEnd.Choose(family.learners[0]);
  lessonSessionData->ReportLessonStepCompletion({{2, 4, 1}, DateTime::Now()});
  Open("Feedback");
  Type("Your message", "Ahoy");
  Tap("Send");
  EXPECT_TRUE(Shows("has been sent"));
  const std::string heard = provider.Heard();
  EXPECT_NE(heard.find("RCPT TO:<team@example.org>"), heard.npos);
  const size_t body = heard.find("\n\n") + 2;
  const std::string mail = FromBase64(Replace(heard.substr(body, heard.find("\n.\n") - body), "\n", ""));
  EXPECT_TRUE(mail.starts_with("*** USER FEEDBACK ***\r\n\r\nAhoy\r\n"));
  EXPECT_NE(mail.find("Level:\t2\r\nLesson:\t4\r\n"), mail.npos) << "the lesson just played";
}

TEST_F(Feedback, TheMailCountsLessonsFromZero) {
  backEnd.Choose(family.learners[0]);
  const auto sender = MakeAsset<EmailFeedbackSender>("Sender");
  sender->messageBody = "Ahoy";
  sender->sessionLevelIndex = 2;
  sender->sessionLessonIndex = 4;
  const std::string body = sender->CreateMessageBody();
  EXPECT_TRUE(body.starts_with("*** USER FEEDBACK ***\n\nAhoy\n\n*** FACILITATOR INFO ***\n\nName:\tAnn\n"));
  EXPECT_NE(body.find("\n\nLevel:\t2\nLesson:\t4\n\n"), std::string::npos);
}

}  // namespace
}  // namespace Tandrel::Feedback
