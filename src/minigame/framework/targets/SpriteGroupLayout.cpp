#include "minigame/framework/targets/SpriteGroupLayout.h"

#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

void SpriteGroupLayout::SetSpriteGroups(Groups groups) {
  _layoutPositions = CalculatePositions(groups);
  _spriteGroups = std::move(groups);
}

void SpriteGroupLayout::OnLateFrame() {
  if (isAutoLayout) AutoLayout();
}

void SpriteGroupLayout::AutoLayout() {
  Groups groups = GetAllBelow<SpriteGroup>();
  std::erase_if(groups, [](const Ref<SpriteGroup>& group) { return !group->object().activeInHierarchy(); });
  SetSpriteGroups(groups);
  for (size_t i = 0; i < groups.size(); ++i) groups[i]->object().localPosition(_layoutPositions[i]);
}

std::optional<Vec3> SpriteGroupLayout::GetLayoutPosition(int index, Space space) const {
  if (index >= int(_layoutPositions.size())) return {};
  const Vec3 place = index < 0 ? Vec3() : _layoutPositions[index];
  return space == Space::World ? object().ToWorld() * place : place;
}

std::optional<Vec3> SpriteGroupLayout::GetLayoutPosition(const Ref<SpriteGroup>& group, Space space) const {
  return GetLayoutPosition(IndexOf(_spriteGroups, group), space);
}

Vec3 SpriteGroupLayout::GetNextLayoutPosition(const Ref<SpriteGroup>& group, Space space) {
  Groups groups = _spriteGroups;
  groups.push_back(group);
  SetSpriteGroups(groups);
  return *GetLayoutPosition(int(groups.size()) - 1, space);
}

std::vector<Vec3> HorizontalSpriteGroupLayout::CalculatePositions(const Groups& groups) const {
  const float ownScale = object().lossyScale().x;
  std::vector<Vec3> places;
  float edge = padding.x;
  for (const Ref<SpriteGroup>& group : groups) {
    const float width =
        ownScale == 0 ? 0 : group->size().x * std::abs(group->object().lossyScale().x / ownScale);
    places.emplace_back(edge + spacing + width / 2, padding.y);
    edge += spacing + width;
  }
  return places;
}

}  // namespace Tandrel
