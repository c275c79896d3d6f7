#include <map>

#include "engine/test/TestApp.h"

namespace Engine {

/// Writes its hooks down and does in each what the test asks for.
class Recorder : public Component {
 public:
  static inline std::string heard;
  std::map<std::string, std::function<void(Recorder&)>> does;

 private:
  void Hear(const std::string& hook) {
    heard += (heard.empty() ? "" : " ") + object().name() + hook;
    if (does.contains(hook)) does[hook](*this);
  }

  void OnCreate() override { Hear("+"); }
  void OnEnabled() override { Hear("("); }
  void OnDisabled() override { Hear(")"); }
  void OnDestroyed() override { Hear("-"); }
  void OnFirstFrame() override { Hear("1"); }
};

static std::string HooksHeard() { return std::exchange(Recorder::heard, ""); }
static void Off(Recorder& recorder) { recorder.SetActive(false); }
static void On(Recorder& recorder) { recorder.SetActive(true); }

class LifeTest : public TestApp {
 protected:
  Ref<SceneObject> First(void (*build)(Scene&)) {
    HooksHeard();
    return Play(build)->root().GetBelow<Recorder>()->object();
  }
};

TEST_F(LifeTest, AnObjectMaySwitchItselfOffInAnyHook) {
  Ref<SceneObject> a = First([](Scene& scene) {
    auto a = scene.Named("a").Add<Recorder>();
    a->does["+"] = Off;
    a->Named("b").Add<Recorder>();
  });
  EXPECT_EQ(HooksHeard(), "a+");
  a->SetActive(true);
  EXPECT_EQ(HooksHeard(), "b+ a( b(");

  a->Get<Recorder>()->does["("] = Off;
  a->SetActive(false);
  a->SetActive(true);
  EXPECT_EQ(HooksHeard(), "b) a) a( a)");  // b is never told that it was on

  a->Get<Recorder>()->does = {{")", On}};
  a->SetActive(true);
  a->SetActive(false);
  EXPECT_EQ(HooksHeard(), "a( b( b) a) a( b(");
  EXPECT_TRUE(a->activeInHierarchy());
}

TEST_F(LifeTest, WhatAHookSwitchesOnAgainHearsAndRuns) {
  struct Sleepless : Component {
    Event<>& alarm;
    int heard = 0, waited = 0;
    explicit Sleepless(Event<>& alarm) : alarm(alarm) {}
    void OnEnabled() override {
      Listen(alarm, [this] { ++heard; });
      After(NextFrame(), [this] { ++waited; });
    }
    void OnDisabled() override { enabled(true); }
    void OnDeactivated() override { SetActive(true); }
  };
  Event<> alarm;
  const Ref<Sleepless> sleepless = Play([](Scene&) {})->Add<Sleepless>(alarm);
  sleepless->enabled(false);
  alarm();
  EXPECT_EQ(sleepless->heard, 1);
  sleepless->SetActive(false);
  app.Frame();
  EXPECT_EQ(sleepless->waited, 1);
}

TEST_F(LifeTest, OneHookMaySwitchAnotherObject) {
  First([](Scene& scene) {
    auto a = scene.Named("a").Add<Recorder>();
    auto b = scene.Named("b").Add<Recorder>();
    auto c = scene.Named("c").Add<Recorder>();
    c->SetActive(false);
    a->does["+"] = [=](Recorder&) {
      b->SetActive(false);
      c->SetActive(true);
    };
  });
  EXPECT_EQ(HooksHeard(), "a+ c+ c( a( a1 c1");
}

TEST_F(LifeTest, WhatAHookAddsIsAliveAtOnce) {
  First([](Scene& scene) {
    scene.Named("a").Add<Recorder>()->does["+"] = [](Recorder& a) { a.Named("b").Add<Recorder>(); };
    scene.Named("c").Add<Recorder>();
  });
  EXPECT_EQ(HooksHeard(), "a+ b+ b( c+ a( c( a1 b1 c1");
}

TEST_F(LifeTest, ASceneComesAliveInTheOrderOfItsTree) {
  First([](Scene& scene) {
    const auto a = scene.Named("a").Add<Recorder>();
    scene.Named("c").Add<Recorder>();
    a->Named("b").Add<Recorder>();
  });
  EXPECT_EQ(HooksHeard(), "a+ b+ c+ a( b( c( a1 b1 c1");
}

TEST_F(LifeTest, ADestroyedObjectStaysUntilTheFrameLetsItLeave) {
  Ref<SceneObject> a =
      First([](Scene& scene) { scene.Named("a").Add<Recorder>()->Named("b").Add<Recorder>(); });
  const Ref<Recorder> b = a->children().front()->Get<Recorder>();
  HooksHeard();
  a->Destroy();
  EXPECT_TRUE(a);
  app.Frame();
  EXPECT_FALSE(a);
  EXPECT_EQ(HooksHeard(), "b) a) b- a-");
  EXPECT_THROW(b->SetActive(true), NullReferenceError);
}

TEMPLATE(recorder, Recorder& recorder) { recorder.Named("inner").Add<Recorder>(); }

TEST_F(LifeTest, ACopyStandsWithItsFieldsSetBeforeItsFirstHook) {
  Ref<SceneObject> parent = First([](Scene& scene) { scene.Named("a").Add<Recorder>(); });
  HooksHeard();
  Ref<Recorder>(recorder)->object().localPosition({1, 2, 3});
  const Ref<Recorder> copy = Copy(recorder, parent, [](Recorder& copy) { copy.object().name("copy"); });
  EXPECT_EQ(HooksHeard(), "copy+ inner+ copy( inner(");
  EXPECT_EQ(copy->object().position(), Vec3(1, 2, 3));
  EXPECT_EQ(Copy(copy)->object().name(), "copy(Clone)");  // what stands in a scene is a template too
}

TEST_F(LifeTest, ARepeatedHookCallsWhoIsOnInTheOrderOfCreation) {
  struct Counter : Component {
    explicit Counter(std::string name, std::string& heard) : name(std::move(name)), heard(heard) {}
    std::string name, &heard;
    Ref<Component> switched;
    void OnFrame() override {
      heard += name;
      if (switched) switched->enabled(!switched->enabled());
    }
    void OnLateFrame() override { heard += "'"; }
  };
  static std::string heard;
  heard.clear();
  Play([](Scene& scene) {
    auto a = scene.Add<Counter>("a", heard);
    auto b = scene.Add<Counter>("b", heard);
    scene.Add<Counter>("c", heard)->switched = a;
    b->switched = scene.Add<Counter>("d", heard);
  });
  EXPECT_EQ(std::exchange(heard, ""), "abc''");
  app.Frame();
  EXPECT_EQ(std::exchange(heard, ""), "bc''''");
  app.Frame();
  EXPECT_EQ(std::exchange(heard, ""), "abc''");
}

}  // namespace Engine
