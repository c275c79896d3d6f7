#pragma once

#include "app-frame/flow/FlowTree.h"
#include "engine/input/Keyboard.h"

namespace Zelmor {

/// Moves a flow from the keyboard, for developers who try it out.
class FlowTreeTester : public Component {
 public:
  Ref<FlowTree> flowTree;
  Ref<Node> toPush, toPush2;

 private:
  void OnFrame() override {
    const auto wentDown = [](char key) { return Keyboard::Current().wentDown(Key(key)); };
    if (wentDown('1')) flowTree->Push(toPush);
    if (wentDown('2')) flowTree->Push(toPush2);
    if (wentDown('q')) flowTree->PopUntilRemoved(toPush);
    if (wentDown('w')) flowTree->Pop();
    if (wentDown('e')) flowTree->Next();
  }
};

}  // namespace Zelmor
