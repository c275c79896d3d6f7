#include "app-frame/flow/Branch.h"
#include "app-frame/flow/FlowTreeTester.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {

static const AssetOf<BoolVariable> rain("Gallery rain");

namespace {

/// Shows the flow's stack: the suspended nodes, and the current one on the right.
class StackView : public Row {
 public:
  void Push(Node& node) { _pictures.push_back(Add<Image>(node.id, 130)); }
  void Pop() {
    _pictures.back()->object().Destroy();
    _pictures.pop_back();
  }

 private:
  std::vector<Ref<Image>> _pictures;
};

template <class T, class... Args>
Ref<T> AddNode(Component& parent, const char* picture, Args&&... args) {
  const Ref<T> node =
      parent.Named(picture).Add<Row>(Theme::field)->template Attach<T>(std::forward<Args>(args)...);
  node->id = picture;
  return node;
}

void AddSteps(Component& parent, std::initializer_list<const char*> pictures) {
  for (const char* picture : pictures) AddNode<Link>(parent, picture)->Add<Image>(picture, 100);
}

template <class T, class... Args>
void AddGroup(Component& parent, const char* picture, std::initializer_list<const char*> steps,
              Args&&... args) {
  const Ref<T> group = AddNode<T>(parent, picture, std::forward<Args>(args)...);
  AddSteps(*group, steps);
  group->At(TopLeft, {-48, 48}).template Add<Image>(picture, 80);
}

}  // namespace

GALLERY_PAGE(Flow, "world-map") {
  const Ref<Column> card = page.Card("A day at sea");
  const Ref<FlowTree> tree = card->Attach<FlowTree>();
  tree->setRootOn = FlowTree::SetRootOn::OnFirstFrame;
  const Ref<Row> day = card->Add<Row>();
  AddSteps(*day, {"sunrise"});
  tree->root = day->GetBelow<Node>();
  AddGroup<ConditionBranch>(*day, "cloud-with-rain", {"umbrella"}, BoolReference(rain));
  AddSteps(*day, {"sailboat", "anchor"});
  const Ref<Teleport> again = AddNode<Teleport>(*day, "repeat-button");
  again->Add<Image>("repeat-button", 100);
  again->teleportTo = tree->root;
  AddGroup<LinkGroup>(*card, "zzz", {"crescent-moon", "unicorn", "rocket"});
  card->Add<Label>("The stack", Theme::heading);
  const Ref<StackView> stack = card->Add<StackView>();

  const Ref<Column> moves = page.Card("Moves");
  const Ref<Row> ways = moves->Add<Row>();
  ways->Attach<ToggleGroup>();
  ways->Add<Tab>("Set")->isOn(true);
  const Ref<Tab> pushes = ways->Add<Tab>("Push");
  for (const Ref<Node>& node : tree->GetAllBelow<Node>()) {
    node->Attach<Button>()->onClicked += {node, [=] {
                                            if (pushes->isOn()) {
                                              node->Push();
                                            } else {
                                              node->Set();
                                            }
                                          }};
  }
  moves->Add<Button>("Next")->onClicked += {tree, &FlowTree::Next};
  moves->Add<Button>("Pop", Theme::secondary)->onClicked += {tree, &FlowTree::Pop};

  moves->Add<Toggle>("It rains", rain->value())->onValueChanged += [](bool isOn) { rain->value(isOn); };
  const Ref<Notes> notes = moves->Add<Notes>(6);
  const auto tell = [=](const char* what, const Surface& surface) {
    return [=, &surface](Node& node) {
      notes->Write(what + node.id);
      node.Get<Panel>()->surface = surface;
    };
  };
  tree->onVisitNode += {stack, &StackView::Push};
  tree->onLeaveNode += {stack, &StackView::Pop};
  tree->onVisitNode += {notes, tell("Visits ", Theme::spoken)};
  tree->onLeaveNode += {notes, tell("Leaves ", Theme::field)};
  tree->onSuspendNode += {notes, tell("Suspends ", Theme::fieldInUse)};
  tree->onResumeNode += {notes, tell("Resumes ", Theme::spoken)};

  const Ref<FlowTreeTester> keys = tree->Attach<FlowTreeTester>();
  keys->flowTree = tree;
  keys->toPush = tree->GetBelow<LinkGroup>();
  keys->toPush2 = tree->root;
}

}  // namespace Tandrel
