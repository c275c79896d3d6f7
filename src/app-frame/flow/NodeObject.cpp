#include "app-frame/flow/NodeObject.h"

namespace Zelmor {

void NodeObject::Next() {
  if (_node) _node->Next();
}

void NodeObject::Clear(Ref<Node> node) {
  if (_node != node) return;
  _node = nullptr;
  for (Event<>* event : {&onVisit, &onLeave, &onResume, &onSuspend}) event->Clear();
}

}  // namespace Zelmor
