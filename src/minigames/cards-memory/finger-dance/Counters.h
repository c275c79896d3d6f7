#pragma once

#include "engine/drawing/Sprite.h"
#include "foundation/Names.h"

namespace Tandrel::FingerDance {

/// A bulb for each entry of the sequence, alight once it has been danced.
class Bulbs : public Component {
 public:
  void Show(int danced, int count);

 private:
  std::vector<Ref<Sprite>> _bulbs;
};

/// A racer's friend in a barrel, whose lamps do the same.
class Barrel : public Component {
 public:
  explicit Barrel(const std::string& friendsFace);

  enum class Mood { Watching, Glad, Ducking };
  Mood mood = Mood::Watching;

  void Show(int danced, int count);

 private:
  void OnFrame() override;

  Ref<Sprite> _friend;
  std::vector<Ref<Sprite>> _glows;  // each with its lamp below it
  float _height = 0;
};

}  // namespace Tandrel::FingerDance
