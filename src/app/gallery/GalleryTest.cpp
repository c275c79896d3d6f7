#include "app/scenery/Porthole.h"
#include "engine/core/Random.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/test/TestApp.h"

namespace Tandrel {

class GalleryTest : public TestApp {
 protected:
  /// Three fingers tap and drag anywhere but on the way back.
  void Scrabble(int times) {
    const View view = View::Current();
    for (; times > 0; --times) {
      const int finger = Random::Range(0, 3);
      const Vec2 place = view.pixels * Vec2{Random::Range(.12f, 1.f), Random::Value()};
      Pointers::Current().Press(finger, place);
      Run(Random::Range(0.f, .1f));
      if (Random::Range(0, 2))
        Pointers::Current().Move(finger, place + Vec2{Random::Range(-200.f, 200.f), 0});
      Run(Random::Range(0.f, .1f));
      if (Random::Range(0, 4)) Pointers::Current().Release(finger, place);
    }
    for (const int finger : {0, 1, 2}) Pointers::Current().Release(finger, {});
    Run(1);
  }
};

TEST_F(GalleryTest, PagesStandWildFingers) {
  const size_t pages = Play("Gallery")->root().GetAllBelow<Porthole>().size();
  for (size_t page = 0; page < pages; ++page) {
    const Ref<Porthole> way = Play("Gallery")->root().GetAllBelow<Porthole>()[page];
    if (way->label->text() == "Tools") continue;  // logs errors and opens a browser
    way->Click();
    Run(.5f);
    Scrabble(100);
  }
}

}  // namespace Tandrel
