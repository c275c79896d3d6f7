#pragma once

#include "minigames/cards-memory/finger-dance/SequenceElement.h"

namespace Tandrel {
class Rope;
}

namespace Tandrel::FingerDance {

/// One player's lanterns, on ropes. They start pulled up out of sight.
class SequenceElementGroup : public Component {
 public:
  const Ref<SceneObject> rigging = Add("Rigging");  ///< Holds all that is pulled up with the lanterns.

  Event<int> onSequenceElementSelected;

  int count() const { return _count; }
  SequenceElement& GetSequenceElement(int elementIndex) const;

  /// Hangs out a lantern for each of the round's targets, at least two and at most `most`. A round without
  /// targets gets `most` lanterns with stars.
  void SetGameElements(const RoundElements& round, int most);
  void SetInteractable(bool value);
  bool isInteractable() const { return _sequenceElements.front()->isInteractable(); }
  void StopAll();
  /// Lets the lanterns down or pulls them up. This runs on real time, so it also works during a pause.
  void SetShown(bool value);
  bool isMoving() const;

 protected:
  explicit SequenceElementGroup(int capacity);

  /// Places and sizes the hook from which a lantern hangs.
  virtual void Hang(SceneObject& hook, int index, int count) const = 0;
  Ref<Rope> AddRope(Vec2 from, Vec2 to, float sag);

 private:
  void HangOut(int count);
  void OnSequenceElementClicked(int elementIndex);

  const Ref<SceneObject> _ropes = rigging->Add("Ropes");
  std::vector<Ref<SequenceElement>> _sequenceElements;
  int _count = 0, _lastClicked = -1;
  double _lastClickedAt = 0;
  bool _isShown = false;
  TweenId _hauling = 0;
};

/// One row across the whole deck.
class Garland : public SequenceElementGroup {
 public:
  Garland();

 private:
  void Hang(SceneObject& hook, int index, int count) const override;

  Ref<Rope> _rope;
};

/// Two rows of two, beside the mast.
class HalfGarland : public SequenceElementGroup {
 public:
  static constexpr int capacity = 4;
  /// `side` is -1 on the left and 1 on the right.
  explicit HalfGarland(float side);

 private:
  void Hang(SceneObject& hook, int index, int count) const override;
};

}  // namespace Tandrel::FingerDance
