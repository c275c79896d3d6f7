#include "app-frame/mornel/EngineAsyncOperationLoadable.h"
#include "app-frame/mornel/Loader.h"
#include "engine/core/Time.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Label.h"

namespace Mornel {

/// Takes a tenth of a second to load.
class Crate : public ILoadable {
 public:
  explicit Crate(std::string name, bool isBroken = false) : _name(std::move(name)), _isBroken(isBroken) {}

  void Load() override {
    if (_isBroken) throw InvalidDataError("It leaks");
    _doneAt = Time::now() + .1;
  }
  bool isDone() const override { return Time::now() >= _doneAt; }
  std::string progress() const override { return "half"; }
  std::string details() const override { return _name; }

 private:
  const std::string _name;
  const bool _isBroken;
  double _doneAt = 0;
};

class LoaderTest : public TestApp {
 protected:
  void Load(std::initializer_list<const char*> names) {
    for (const char* name : names) loader->Run({std::make_shared<Crate>(name)});
  }

  /// Runs for that long and returns what the loader's view has shown.
  std::string Watch(float seconds) {
    std::string seen, last;
    for (int frames = int(std::lround(seconds * 60)); frames > 0; --frames) {
      app.Frame();
      std::string now = loader->view()->detailsText->text();
      if (loader->view()->visibility() == VisibilityStatus::Hiding) now = "leaves";
      if (loader->view()->visibility() == VisibilityStatus::Hidden) now = "gone";
      if (now != last) seen += now + " ";
      last = now;
    }
    return seen;
  }

  const Ref<Loader> loader = Loader::With(loaderUI);
};

TEST_F(LoaderTest, LoadsOneThingAfterAnother) {
  Load({"apples", "pears"});
  EXPECT_EQ(Watch(.25f), "Loading! ");
  EXPECT_EQ(Watch(.25f), "Loading! apples pears ");
  Load({"plums"});
  EXPECT_EQ(Watch(.2f), "pears plums ");
  EXPECT_EQ(Watch(1), "plums leaves gone ");
  EXPECT_FALSE(loader->view()->object().activeSelf());
  EXPECT_EQ(Loader::With(loaderUI), loader);
}

TEST_F(LoaderTest, WhatIsGivenWhileTheViewFadesOutBringsItBack) {
  Load({"apples"});
  ASSERT_EQ(Watch(.7f), "Loading! apples leaves ");
  Load({"pears"});
  EXPECT_EQ(Watch(1.3f), "Loading! pears leaves gone ");
}

TEST_F(LoaderTest, AFailureDoesNotKeepTheViewUp) {
  const auto loadScene = [this](const char* name) {
    return std::make_shared<EngineAsyncOperationLoadable>([=, this] { return app.scenes.Load(name); }, name);
  };
  const auto nothing = std::make_shared<EngineAsyncOperationLoadable>([] { return nullptr; }, "nothing");
  static const SceneEntry orchard("Orchard", [](Scene&) {});
  loader->Run({std::make_shared<Crate>("apples", true), loadScene("Nowhere"), nothing, loadScene("Orchard")});
  EXPECT_EQ(Watch(1.5f), "Loading! Nowhere Orchard leaves gone ");
  EXPECT_EQ(TakeErrors(), 2);
  EXPECT_TRUE(app.scenes.Find("Orchard"));
}

TEST_F(LoaderTest, AViewThatIsLeavingCanBeShownAgain) {
  LoaderUI& view = *loader->view();
  view.Show();
  Run(.5f);
  view.Hide();
  Run(.1f);
  view.Show();
  EXPECT_EQ(view.visibility(), VisibilityStatus::Showing);
  Run(.5f);
  EXPECT_EQ(view.visibility(), VisibilityStatus::Shown);
  EXPECT_TRUE(view.object().activeSelf());
}

}  // namespace Mornel
