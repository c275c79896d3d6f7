#include "app-frame/mornel/ComponentSingleton.h"

namespace Mornel {

namespace {

/// Keeps an empty scene beside the others, so that new objects have a place to go while no other is loaded.
class ProxySceneSingleton : public ComponentSingleton<ProxySceneSingleton> {
 private:
  void OnEnabled() override {
    ComponentSingleton::OnEnabled();
    OnFrame();
  }
  void OnFrame() override {
    if (!_proxyScene) _proxyScene = App::Current().scenes.Create("ProxySceneSingleton");
  }

  Ref<Scene> _proxyScene;
};

const AtStart start(AtStart::When::AfterFirstScene, [] { ProxySceneSingleton::instance(); });

}  // namespace

}  // namespace Mornel
