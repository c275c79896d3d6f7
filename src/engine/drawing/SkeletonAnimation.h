#pragma once

#include "engine/drawing/Skeleton.h"
#include "engine/drawing/Visual.h"

namespace Engine {

/// Shows a drawn figure and moves its parts, in the play field and on a canvas. Its parts are sprites below
/// it, sorted as one.
class SkeletonAnimation : public Visual {
 public:
  SkeletonAnimation() : SkeletonAnimation("") {}
  /// A height of 0 takes the drawing's own.
  explicit SkeletonAnimation(const std::string& skeleton, float height = 0);

  float timeScale = 1;
  /// The track and the animation, each time that one reaches its end.
  Event<int, std::string> onComplete;

  const SkeletonRef& skeleton() const { return _skeleton; }
  /// Shows another figure, as it is drawn.
  void skeleton(const std::string& name);

  /// Plays at once. Where several tracks move the same part, the higher one counts. At its end an animation
  /// keeps its last pose.
  void SetAnimation(const std::string& animation, bool loops = false, int track = 0);
  /// Plays when what plays on the track, and waits there, has come to its end.
  void AddAnimation(const std::string& animation, bool loops = false, int track = 0);
  void ClearTrack(int track);
  /// What plays there, or stands still at its end; or "".
  const std::string& animation(int track = 0) const;

  Vec2 Measure(float width) const override;
  bool Arrange() override;

 private:
  struct Entry {
    std::string animation;
    const SkeletonClip* clip;
    bool loops;
    float time = 0;
    bool isOver() const { return !loops && time >= clip->seconds; }
  };
  struct Track {
    std::vector<Entry> entries;  // the first one plays, the others wait
  };

  void OnFrame() override;
  /// Goes on to one that has waited.
  void Start(int track, size_t entry);
  /// Whether the animation has come to its end.
  bool Advance(int track, float seconds);
  void Pose();
  void Fit();

  SkeletonRef _skeleton;
  Ref<SceneObject> _parts;
  std::vector<Ref<Visual>> _visuals;
  std::vector<Track> _tracks;
  std::vector<PartPose> _poses, _posesBefore;
  float _sinceChange = 0;
};

}  // namespace Engine
