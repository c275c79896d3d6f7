#include "engine/drawing/SkeletonAnimation.h"

#include "engine/core/Time.h"
#include "engine/drawing/Sprite.h"

namespace Engine {

static constexpr float changeover = .15f;  // seconds from one animation's pose to the next one's

SkeletonAnimation::SkeletonAnimation(const std::string& skeleton, float height) {
  Attach<SortingGroup>();
  rect().size.y = height;
  this->skeleton(skeleton);
}

void SkeletonAnimation::skeleton(const std::string& name) {
  if (_parts) _parts->Destroy();
  _skeleton = FindSkeleton(name);
  _visuals.clear();
  _tracks.clear();
  if (!_skeleton) return;
  _parts = Add("Parts");
  for (const Skeleton::Part& part : _skeleton->parts) {
    SceneObject& carrier = part.carrier < 0 ? *_parts : _visuals[part.carrier]->object();
    const Ref<Sprite> sprite = carrier.At(Vec3(part.place))
                                   .Named(part.name)
                                   .Add<Sprite>(part.picture, part.picture->area.Height(), part.pivot);
    sprite->order = int(_visuals.size());
    _visuals.push_back(sprite);
  }
  _poses = _posesBefore = std::vector<PartPose>(_visuals.size());
  _sinceChange = changeover;
  if (!object().isOnCanvas()) {
    const float height = std::as_const(*this).rect().size.y;
    const Vec2 size = _skeleton->size;
    object().bounds = Rect::Around({}, height > 0 ? size * (height / size.y) : size / 100);
  }
  Pose();
}

void SkeletonAnimation::SetAnimation(const std::string& animation, bool loops, int track) {
  ClearTrack(track);
  AddAnimation(animation, loops, track);
}

void SkeletonAnimation::AddAnimation(const std::string& animation, bool loops, int track) {
  if (!_skeleton) return;
  const SkeletonClip& clip = _skeleton->ClipNamed(animation);
  if (size_t(track) >= _tracks.size()) _tracks.resize(track + 1);
  std::vector<Entry>& entries = _tracks[track].entries;
  entries.push_back({animation, &clip, loops});
  if (entries.size() == 1 || entries.front().isOver()) Start(track, entries.size() - 1);
}

void SkeletonAnimation::ClearTrack(int track) {
  if (size_t(track) < _tracks.size()) _tracks[track].entries.clear();
}

const std::string& SkeletonAnimation::animation(int track) const {
  static const std::string none;
  const bool isThere = size_t(track) < _tracks.size() && !_tracks[track].entries.empty();
  return isThere ? _tracks[track].entries.front().animation : none;
}

void SkeletonAnimation::Start(int track, size_t entry) {
  std::vector<Entry>& entries = _tracks[track].entries;
  entries.erase(entries.begin(), entries.begin() + entry);
  if (track > 0) return;
  _posesBefore = _poses;
  _sinceChange = 0;
}

bool SkeletonAnimation::Advance(int track, float seconds) {
  std::vector<Entry>& entries = _tracks[track].entries;
  if (entries.empty() || entries.front().isOver()) return false;
  Entry& playing = entries.front();
  playing.time += seconds;
  const float length = playing.clip->seconds;
  if (playing.time < length) return false;
  if (entries.size() > 1) {
    Start(track, 1);
  } else if (playing.loops) {
    playing.time = length > 0 ? std::fmod(playing.time, length) : 0;
  }
  return true;
}

void SkeletonAnimation::OnFrame() {
  if (!_skeleton) return;
  const float seconds = Time::delta() * timeScale;
  std::vector<std::pair<int, std::string>> completed;
  for (int track = 0; track < int(_tracks.size()); ++track) {
    const std::string playing = animation(track);
    if (Advance(track, seconds)) completed.emplace_back(track, playing);
  }
  _sinceChange += seconds;
  Pose();
  for (const auto& [track, animation] : completed) onComplete(track, animation);
}

void SkeletonAnimation::Pose() {
  std::vector<PartPose> poses(_visuals.size());
  for (size_t i = 0; i < poses.size(); ++i) poses[i].alpha = _skeleton->parts[i].isHidden ? 0 : 1;
  for (const Track& track : _tracks) {
    if (track.entries.empty()) continue;
    const Entry& playing = track.entries.front();
    for (const PartMovement& movement : playing.clip->movements) {
      movement.Apply(playing.time, poses[movement.part]);
    }
  }
  const float share = Clamp01(_sinceChange / changeover);
  for (size_t i = 0; i < poses.size(); ++i) {
    PartPose& pose = poses[i];
    if (share < 1) pose = Blend(_posesBefore[i], pose, share);
    SceneObject& part = _visuals[i]->object();
    part.localPosition(Vec3(_skeleton->parts[i].place + pose.move));
    part.localAngles({0, 0, pose.turn});
    part.localScale({pose.scale.x, pose.scale.y, 1});
    _visuals[i]->color = color.Alpha(pose.alpha);
  }
  _poses = std::move(poses);
  Fit();
}

void SkeletonAnimation::Fit() {
  if (!_skeleton) return;
  const Rect& area = object().bounds;
  _parts->localPosition(Vec3(area.min));
  _parts->localScale(area.Height() / _skeleton->size.y);
}

Vec2 SkeletonAnimation::Measure(float) const {
  if (!_skeleton) return {};
  const float height = rect().size.y > 0 ? rect().size.y : _skeleton->size.y;
  return _skeleton->size * (height / _skeleton->size.y);
}

bool SkeletonAnimation::Arrange() {
  Fit();
  return true;
}

}  // namespace Engine
