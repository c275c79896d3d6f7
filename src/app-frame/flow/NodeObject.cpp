#include "app-frame/flow/NodeObject.h"

namespace Zelmor {

void NodeObject::Next() {
  if (named()) named()->Next();
}

void NodeObject::OnDeregistered() {
  for (Event<>* event : {&onVisit, &onLeave, &onResume, &onSuspend}) event->Clear();
}

}  // namespace Zelmor
