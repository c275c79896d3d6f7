#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/drawing/Picture.h"

namespace Engine {

/// How a part of a figure departs from the drawing.
struct PartPose {
  Vec2 move, scale{1, 1};
  float turn = 0;  ///< In degrees.
  float alpha = 1;

  PartPose operator+(const PartPose& b) const {
    return {move + b.move, scale + b.scale, turn + b.turn, alpha + b.alpha};
  }
  PartPose operator-(const PartPose& b) const {
    return {move - b.move, scale - b.scale, turn - b.turn, alpha - b.alpha};
  }
  PartPose operator*(float f) const { return {move * f, scale * f, turn * f, alpha * f}; }
};

/// What one animation does to one part in one way, as values at certain times.
struct PartMovement {
  struct Key {
    float time;
    Vec2 value;
  };
  enum class Kind { Move, Turn, Scale, Alpha };

  size_t part;
  Kind kind;
  std::vector<Key> keys;

  void Apply(float time, PartPose& pose) const;
};

struct SkeletonClip {
  float seconds = 0;
  std::vector<PartMovement> movements;
};

/// A drawn figure in parts, and the animations that it knows. Lengths are in pixels of the drawing, y up.
struct Skeleton {
  struct Part {
    std::string name;
    PictureRef picture;
    Vec2 pivot;  ///< Within its picture.
    Vec2 place;  ///< From the pivot of the part that carries it, or from the lower left corner.
    int carrier = -1;
    bool isHidden = false;  ///< Until an animation shows it.
  };

  std::string name;
  Vec2 size;
  std::vector<Part> parts;  ///< From back to front.
  std::map<std::string, SkeletonClip> clips;

  /// Fails when it has no such animation.
  const SkeletonClip& ClipNamed(const std::string& animation) const;
};

using SkeletonRef = std::shared_ptr<const Skeleton>;

/// The figure of that name in the app's content; one that is missing is logged and shows nothing.
SkeletonRef FindSkeleton(const std::string& name);

}  // namespace Engine
