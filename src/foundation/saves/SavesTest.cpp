#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/test/TestApp.h"
#include "foundation/saves/SerializationProcessor.h"

namespace Zelmor {

class SavesTest : public TestApp {
 protected:
  template <class Serializer = PlainDataSerializer>
  Ref<SerializationProcessor> Begin(std::vector<SerializationItem> items) {
    static std::vector<SerializationItem> given;
    static Ref<DataSerializer> serializer;
    given = std::move(items);
    serializer = MakeAsset<Serializer>("Saves");
    const Ref<Scene> scene = Play([](Scene& scene) {
      const auto saves = scene.Add<SerializationProcessor>();
      saves->dataSerializer = serializer;
      saves->autoLoadOnCreate = true;
      saves->items = given;
    });
    return FindAny<SerializationProcessor>();
  }

  std::string Path(const std::string& fileID) { return folder.path + "/" + fileID + ".sav"; }
  std::string Saved(const std::string& fileID) {
    return FileExists(Path(fileID)) ? ReadFile(Path(fileID)) : "";
  }

  const Ref<IntVariable> score = MakeAsset<IntVariable>("Score", 3),
                         lives = MakeAsset<IntVariable>("Lives", 5);
  const Ref<StringVariable> token = MakeAsset<StringVariable>("Token");
};

TEST_F(SavesTest, WritesChangesOneAFrame) {
  const auto saves = Begin({{"score", score}, {"lives", lives}, {"token", token}});
  score->value(4);
  EXPECT_EQ(Saved("score"), R"({"DeveloperDescription":"","_initialValue":3,"_runtimeValue":4})");
  lives->value(4);
  token->value("a");
  token->value("b");
  EXPECT_EQ(Saved("lives"), "");
  app.Frame();
  EXPECT_NE(Saved("lives"), "");
  EXPECT_EQ(Saved("token"), "");
  app.Frame();
  EXPECT_EQ(Saved("token"), R"({"DeveloperDescription":"","_initialValue":"","_runtimeValue":"b"})");
  app.Frame();
  score->value(5);
  EXPECT_EQ(Saved("score"), R"({"DeveloperDescription":"","_initialValue":3,"_runtimeValue":5})");
  EXPECT_EQ(saves->dataSerializer->Browse(), (std::vector<std::string>{"lives", "score", "token"}));
  saves->DeleteAll();
  EXPECT_TRUE(saves->dataSerializer->Browse().empty());
  saves->SaveAll();
  EXPECT_EQ(saves->dataSerializer->Browse().size(), 3);
}

TEST_F(SavesTest, WritesWhatWaitsBeforeItGoes) {
  const auto saves = Begin({{"score", score}, {"lives", lives}});
  for (auto leave : {+[](SerializationProcessor& saves) { saves.SetActive(false), saves.SetActive(true); },
                     +[](SerializationProcessor&) { App::Current().TellPause(true); },
                     +[](SerializationProcessor& saves) { saves.Destroy(), App::Current().Frame(); }}) {
    score->value(score->value() + 1);
    lives->value(score->value());
    leave(*saves);
    EXPECT_EQ(JSONNode::Parse(Saved("lives"))["_runtimeValue"].integer(), score->value());
  }
}

TEST_F(SavesTest, WritesAtOnceWhileTheAppPauses) {
  Begin({{"score", score}, {"lives", lives}});
  app.TellPause(true);
  score->value(4);
  lives->value(4);
  EXPECT_NE(Saved("lives"), "");
}

TEST_F(SavesTest, TriesAgainWhatCouldNotBeWritten) {
  Begin({{"score", score}, {"lives", lives}});
  for (const bool pauses : {false, true}) {
    std::filesystem::remove(Path("score"));
    std::filesystem::create_directories(Path("score") + "/in the way");
    score->value(score->value() + 1);
    lives->value(score->value());
    Run(1);
    EXPECT_EQ(JSONNode::Parse(Saved("lives"))["_runtimeValue"].integer(), score->value());
    EXPECT_GT(TakeErrors(), 0);
    std::filesystem::remove_all(Path("score"));
    pauses ? app.TellPause(true) : Run(12);
    EXPECT_EQ(JSONNode::Parse(Saved("score"))["_runtimeValue"].integer(), score->value());
  }
}

TEST_F(SavesTest, ForgetsAlsoWhereNothingCanBeWritten) {
  Begin({{"token", token}});
  token->value("secret");
  std::filesystem::create_directory(Path("token") + ".new");
  token->value("");
  Run(.1f);
  EXPECT_EQ(Saved("token"), "");
  EXPECT_GT(TakeErrors(), 0);
}

TEST_F(SavesTest, ReadsWhatAnotherVersionWrote) {
  WriteFile(Path("score"), R"({"DeveloperDescription":"","_runtimeValue":9,"_later":{"a":1}})");
  SerializationItem item("score", score);
  int loaded = 0, missing = 0, told = 0;
  item.onLoadSuccess += [&] { ++loaded; };
  SerializationItem absent("lives", lives);
  absent.onLoadFailed += [&] { ++missing; };
  score->onValueChanged += [&] { ++told; };
  Begin({item, absent});
  EXPECT_EQ(score->value(), 9);
  EXPECT_EQ(score->initialValue, 3);
  EXPECT_EQ(lives->value(), 5);
  EXPECT_EQ(loaded, 1);
  EXPECT_EQ(missing, 1);
  EXPECT_EQ(told, 0);
}

TEST_F(SavesTest, LoadsATextThatTheAppBrings) {
  SavedVariable<int> data(*score);
  DataSerializer::LoadText(data, R"({"_runtimeValue":9})");
  EXPECT_EQ(score->value(), 9);
  EXPECT_THROW(DataSerializer::LoadText(data, "[7]"), InvalidDataError);
  EXPECT_EQ(score->value(), 9);
}

TEST_F(SavesTest, StartsAfreshFromADamagedFile) {
  for (const char* damaged :
       {R"({"_runtimeValue":9)", "", "[9]", R"({"_initialValue":7,"_runtimeValue":"many"})"}) {
    WriteFile(Path("score"), damaged);
    Begin({{"score", score}});
    EXPECT_EQ(score->value(), 3);
    EXPECT_EQ(score->initialValue, 3);
    EXPECT_FALSE(FileExists(Path("score")));
    EXPECT_EQ(ReadFile(Path("score") + ".damaged"), damaged);
  }
  score->value(4);
  EXPECT_NE(Saved("score"), "");
}

TEST_F(SavesTest, KeepsSecretsToThisDevice) {
  Settings::Set("save-salt", "c2FsdA==");
  Settings::Set("device-id", "this device");
  Begin<EncryptedDataSerializer>({{"token", token}});
  token->value("secret");
  EXPECT_EQ(Saved("token").find("secret"), std::string::npos);
  EXPECT_EQ(Saved("token").size() % 16, 0u);
  token->SetValue("");
  Begin<EncryptedDataSerializer>({{"token", token}});
  EXPECT_EQ(token->value(), "secret");

  token->SetValue("");
  Settings::Set("save-salt", "b3RoZXI=");
  Begin<EncryptedDataSerializer>({{"token", token}});
  EXPECT_EQ(token->value(), "");
  EXPECT_TRUE(FileExists(Path("token") + ".damaged"));
}

TEST_F(SavesTest, TellsTheLogNothingOfADamagedFile) {
  for (const char* damaged :
       {R"({"_runtimeValue":"Zoe)", R"("Zoe")", R"({"_runtimeValue":{"name":"Zoe"}})"}) {
    WriteFile(Path("token"), damaged);
    Begin({{"token", token}});
    EXPECT_FALSE(FileExists(Path("token"))) << damaged;
  }
  EXPECT_EQ(log.size(), 3u);
  EXPECT_EQ(Join(log, "").find("Zoe"), std::string::npos) << Join(log, "\n");
}

TEST_F(SavesTest, KeepsFilesWhoseKeyIsMislaid) {
  setenv("XDG_CONFIG_HOME", folder.path.c_str(), 1);
  Settings::Set("device-id", "");
  std::filesystem::create_directories(Settings::folder());
  WriteFile(Settings::folder() + "/device-id", "");
  WriteFile(Path("token"), "enciphered");
  Begin<EncryptedDataSerializer>({{"token", token}});
  token->value("new");
  EXPECT_EQ(Saved("token"), "enciphered");
  EXPECT_GT(TakeErrors(), 0);
  unsetenv("XDG_CONFIG_HOME");
}

TEST_F(SavesTest, SurvivesBeingKilledWhileItSaves) {
  constexpr size_t length = 1 << 18;
  const Ref<PlainDataSerializer> serializer = MakeAsset<PlainDataSerializer>("Saves");
  SavedVariable<std::string> data(*token);
  const auto save = [&](char letter) {
    token->SetValue(std::string(length, letter));
    serializer->Save(data, "token");
  };
  const auto isBeingWritten = [&] {
    struct stat file;
    return stat(Path("token").c_str(), &file) != 0 || size_t(file.st_size) < length ||
           (stat((Path("token") + ".new").c_str(), &file) == 0 && file.st_size > 0);
  };
  save('a');
  for (int attempt = 0; attempt < 3; ++attempt) {
    const pid_t saver = fork();
    if (saver == 0) {
      for (char letter = 'a';; letter = letter == 'a' ? 'b' : 'a') save(letter);
    }
    while (!isBeingWritten()) continue;
    kill(saver, SIGKILL);
    waitpid(saver, nullptr, 0);
    ASSERT_TRUE(serializer->Load(data, "token"));
    EXPECT_EQ(token->value(), std::string(length, token->value()[0]));
    unlink((Path("token") + ".new").c_str());
  }
}

}  // namespace Zelmor
