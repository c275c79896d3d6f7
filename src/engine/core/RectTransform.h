#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// How an object lies in its parent on a canvas.
struct RectTransform {
  Vec2 anchorMin{.5f, .5f}, anchorMax{.5f, .5f}, pivot{.5f, .5f};
  Vec2 anchoredPosition;  ///< From the anchor, or from its place in a row or column.
  /// A size of 0 takes what the content needs. Between two different anchors the size is added to their span.
  Vec2 size;
  Vec2 padding;         ///< Kept free around the children.
  bool pinned = false;  ///< Held by its anchors even in a row or column.
  bool grows = false;   ///< Takes the room that is left in a row or column.

  void CoverParent(float inset = 0) {
    pinned = true;
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    size = {-2 * inset, -2 * inset};
  }
};

}  // namespace Engine
