#include "app-frame/mornel/ActionFlow.h"
#include "app-frame/mornel/SceneFlow.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/test/TestApp.h"

namespace Mornel {

static std::string heard;

static std::string TakeHeard() { return std::exchange(heard, ""); }

class Port : public FlowNode {
 public:
  Port(Flow& flow, std::string name) : FlowNode(flow), name(std::move(name)) {}

  const std::string name;
  std::function<void()> onPush;

 private:
  void Hear(const char* move, const Ref<FlowNode>& other, const std::any& data) {
    const Ref<Port> port = As<Port>(other);
    heard += name + move + (port ? port->name : "-") + (data.has_value() ? "!" : "") + " ";
  }
  void OnNodePush(Ref<FlowNode> last, const std::any& data) override {
    Hear("<", last, data);
    if (onPush) onPush();
  }
  void OnNodePop(Ref<FlowNode> next, const std::any& data) override { Hear(">", next, data); }
  void OnNodeResume(Ref<FlowNode> last, const std::any& data) override { Hear("^", last, data); }
  void OnNodeSuspend(Ref<FlowNode> next, const std::any& data) override { Hear("_", next, data); }
};

class MornelFlowTest : public TestApp {
 protected:
  MornelFlowTest() { TakeHeard(); }

  ActionFlow flow;
  Port a{flow, "a"}, b{flow, "b"}, c{flow, "c"};
};

TEST_F(MornelFlowTest, MovesTellTheNodesTheyTouch) {
  const auto expect = [&](const char* events) { EXPECT_EQ(TakeHeard(), events); };
  flow.Pop();
  flow.Remove(a);
  expect("");
  flow.Push(a);
  flow.Push(b);
  flow.Push(c);
  expect("a<- b<a a_b c<b b_c ");
  flow.Remove(b);
  expect("");
  flow.Remove(c);
  expect("a^c ");
  flow.Push(a);
  expect("a<a a_a ");
  flow.Remove(a);
  expect("");
  EXPECT_FALSE(flow.current());

  flow.Push(a);
  flow.Push(b);
  TakeHeard();
  flow.Set(c, {.data = 1});
  expect("a^b! b>a! a>-! c<-! ");
}

TEST_F(MornelFlowTest, ANodeMayRaiseEventsInstead) {
  ActionFlowNode quay(flow);
  const std::pair<Event<>&, const char*> events[] = {
      {quay.onPush, "push "}, {quay.onSuspend, "suspend "}, {quay.onResume, "resume "}, {quay.onPop, "pop "}};
  for (const auto& [event, name] : events) event += [name] { heard += name; };
  flow.Push(quay);
  flow.Push(a);
  flow.Pop();
  flow.Pop();
  EXPECT_EQ(TakeHeard(), "push a<- suspend resume a>- pop ");
}

TEST_F(MornelFlowTest, EventsCanBeLeftOut) {
  using enum FlowCommandOptions::DisableFlags;
  const auto pushAndPop = [&](FlowCommandOptions options) {
    flow.Set(a);
    TakeHeard();
    flow.Push(b, options);
    flow.Pop(options);
    return TakeHeard();
  };
  EXPECT_EQ(pushAndPop({}), "b<a a_b a^b b>a ");
  EXPECT_EQ(pushAndPop(FlowCommandOptions().SetDisableFlags(PopEventCallback)), "b<a a_b a^b ");
  EXPECT_EQ(pushAndPop(FlowCommandOptions().SetDisableFlags(AllEventCallbacks)), "");
  flow.enableNodeSuspendEventCallback = false;
  EXPECT_EQ(pushAndPop({}), "b<a a^b b>a ");
  b.enableEventCallbacks = false;
  EXPECT_EQ(pushAndPop({}), "a^b ");
}

TEST_F(MornelFlowTest, StepsTakeTurns) {
  flow.SetStepped(a);
  EXPECT_EQ(TakeHeard(), "a<- ");
  flow.PushStepped(b);
  EXPECT_EQ(TakeHeard(), "");
  app.Frame();
  EXPECT_EQ(TakeHeard(), "b<a a_b ");
  flow.RemoveStepped(b);
  flow.PushStepped(b);
  Run(.1f);
  EXPECT_EQ(TakeHeard(), "a^b b<a a_b ");

  flow.SetStepped(c);
  std::string frames;
  for (int i = 0; i < 3; ++i) {
    app.Frame();
    frames += TakeHeard() + "| ";
  }
  EXPECT_EQ(frames, "a^b b>a | a>- | c<- | ");
}

TEST_F(MornelFlowTest, AStepWaitsForItsConditions) {
  flow.PushStepped(a);
  const int start = Time::frame();
  flow.PushStepped(b, {.waitUntil = [=] { return Time::frame() >= start + 3; }});
  flow.PopStepped();
  Run(3 / 60.f);
  EXPECT_EQ(TakeHeard(), "a<- ");
  app.Frame();
  EXPECT_EQ(TakeHeard(), "b<a a_b ");
  app.Frame();
  EXPECT_EQ(TakeHeard(), "a^b b>a ");
}

TEST_F(MornelFlowTest, AFailingStepLetsTheNextOneRun) {
  a.onPush = [] { throw InvalidOperationError("The quay is full"); };
  flow.PushStepped(a);
  flow.PushStepped(b, {.waitWhile = []() -> bool { throw InvalidOperationError("No tide table"); }});
  flow.SetStepped(c);
  Run(.1f);
  EXPECT_EQ(TakeErrors(), 2);
  EXPECT_EQ(TakeHeard(), "a<- a>- c<- ");
}

TEST_F(MornelFlowTest, StepsOfAFlowThatIsGoneMakeRoom) {
  flow.PushStepped(a);
  {
    ActionFlow brief;
    brief.PushStepped(b, {.waitUntil = [] { return false; }});
    brief.PushStepped(b);
    app.Frame();
  }
  flow.PopStepped();
  Run(.1f);
  EXPECT_EQ(TakeHeard(), "a<- a>- ");
}

TEST_F(MornelFlowTest, ANodeChoosesTheNextOneWithinItsMove) {
  a.onPush = [this] { flow.SetStepped(b); };
  flow.SetStepped(a);
  EXPECT_EQ(flow.current(), a);
  Run(.1f);
  EXPECT_EQ(flow.flowStack(), std::vector<Ref<FlowNode>>{b});
}

/// A node that logs its site at each hook.
class Ship : public SceneFlowNodeOf<class Fleet> {
 public:
  Ship(Fleet& flow, char name) : SceneFlowNodeOf(flow), name(name) {}

  const char name;
  std::function<void()> onFrame;

 private:
  void Hear(const char* hook, SceneFlowNodeSite site) {
    heard += Format("{0}{1}{2} ", std::string(1, name), hook, int(site));
  }
  void OnFlowCreate(SceneFlowNodeSite site) override { Hear("+", site); }
  void OnFlowFrame(SceneFlowNodeSite site) override {
    Hear(".", site);
    if (onFrame) onFrame();
  }
  void OnFlowAppFocus(SceneFlowNodeSite site, bool focus) override { Hear(focus ? "!" : "?", site); }
  void OnFlowAppPause(SceneFlowNodeSite site, bool pause) override { Hear(pause ? "||" : ">", site); }
  void OnFlowDisabled(SceneFlowNodeSite site) override { Hear("-", site); }
};

class Fleet : public SceneFlow {
 public:
  Ship a{*this, 'a'}, b{*this, 'b'}, c{*this, 'c'};
};

class SceneFlowTest : public TestApp {
 protected:
  SceneFlowTest() {
    TakeHeard();
    Play([](Scene& scene) { scene.Add<Fleet>(); });
    fleet = FindAny<Fleet>();
  }
  std::string HearFrame() {
    TakeHeard();
    app.Frame();
    return TakeHeard();
  }

  Ref<Fleet> fleet;
};

TEST_F(SceneFlowTest, NodesHearOfTheLifeOfTheirFlow) {
  EXPECT_EQ(TakeHeard(), "a+2 b+2 c+2 a.2 b.2 c.2 ");
  fleet->Push(fleet->b);
  fleet->b.flow()->Push(fleet->c);
  EXPECT_EQ(HearFrame(), "a.2 b.1 c.0 ");
  app.TellPause(true);
  EXPECT_EQ(TakeHeard(), "a||2 b||1 c||0 ");
  app.TellFocus(false);
  EXPECT_EQ(TakeHeard(), "a?2 b?1 c?0 ");
  Play([](Scene&) {});
  EXPECT_EQ(TakeHeard(), "a-2 b-1 c-0 ");
}

TEST_F(SceneFlowTest, NodesJoinAndLeaveWithinAHook) {
  std::optional<Ship> late;
  fleet->a.onFrame = [&] {
    fleet->RemoveFromFlowNodeList(fleet->a);
    fleet->RemoveFromFlowNodeList(fleet->b);
    late.emplace(*fleet, 'd');
  };
  EXPECT_EQ(HearFrame(), "a.2 c.2 ");
  EXPECT_EQ(HearFrame(), "c.2 d.2 ");
  fleet->c.onFrame = [&] { late.reset(); };
  EXPECT_EQ(HearFrame(), "c.2 ");
  EXPECT_THROW(fleet->GetFlowNodeSite(fleet->b), InvalidOperationError);
}

}  // namespace Mornel
