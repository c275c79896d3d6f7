#pragma once

#include "minigames/search-shooters/i-spy/DOvaEnvironment.h"

namespace Tandrel::DOva {

/// The chameleon's room, built from flat drawings like a paper theatre, with three views and other things in
/// each game. The floor lies at y = 0 and the back wall at z = 0; the room is on the side of -z.
class TreeHouse : public DOvaEnvironment {
 public:
  static constexpr float fieldOfView = 40;  ///< That of the camera for which the views are laid out.

  TreeHouse();

 private:
  void AddShell();
  void AddFurniture();
  /// `places` are twelve points on which things stand. A beginner gets the first eight.
  void AddView(Vec3 position, Vec3 angles, Vec3 perch, const std::vector<Vec3>& places);
};

}  // namespace Tandrel::DOva
