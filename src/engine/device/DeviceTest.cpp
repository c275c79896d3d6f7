#include "engine/device/Device.h"

#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "engine/test/TestApp.h"

namespace Engine {

class DeviceTest : public TestApp {};

TEST(Preferences, LastFromRunToRun) {
  const TemporaryFolder folder;
  {
    App run;
    DataFolder::Set(folder.path);
    Preferences::Set("volume", .5f);
    Preferences::Set("dropped", 1);
    run.Frame();
    EXPECT_EQ(ReadFile(folder.path + "/preferences.json"), R"({"volume":0.5,"dropped":1})");
    Preferences::Delete("dropped");
    Preferences::Set("list", "[1,2]");
  }
  App run;
  DataFolder::Set(folder.path);
  EXPECT_EQ(Preferences::Get("volume").number(), .5);
  EXPECT_EQ(Preferences::Get("list").text(), "[1,2]");
  EXPECT_FALSE(Preferences::Has("dropped"));
}

TEST_F(DeviceTest, SetsDamagedPreferencesAside) {
  const std::string path = DataFolder::path() + "/preferences.json";
  WriteFile(path, R"({"half)");
  EXPECT_FALSE(Preferences::Has("half"));
  EXPECT_EQ(ReadFile(path + ".damaged"), R"({"half)");
  EXPECT_EQ(log.size(), 1u);
}

TEST_F(DeviceTest, WritesFilesWholeOrNotAtAll) {
  const std::string path = DataFolder::path() + "/file";
  WriteFile(path, "old");
  {
    FileWriter(path).Write("half");
  }
  EXPECT_EQ(ReadFile(path), "old");
  EXPECT_FALSE(FileExists(path + ".new"));
  struct stat facts;
  ASSERT_EQ(stat(path.c_str(), &facts), 0);
  EXPECT_EQ(facts.st_mode & 0777, 0600u);
  EXPECT_THROW(WriteFile(DataFolder::path() + "/none/file", "x"), FileError);
  EXPECT_THROW(ReadFile(DataFolder::path()), FileError);
}

TEST(DataFolder, IsNobodyElsesWhereEverybodyMayMakeFolders) {
  namespace fs = std::filesystem;
  const TemporaryFolder folder;
  const auto make = [&](const char* name, int mode) {
    const fs::path path = folder.path + "/" + name;
    fs::create_directory(path);
    fs::permissions(path, fs::perms(mode));
    return path;
  };
  const auto modeAfterStart = [](const fs::path& path) {
    App run;
    Settings::Set("data-folder", path);
    DataFolder::path();
    return int(fs::status(path).permissions());
  };
  const bool isRoot = geteuid() == 0;  // whose folders may be meant for others
  const fs::path shared = make("shared", 01777), earlier = make("shared/earlier", 0755);
  EXPECT_EQ(modeAfterStart(shared / "new"), 0700);
  modeAfterStart(shared / "several/levels");
  EXPECT_EQ(int(fs::status(shared / "several").permissions()), 0700);
  EXPECT_EQ(modeAfterStart(earlier), isRoot ? 0755 : 0700);
  EXPECT_EQ(modeAfterStart(make("elsewhere", 0755)), 0755);

  if (!isRoot) return;  // nobody else can give folders away
  fs::create_directory_symlink(earlier, folder.path + "/link");
  ASSERT_EQ(chown(earlier.c_str(), 1, 1), 0);
  for (const fs::path& path : {earlier, earlier / "below", fs::path(folder.path + "/link")})
    EXPECT_THROW(modeAfterStart(path), FileError) << path;
}

TEST_F(DeviceTest, KeepsItsIdApartFromTheSaves) {
  const TemporaryFolder configuration;
  setenv("XDG_CONFIG_HOME", configuration.path.c_str(), 1);
  Settings::Set("device-id", "");
  const std::string id = Device::id();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(ReadFile(Settings::folder() + "/device-id"), id);
  EXPECT_FALSE(FileExists(DataFolder::path() + "/device-id"));
  unsetenv("XDG_CONFIG_HOME");
}

TEST_F(DeviceTest, GivesTheAppsOwnAccountsNoNewId) {
  const TemporaryFolder configuration;
  setenv("XDG_CONFIG_HOME", configuration.path.c_str(), 1);
  Settings::Set("device-id", "");
  WriteFile(DataFolder::path() + "/user.sav", "");
  EXPECT_THROW(Device::id(), FileError);
  EXPECT_FALSE(std::filesystem::exists(Settings::folder()));
  Settings::Set("backend-address", "https://accounts.example.org");
  EXPECT_EQ(Device::id().size(), 32u);
  unsetenv("XDG_CONFIG_HOME");
}

TEST(DeviceId, StaysTheSameWhereSettingsHaveNoFolder) {
  const TemporaryFolder folder;
  setenv("XDG_CONFIG_HOME", "/dev/null", 1);
  const auto start = [&] {
    App run;
    DataFolder::Set(folder.path);
    return Device::id();
  };
  const std::string id = start();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(start(), id);
  unsetenv("XDG_CONFIG_HOME");
}

TEST_F(DeviceTest, TakesSettingsFromTheEnvironment) {
  setenv("TANDREL_TEST_SECRET", "from outside", 1);
  EXPECT_EQ(Settings::Get("test-secret"), "from outside");
  Settings::Set("test-secret", "");
  EXPECT_EQ(Settings::Get("test-secret"), "");
  unsetenv("TANDREL_TEST_SECRET");
}

TEST_F(DeviceTest, FindsContentByAddressAndLabel) {
  const std::string folder = DataFolder::path() + "/content";
  std::filesystem::create_directories(folder + "/sounds");
  std::filesystem::create_directories(folder + "/texts");
  WriteFile(folder + "/sounds/addresses.json",
            R"({"hello.2": {"file": "again.ogg", "labels": ["intro"]}, "cat": "cat.ogg",
                "hello.1": {"file": "hello.ogg", "labels": ["intro", "short"]}})");
  WriteFile(folder + "/texts/addresses.json", R"({"cat": "cat.json"})");

  ContentTable& table = ContentTable::Current();
  table.Read(folder);
  EXPECT_EQ(table.FileAt("cat", ".ogg"), folder + "/sounds/cat.ogg");
  EXPECT_EQ(table.FileAt("cat", ".json"), folder + "/texts/cat.json");
  EXPECT_EQ(table.FileAt("../texts/cat", ".json"), "");
  EXPECT_EQ(table.AddressesOf("intro"), (std::vector<std::string>{"hello.1", "hello.2"}));
}

}  // namespace Engine
