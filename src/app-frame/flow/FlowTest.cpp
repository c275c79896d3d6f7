#include "app-frame/flow/Branch.h"
#include "app-frame/flow/FlowTreeTester.h"
#include "app-frame/flow/NodeEventListener.h"
#include "app-frame/flow/NodeObject.h"
#include "app-frame/flow/StackStateMachine.h"
#include "engine/data/Text.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

static const AssetOf<NodeObject> second("Second");

/// Nodes a, b and c beside each other; the first is the root.
static void ThreeLinks(Scene& scene) {
  auto tree = scene.Add<FlowTree>();
  tree->root = tree->Named("a").Add<Link>();
  tree->Named("b").Add<Link>()->nodeObject = second;
  tree->Named("c").Add<Link>();
}

class FlowTest : public TestApp {
 protected:
  void Start(void (*build)(Scene&)) {
    tree = Play(build)->root().GetBelow<FlowTree>();
    tree->onVisitNode += [this](Node& node) { Hear("+", Name(node)); };
    tree->onLeaveNode += [this](Node& node) { Hear("-", Name(node)); };
    tree->onResumeNode += [this](Node& node) { Hear(")", Name(node)); };
    tree->onSuspendNode += [this](Node& node) { Hear("(", Name(node)); };
  }

  static std::string Name(const Node& node) { return Replace(node.object().name(), "[Current] ", ""); }
  Ref<Node> At(const std::string& name) const {
    for (const Ref<Node>& node : tree->nodes()) {
      if (Name(*node) == name) return node;
    }
    return {};
  }

  void Hear(const std::string& step, const std::string& name) { heard += " " + step + name; }
  std::string Heard() { return std::exchange(heard, ""); }

  Ref<FlowTree> tree;
  std::string heard;  // "+" visited, "-" left, "(" suspended, ")" resumed
};

TEST_F(FlowTest, ANodeAddedWhileTheTreeSleepsIsTakenIn) {
  Start(ThreeLinks);
  tree->SetActive(false);
  const Ref<Node> late = tree->Add<Link>();
  tree->SetActive(true);
  EXPECT_EQ(late->tree(), tree);
  EXPECT_FALSE(late->enabled());
}

TEST_F(FlowTest, MovesOfOneFrameRunAtItsEndInOrder) {
  Start(ThreeLinks);
  const Ref<Node> a = At("a"), b = At("b"), c = At("c");
  EXPECT_EQ(tree->current(), a);
  EXPECT_EQ(a->object().name(), "[Current] a");

  const struct {
    std::function<void()> moves;
    std::string expected;
  } frames[] = {
      {[&] { a->Set(), a->Push(); }, ""},
      {[&] { b->Push(), c->Push(), c->Push(); }, " (a +b (b +c"},
      {[&] { b->Set(); }, " -c )b -b )a -a +b"},
      {[&] { a->Push(), b->Push(), b->PopUntilRemoved(); }, " (b +a (a +b -b )a -a )b -b"},
      {[&] { tree->Pop(), b->PopUntilRemoved(), c->Push(); }, " +c"},
      {[&] { a->Push(), c->Set(); }, " (c +a -a )c"},
  };
  for (const auto& [moves, expected] : frames) {
    moves();
    EXPECT_EQ(Heard(), "");
    app.Frame();
    EXPECT_EQ(Heard(), expected);
  }
  EXPECT_EQ(a->object().name(), "a");
  EXPECT_FALSE(a->enabled());
  EXPECT_TRUE(c->enabled());
}

TEST_F(FlowTest, SomebodyWhoHearsOfAMoveMayMakeAnother) {
  Start(ThreeLinks);
  At("b")->PushImmediate();
  At("b")->onLeave.Once([this] { At("c")->SetImmediate(); });
  tree->PopImmediate();
  EXPECT_EQ(tree->current(), At("c"));

  At("c")->onLeave.Once([this] { At("a")->SetImmediate(); });
  At("b")->SetImmediate();
  EXPECT_EQ(tree->current(), At("a"));
  EXPECT_FALSE(At("b")->enabled());
}

TEST_F(FlowTest, KeysMoveTheFlow) {
  Start(ThreeLinks);
  const auto tester = tree->Attach<FlowTreeTester>();
  tester->flowTree = tree;
  tester->toPush = At("b");
  tester->toPush2 = At("c");
  app.Frame();
  for (const auto& [key, expected] :
       {std::pair{'1', " (a +b"}, {'2', " (b +c"}, {'w', " -c )b"}, {'e', " -b )a -a +c"}, {'q', ""}}) {
    Keyboard::Current().Press(Key(key));
    app.Frame();
    EXPECT_EQ(Heard(), expected);
  }
}

TEST_F(FlowTest, LinksClimbAndGroupsEndTheFlow) {
  Start([](Scene& scene) {
    auto tree = scene.Add<FlowTree>();
    auto group = tree->Named("group").Add<LinkGroup>();
    auto outer = group->Named("outer").Add<Link>();
    outer->Named("skipped").Add<Link>();
    auto yes = group->Named("yes").Add<ConditionBranch>(Condition(true));
    yes->Named("inner").Add<Link>();
    group->Named("childless").Add<ConditionBranch>(Condition(true));
    auto no = group->Named("no").Add<MultiConditionBranch>();
    no->type = MultiConditionBranch::Type::OR;
    no->Named("unreached").Add<Link>();
    auto jump = group->Named("jump").Add<Teleport>();
    group->Named("jumped over").Add<Link>();
    jump->teleportTo = group->Named("last").Add<Link>();
    tree->Named("outside").Add<Link>();
    tree->root = group;
  });
  std::string path;
  while (tree->current()) {
    path += Name(*tree->current()) + " ";
    tree->Next();
    app.Frame();
  }
  EXPECT_EQ(path, "outer yes inner childless no jump last ");
}

TEST_F(FlowTest, ANodeAssetFollowsTheSceneThatHoldsIt) {
  second->Set();  // does nothing, since the asset names no node yet
  Start(ThreeLinks);
  int visits = 0;
  second->onVisit += [&] { ++visits; };
  second->Set();
  app.Frame();
  EXPECT_EQ(visits, 1);

  app.scenes.LoadBeside("Test");
  app.Frame();
  EXPECT_FALSE(second->isCurrent());  // the new scene's node took the asset over
  app.scenes.Unload(tree->scene());
  app.Frame();
  second->Set();
  app.Frame();
  EXPECT_TRUE(second->isCurrent());
  EXPECT_EQ(visits, 2);

  app.scenes.Load("Test");
  app.Frame();
  second->Set();
  app.Frame();
  EXPECT_TRUE(second->isCurrent());
  EXPECT_EQ(visits, 2);  // the handler was dropped with the old scene
}

TEST_F(FlowTest, AListenerAnswersItsNodeWhileEnabled) {
  Start([](Scene& scene) {
    ThreeLinks(scene);
    scene.Named("listener").Add<NodeEventListener>()->node = second;
  });
  const auto ofA = At("a")->Attach<NodeEventListener>();
  const auto ofSecond = tree->scene().root().Find("listener")->Get<NodeEventListener>();
  std::string answers;
  ofA->onSuspend += [&] { answers += "a covered, "; };
  ofA->onResume += [&] { answers += "a back, "; };
  ofSecond->onVisit += [&] { answers += "b there, "; };
  ofSecond->onLeave += [&] { answers += "b gone, "; };

  second->PushImmediate();
  tree->PopImmediate();
  EXPECT_EQ(answers, "a covered, b there, b gone, a back, ");
  ofA->enabled(false);
  second->PushImmediate();
  EXPECT_EQ(answers, "a covered, b there, b gone, a back, b there, ");
}

TEMPLATE(roundFlow, LinkGroup& group) {
  group.Named("setup").Add<Link>();
  group.Named("start").Add<Link>()->nodeObject = second;
}

/// Sets the flow's root in its OnCreate, as the controller of a game does.
class Chooser : public Component {
 public:
  Ref<FlowTree> tree;

 private:
  void OnCreate() override {
    tree->root = Copy(roundFlow, tree->object());
    tree->SetImmediate(tree->root);
    second->Push();
  }
};

TEST_F(FlowTest, ACopiedGroupIsPartOfTheFlowAtOnce) {
  Start([](Scene& scene) {
    auto chooser = scene.Add<Chooser>();
    chooser->tree = scene.Add<FlowTree>();
    chooser->tree->setRootOn = FlowTree::SetRootOn::Manual;
  });
  EXPECT_EQ(tree->current(), At("start"));
  EXPECT_FALSE(At("setup")->enabled());
  tree->Pop();
  app.Frame();
  EXPECT_EQ(tree->current(), At("setup"));
  second->Set();
  second->Next();
  app.Frame();
  EXPECT_FALSE(tree->current());
}

TEST_F(FlowTest, AStateMachineTellsBothSidesOfEachMove) {
  StackStateMachine<const char*> states;
  const auto hear = [this](std::string step) {
    return [=, this](const char* state, const char* other) {
      Hear(step, state + std::string(other ? other : ""));
    };
  };
  states.onEnter += hear("+");
  states.onExit += hear("-");
  states.onResume += hear(")");
  states.onOverride += hear("(");

  const char *a = "a", *b = "b", *c = "c";
  const struct {
    std::function<void()> moves;
    std::string expected;
  } cases[] = {
      {[&] { states.SetState(a), states.SetState(a), states.PushState(nullptr), states.PopState(); }, " +a"},
      {[&] { states.PushState(b); }, " (ab +ba"},
      {[&] { states.SetState(c); }, " -ba )ab -bc +cb"},
      {[&] { states.PushState(a), states.PushState(b), states.PopAllStates(); },
       " (ca +ac (ab +ba -ba )ab -ac )ca"},
  };
  for (const auto& [moves, expected] : cases) {
    moves();
    EXPECT_EQ(Heard(), expected);
  }
  states.PushState(a);
  EXPECT_EQ(states.states(), (std::vector{a, c}));
  states.debugMode = true;
  states.PopState();
  EXPECT_EQ(log, (std::vector<std::string>{"Exitting: char", "Resuming: char"}));
}

}  // namespace Zelmor
