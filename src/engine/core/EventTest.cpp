#include "engine/core/Event.h"

#include "engine/test/TestApp.h"

namespace Engine {

class EventTest : public TestApp {
 protected:
  std::string Raise() {
    heard.clear();
    event("!");
    return heard;
  }
  std::function<void()> Say(std::string text) {
    return [=, this] { heard += text; };
  }

  std::string heard;
  Event<std::string> event;
};

class Listener : public Component {
 public:
  std::string heard;
  void Hear(std::string text) { heard += text; }
};

TEST_F(EventTest, ARaiseCallsThoseWhoWereThereWhenItBegan) {
  event += Say("a");
  Subscription last;
  event += [&] {
    last->Remove();
    event += Say("new");
  };
  last = event.Add(Say("removed"));
  event.Once(Say("once"));
  EXPECT_EQ(Raise(), "aremovedonce");
  last->Remove();
  EXPECT_EQ(Raise(), "anew");
}

TEST_F(EventTest, OneThatFailsOrRaisesItAgainHarmsNobody) {
  event.Once([this] {
    heard += "(";
    event("!");
    heard += ")";
    throw InvalidOperationError("broken");
  });
  event += Say("a");
  EXPECT_EQ(Raise(), "(a)a");
  EXPECT_EQ(TakeErrors(), 1);
}

TEST_F(EventTest, AnObjectsMethodCanBeRemovedAndFallsSilentWithIt) {
  const Ref<Scene> scene = Play([](Scene&) {});
  const Ref<Listener> a = scene->Add<Listener>(), b = scene->Add<Listener>();
  for (const Ref<Listener>& listener : {a, a, b}) event += {listener, &Listener::Hear};
  event -= {a, &Listener::Hear};
  event += {b, Say("b")};
  EXPECT_EQ(Raise(), "b");
  EXPECT_EQ(a->heard + b->heard, "!!");
  b->object().Destroy();
  EXPECT_EQ(Raise(), "b");  // it is still there
  app.Frame();
  EXPECT_EQ(Raise(), "");
  EXPECT_EQ(a->heard, "!!!");
}

}  // namespace Engine
