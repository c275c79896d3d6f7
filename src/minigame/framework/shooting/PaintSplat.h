#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/collections/CollectionAsset.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {

/// A blot of paint in one of a few shapes, at any angle. It stays until a `PaintSplatCleaner` takes it away.
class PaintSplat : public Sprite, public ISpawnable {
 public:
  explicit PaintSplat(float height = 1.7f) : Sprite("splat-1", height) { takesTouch = false; }

  std::vector<std::string> splatSprites{"splat-1", "splat-2", "splat-3"};
  Ref<Spawner> spawner;  ///< The spawner to which the cleaner returns the splat.

  /// Puts the splat on top of earlier ones: on `surface`, or on the ground if that is empty. On a surface it
  /// moves and fades with it, and goes when the surface is switched off. On a panel it is clipped to the
  /// panel's shape and lies below the panel's text; on a sprite it shows only inside the cutouts of its
  /// sorting group.
  void Splat(Vec3 position, const Ref<Visual>& surface, Color paint);
  void Copy(const SceneObject& original) override;
  void Draw(Painter& painter) const override;

 private:
  void OnLateFrame() override;
  void OnDeactivated() override { SetActive(false); }

  const Ref<CanvasGroup> _fade = Attach<CanvasGroup>();
  Ref<Visual> _surface;
};

/// All splats that have not begun to fade, the oldest first.
using PaintSplatQueue = RuntimeQueue<Ref<PaintSplat>>;
inline const AssetOf<PaintSplatQueue> paintSplatQueue("PaintSplatQueue");
/// The spawner of the standard splat.
extern const AssetOf<SimpleSpawner> paintSplats;

/// Fades the oldest splats away whenever there are too many.
class PaintSplatCleaner : public Component {
 public:
  int maxSplatsOnQueue = 5;
  float fadeSpeed = 5;  ///< A fade lasts a second divided by this.

  void CleanSplat();
  void CleanSplats();

 private:
  void OnFrame() override;
  void OnDestroyed() override { paintSplatQueue->items.clear(); }
  Routine Fade(Ref<PaintSplat> splat);
};

}  // namespace Tandrel
