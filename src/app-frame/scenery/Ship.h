#pragma once

#include "app-frame/scenery/Porthole.h"
#include "app-frame/scenery/Puffin.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A room of the ship, seen through its window: the button that leads into it.
class Room : public Button {
 public:
  explicit Room(const std::string& interior);

  void isLocked(bool value);

 private:
  SceneObject& Inside() override { return _view ? *_view : object(); }

  Ref<SceneObject> _view, _padlock;
  Ref<GreyscaleGroup> _grey;
};

/// The learner's ship, 1920 x 1080 canvas units large. Its rigging carries ten pennants: one for each of the
/// given letters, and blank ones for the rest.
class Ship : public Visual {
 public:
  explicit Ship(const std::vector<std::string>& letters);

  Ref<Puffin> puffin;
  Ref<Room> library, friends;
  std::vector<Ref<RoundWindow>> portholes;  ///< The crew looks out of them.

  /// Replaces the pennants.
  void HangLetters(const std::vector<std::string>& letters);
  /// Spins the wheel and has the puffin cheer.
  void SetSail();
  /// The owl sleeps while the library is closed.
  void isLibraryLocked(bool value);

 private:
  void FurnishRooms();

  Ref<SceneObject> _rigging, _wheel, _book, _sleep;
  Ref<SkeletonAnimation> _owl;
};

}  // namespace Tandrel
