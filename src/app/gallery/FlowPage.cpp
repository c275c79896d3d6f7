#include "app-frame/flow/Branch.h"
#include "app-frame/flow/FlowTreeTester.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/Toggle.h"

using namespace Tandrel;

static const AssetOf<BoolVariable> isStormy("Gallery storm");

/// A voyage round and round. Its places bear the names of their pictures.
GALLERY_PAGE(Flow, "world-map") {
  const Ref<FlowTree> voyage = page.Add<FlowTree>();
  voyage->setRootOn = FlowTree::SetRootOn::OnFirstFrame;
  const Ref<Link> rest = voyage->Named("sleeping-face").Add<Link>();
  voyage->root = voyage->Named("anchor").Add<Link>();
  const Ref<Branch> storm = voyage->Named("storm").Add<ConditionBranch>(Condition(isStormy));
  storm->Named("cloud-with-lightning-and-rain").Add<Link>();
  voyage->Named("desert-island").Add<Link>();
  voyage->Named("home").Add<Teleport>()->teleportTo = voyage->root;

  const Ref<Image> view = page.Card("Voyage")->Add<Image>("anchor", 400);
  const auto look = [=](const Node& node) { view->picture(FindPicture(node.id)); };
  for (const Ref<Link>& place : voyage->GetAllBelow<Link>()) place->id = place->object().name();
  voyage->onVisitNode += {view, look};
  voyage->onResumeNode += {view, look};

  const Ref<Column> card = page.Card("Orders");
  card->Add<Toggle>("A storm is coming", isStormy->value())->onValueChanged +=
      [](bool isOn) { isStormy->value(isOn); };
  card->Add<Button>("Sail on")->onClicked += {voyage, &FlowTree::Next};
  card->Add<Button>("Rest", Theme::secondary)->onClicked += {rest, &Link::Push};
  card->Add<Button>("Get up", Theme::secondary)->onClicked += {rest, &Link::PopUntilRemoved};

  const Ref<FlowTreeTester> keys = voyage->Attach<FlowTreeTester>();
  keys->flowTree = voyage;
  keys->toPush = rest;
  keys->toPush2 = voyage->root;
}
