#include <filesystem>

#include "app-frame/scenes/BackgroundLoadingPriorityScope.h"
#include "app-frame/scenes/GenericJSONTextAddressableAsset.h"
#include "app-frame/scenes/LoaderPopulator.h"
#include "app-frame/scenes/LoadingScreenElements.h"
#include "engine/data/Format.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Theme.h"

namespace Zelmor {

/// Takes a tenth of a second to load, and reports two of four steps.
class Cargo : public Component, public ILoadable {
 public:
  bool isBroken = false;

  Task<> LoadAsync() override {
    const Ref<Cargo> self = this;
    if (progress) progress(1, 4);
    co_await Seconds(.1);
    if (!self) co_return;
    if (isBroken) throw InvalidDataError("It leaks");
    if (progress) progress(2, 4);
  }
  std::string description() const override { return object().name(); }
};

class LoadingTest : public TestApp {
 protected:
  /// Loads two Cargo components, and whatever `add` puts before them.
  void Load(void (*add)(LoadingOperator&) = [](LoadingOperator&) {}) {
    static void (*adding)(LoadingOperator&);
    adding = add;
    heard.clear();
    Play([](Scene& scene) {
      auto loading = scene.Add<LoadingOperator>();
      loading->onStarted += [] { heard += "started"; };
      loading->onProgress += [](float progress) { heard += Format(" {0}", progress); };
      loading->onDescriptionUpdate += [](std::string text) { heard += " " + text; };
      loading->onFinished += [] { heard += " finished"; };
      loading->onFailedWithMessage += [](std::string text) { heard += " failed: " + text; };
      loading->loadableSet = set;
      loading->clearLoadablesOnFinish = true;
      loading->shouldLoadOnStart = true;
      adding(*loading);
    });
  }

  static inline std::string heard;
  static inline const AssetOf<LoadableSet> set{"Cargo"};
};

TEST_F(LoadingTest, LoadsOneThingAfterAnother) {
  Load([](LoadingOperator& loading) {
    auto assets = loading.Add<AssetSetLoaderPopulator>();
    assets->loadables = {nullptr, loading.Named("pears").Add<Cargo>()};
    auto components = loading.Named("apples").Add<ComponentLoaderPopulator>();
    components->Attach<Cargo>();
    components->destination = assets->destination = set;
  });
  const auto count = MakeAsset<LoadablesCount>("Count");
  count->loadables = set;
  EXPECT_EQ(count->value(), 2);
  EXPECT_EQ(heard, "started 0 apples 0.25");
  Run(.5f);
  EXPECT_EQ(heard, "started 0 apples 0.25 0.5 0.5 pears 0.25 0.5 1 finished");
  EXPECT_EQ(count->value(), 0);

  Load();
  EXPECT_EQ(heard, "started 1 finished");
}

TEST_F(LoadingTest, WhatSomebodyWaitsForIsUrgent) {
  using enum LoadingPriority;
  const auto current = &BackgroundLoadingPriorityScope::current;
  EXPECT_EQ(current(), Normal);
  Load([](LoadingOperator& loading) { loading.loadables = {loading.Named("apples").Add<Cargo>()}; });
  EXPECT_EQ(current(), High);
  {
    const BackgroundLoadingPriorityScope scope(Low);
    Run(.5f);  // the other one ends first
    EXPECT_EQ(current(), Low);
  }
  EXPECT_EQ(current(), Normal);
}

TEST_F(LoadingTest, AFailureEndsTheRun) {
  Load([](LoadingOperator& loading) {
    const auto broken = loading.Named("apples").Add<Cargo>();
    broken->isBroken = true;
    loading.loadables = {broken, nullptr};
  });
  const Ref<Cargo> broken = FindAny<Cargo>();
  Run(.5f);
  EXPECT_EQ(heard, "started 0 apples 0.25 failed: It leaks");
  EXPECT_FALSE(broken->progress);
}

TEST_F(LoadingTest, AnOperatorThatLeavesHearsNoMoreAndLeavesNothingToLoad) {
  Load([](LoadingOperator& loading) { set->items = {loading.Named("apples").Add<Cargo>()}; });
  Play([](Scene&) {});
  Run(.5f);
  EXPECT_EQ(heard, "started 0 apples 0.25");
  Load();
  EXPECT_EQ(heard, "started 1 finished");
}

TEMPLATE(loadingScreen, LoadingScreenElements& screen) {
  screen.loadingImage = screen.Add<ProgressBar>();
  screen.progressText = screen.Add<Label>("", Theme::body);
}

TEST_F(LoadingTest, ALoadingScreenLastsAsLongAsItsScope) {
  Play([](Scene&) {});
  Ref<LoadingScreenElements> shown;
  {
    const LoadingScreenScope scope(loadingScreen);
    shown = scope.screen;
    shown->fillAmount(1.7f);
    shown->progressString("all");
    shown->descriptionString("nowhere to show it");
    EXPECT_EQ(shown->loadingImage->fillAmount, 1);
    EXPECT_EQ(shown->progressText->text(), "all");
  }
  app.Frame();
  EXPECT_FALSE(shown);
  EXPECT_THROW(LoadingScreenScope(nullptr), ArgumentError);
}

class Harbours : public GenericJSONTextAddressableAsset<std::string> {
 public:
  int version = 1;

 private:
  std::string address() const override { return Format("harbours.{0}", version); }
  std::string Read(const JSONNode& json) const override { return json["largest"].text(); }
};

TEST_F(LoadingTest, ReadsAJSONTextByItsAddress) {
  const std::string folder = DataFolder::path() + "/content/harbours";
  std::filesystem::create_directories(folder);
  WriteFile(folder + "/addresses.json", R"({"harbours.1": "1.json", "harbours.2": "2.json"})");
  WriteFile(folder + "/1.json", R"({"largest": "Rotterdam"})");
  WriteFile(folder + "/2.json", R"({"largest")");
  ContentTable::Current().Read(DataFolder::path() + "/content");

  const auto harbours = MakeAsset<Harbours>("Harbours");
  std::string answers;
  harbours->onFinishLoading += [&](bool hasLoaded) { answers += hasLoaded ? "+" : "-"; };
  harbours->LoadAsync();
  harbours->LoadAsync();
  EXPECT_EQ(answers, "+");
  EXPECT_EQ(harbours->value(), "Rotterdam");

  harbours->version = 2;
  harbours->LoadAsync();
  EXPECT_EQ(answers, "+-");
  EXPECT_EQ(TakeErrors(), 1);
  harbours->version = 3;
  harbours->LoadAsync();
  EXPECT_EQ(answers, "+--");
}

}  // namespace Zelmor
