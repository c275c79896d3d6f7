#include "foundation/events/GameEvent.h"

#include "engine/test/TestApp.h"

namespace Zelmor {

class GameEventTest : public TestApp {
 protected:
  /// Raises the event and returns who heard it.
  std::string Raise() {
    heard.clear();
    event->Raise(7);
    return heard;
  }

  static inline std::string heard;
  static inline const AssetOf<IntGameEvent> event{"Event"};
};

TEST_F(GameEventTest, CallsTheLatestListenerFirstHoweverManyLeaveMeanwhile) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    for (const char* name : {"a", "b", "c", "d"}) {
      auto listener = scene.Named(name).Add<IntGameEventListener>();
      listener->gameEvent = event;
      listener->response += [=](int value) { heard += name + std::to_string(value); };
    }
  });
  event->onRaise += [](int value) { heard += "!" + std::to_string(value); };
  const auto listener = [&](const char* name) {
    return scene->root().Find(name)->Get<IntGameEventListener>();
  };
  EXPECT_EQ(Raise(), "d7c7b7a7!7");

  listener("a")->enabled(false);
  listener("a")->enabled(true);
  EXPECT_EQ(Raise(), "a7d7c7b7!7");

  const Ref<Scene> leaving = scene;
  listener("d")->response += [=] {
    for (const char* name : {"a", "c", "d"}) leaving->root().Find(name)->SetActive(false);
  };
  EXPECT_EQ(Raise(), "a7d7b7!7");
  EXPECT_EQ(Raise(), "b7!7");
}

}  // namespace Zelmor
