#pragma once

#include "engine/drawing/Sprite.h"
#include "foundation/Names.h"

namespace Tandrel::FingerDance {

/// Shows the progress through the sequence: a bulb for each entry, lit once the child has touched that
/// lantern.
class Bulbs : public Component {
 public:
  void Show(int danced, int count);

 private:
  std::vector<Ref<Sprite>> _bulbs;
};

/// One player's animal in the race, sitting in a barrel. Lamps on the barrel show that player's progress
/// through the sequence.
class Barrel : public Component {
 public:
  explicit Barrel(const std::string& animalPicture);

  enum class Mood { Watching, Glad, Ducking };
  Mood mood = Mood::Watching;

  void Show(int danced, int count);

 private:
  void OnFrame() override;

  Ref<Sprite> _animal;
  std::vector<Ref<Sprite>> _glows;  // each has its lamp as a child
  float _height = 0;
};

}  // namespace Tandrel::FingerDance
