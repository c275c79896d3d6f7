#pragma once

#include <optional>

#include "minigame/framework/motion/Space.h"
#include "minigame/framework/targets/SpriteGroup.h"

namespace Tandrel {

/// Works out a place for each of some sprite groups.
class SpriteGroupLayout : public Component {
 public:
  using Groups = std::vector<Ref<SpriteGroup>>;

  /// Calls `AutoLayout` in every frame, which moves the active groups below to their places.
  bool isAutoLayout = true;

  const Groups& spriteGroups() const { return _spriteGroups; }
  const std::vector<Vec3>& layoutPositions() const { return _layoutPositions; }
  void SetSpriteGroups(Groups groups);
  void ClearLayout() { SetSpriteGroups({}); }
  void AutoLayout();

  /// Nothing for an index past the last place; the layout's origin for a negative index or an unknown group.
  std::optional<Vec3> GetLayoutPosition(int index, Space space) const;
  std::optional<Vec3> GetLayoutPosition(const Ref<SpriteGroup>& group, Space space) const;
  /// Adds the group to the layout, and returns its place.
  Vec3 GetNextLayoutPosition(const Ref<SpriteGroup>& group, Space space);

 private:
  virtual std::vector<Vec3> CalculatePositions(const Groups& groups) const = 0;
  void OnLateFrame() override;

  Groups _spriteGroups;
  std::vector<Vec3> _layoutPositions;
};

/// Puts the groups side by side, from the layout's origin to the right.
class HorizontalSpriteGroupLayout : public SpriteGroupLayout {
 public:
  Vec2 padding;       ///< Shifts the whole row.
  float spacing = 0;  ///< The gap before each group, the first one too.

 private:
  std::vector<Vec3> CalculatePositions(const Groups& groups) const override;
};

}  // namespace Tandrel
