#pragma once

#include "engine/drawing/Visual.h"

namespace Engine {

/// How an effect looks and flies. Lengths are in units of the world, wherever its object stands.
struct ParticleStyle {
  enum class Form { Disc, Paper, Star };
  Form form = Form::Disc;
  std::vector<Color> colors{white};
  float size = .2f;
  float growth = 1;   ///< How many times larger a particle is at the end of its life.
  int count = 20;     ///< The particles of one burst; of an endless stream, those of each second.
  float seconds = 0;  ///< The time over which they start; 0: all at once.
  bool isEndless = false;
  float life = 1;  ///< The life of each particle, in seconds.
  float speed = 3;
  float spread = 360;  ///< Degrees around the object's up direction.
  float gravity = 0;
  float drag = 2;  ///< Takes that share of the speed each second.
};

/// Styles that all scenes share.
namespace ParticleStyles {
extern const ParticleStyle sparkle;   ///< Something went right here.
extern const ParticleStyle confetti;  ///< Something is finished: a shower from above the middle.
extern const ParticleStyle puff;      ///< Something landed, or is gone.
extern const ParticleStyle dust;      ///< Behind feet that run; goes on until it's stopped.
extern const ParticleStyle firework;
}  // namespace ParticleStyles

/// A burst or a stream of small things. They stay where they are when their object moves on.
class Particles : public Visual {
 public:
  explicit Particles(const ParticleStyle& style) : style(style) {}
  ParticleStyle style;
  float startDelay = 0;

  void Play(bool withChildren = true);
  /// Stops making particles; those in flight live out their time.
  void Stop(bool withChildren = true);
  /// Whether any particles are in flight or still to come.
  bool isAlive() const { return _isPlaying || !_particles.empty(); }

  void Draw(Painter& painter) const override;

 private:
  struct Particle {
    Vec3 start, velocity;
    Vec3 turn;  // degrees a second
    Color color;
    float size, age;
  };

  void OnFrame() override;
  void OnDeactivated() override;
  void Emit();

  std::vector<Particle> _particles;
  bool _isPlaying = false;
  float _time = 0;
  int _emitted = 0;
};

}  // namespace Engine
