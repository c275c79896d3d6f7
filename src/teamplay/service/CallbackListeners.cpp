#include "teamplay/service/CallbackListeners.h"

#include "engine/core/App.h"

namespace Tandrel::Multiplayer {

std::vector<Ref<ServiceCallbacksListener>>& CallbackTargets() {
  return RunState<std::vector<Ref<ServiceCallbacksListener>>>();
}

void ServiceCallbacksListener::AddCallbackTarget() {
  if (!std::ranges::count(CallbackTargets(), Ref(this))) CallbackTargets().push_back(this);
}

void ServiceCallbacksListener::RemoveCallbackTarget() { std::erase(CallbackTargets(), Ref(this)); }

void NetworkCallbacksListener::AddCallbackTarget() {
  for (ServiceCallbacksListener* listener : all()) listener->AddCallbackTarget();
}

void NetworkCallbacksListener::RemoveCallbackTarget() {
  for (ServiceCallbacksListener* listener : all()) listener->RemoveCallbackTarget();
}

}  // namespace Tandrel::Multiplayer
