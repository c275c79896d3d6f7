#include "minigames/search-shooters/pancakes/Breakfast.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/Moving.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "foundation/movement/Gestures.h"
#include "minigame/ui/actors/OnlyPuffin.h"

namespace Tandrel::DorezEdova {

static constexpr Vec2 plate{4.2f, -4.1f};
static constexpr int highestPile = 12;
static constexpr int behindPancakes = 5, onTable = 21;

Breakfast::Breakfast() {
  const auto view = Add<Canvas>(Layer::Backdrop);
  view->At(Centre).Add<Image>("sunrise", 1500);
  view->At(Centre, {850, 24}).Add<Image>("boat", 92)->Attach<Moving>(afloat);
  view->At(Centre, {0, -400}).Add<Image>("deck-rail", 700);
  At({0, 6.62f}).Add<Sprite>("sun-awning", 3.5f)->order = 50;

  _cook = At({-5.2f, -.95f}).Add<SkeletonAnimation>("walrus", 6.6f);
  _cook->Get<SortingGroup>()->order = behindPancakes;
  _cook->SetAnimation("as-cook", false, 1);
  _cook->SetAnimation("idle", true);
  _puffin = At({2.4f, -2.2f}).Add<Puffin>(3.8f);
  _puffin->Get<SortingGroup>()->order = behindPancakes;
  Add<OnlyPuffin>(_puffin);

  At({0, -5.9f}).Add<Sprite>("gingham-table", 5.2f)->order = onTable - 1;
  At({-4.2f, -4}).Add<Sprite>("jam-blueberry", 1.5f)->order = onTable;
  At(plate).Add<Sprite>("blue-plate", .72f)->order = onTable;
  _spoon = At({-.9f, -3.5f}).Add<SkeletonAnimation>("jam-spoon", 3.3f);
  _spoon->Get<SortingGroup>()->order = onTable;
  _spoon->SetAnimation("loaded", true);
}

void Breakfast::OnEnableModule() {
  Listen(_logic->onTossed, [this] {
    _cook->Act("toss");
    AudioChannel::Play(FindEffect("dorezedova-toss"));
  });
  Listen(_logic->onDiskUp, [this] { _spoon->Act("flick", "loaded"); });
  Listen(_logic->onErrorTarget, [this] { _cook->Act("puzzled"); });
  Listen(_logic->onJammed, [this](Ref<Pancake> pancake) {
    _cook->Act("cheer");
    pancake->StartRoutine(Serve(pancake));
  });
}

Routine Breakfast::Serve(Ref<Pancake> pancake) {
  const Vec2 top = plate + Vec2{.06f * (_piled % 2), .3f + .22f * _piled};
  co_await pancake->DropTo(top);
  AudioChannel::Play(FindEffect("dorezedova-plate"));
  _puffin->Cheer();
  if (_piled < highestPile) {
    ++_piled;
    const auto piled = At(top).Add<Sprite>("pancake-side", .36f);
    piled->order = onTable;
    Gestures::Bump(piled->object(), .4f, .15f);
  }
  _logic->targets->Despawn(pancake);
}

}  // namespace Tandrel::DorezEdova
