#include "engine/drawing/Skeleton.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/data/JSONNode.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"

namespace Engine {

void PartMovement::Apply(float time, PartPose& pose) const {
  const auto next = std::ranges::lower_bound(keys, time, {}, &Key::time);
  Vec2 value = next == keys.end() ? keys.back().value : next->value;
  if (next != keys.begin() && next != keys.end()) {
    const Key& before = next[-1];
    const float share = (time - before.time) / (next->time - before.time);
    value = Blend(before.value, value, share * share * (3 - 2 * share));
  }
  switch (kind) {
    case Kind::Move: pose.move = value; break;
    case Kind::Turn: pose.turn = value.x; break;
    case Kind::Scale: pose.scale = value; break;
    case Kind::Alpha: pose.alpha = value.x; break;
  }
}

const SkeletonClip& Skeleton::ClipNamed(const std::string& animation) const {
  const auto found = clips.find(animation);
  if (found == clips.end()) throw ArgumentError(name + " has no animation " + animation, "animation");
  return found->second;
}

namespace {

Vec2 ToVector(const JSONNode& pair) { return {float(pair[0].number()), float(pair[1].number())}; }

/// Turns the drawing's points, y down, into the figure's.
class Reader {
 public:
  Reader(std::string name, const JSONNode& figure) {
    _skeleton.name = std::move(name);
    _skeleton.size = ToVector(figure["size"]);
    for (const JSONNode& part : figure["parts"].elements()) AddPart(part);
    for (const auto& [animation, clip] : figure["animations"].members()) {
      _skeleton.clips[animation] = ReadClip(clip);
    }
  }

  SkeletonRef Result() { return std::make_shared<Skeleton>(std::move(_skeleton)); }

 private:
  Vec2 Upright(Vec2 point) const { return {point.x, _skeleton.size.y - point.y}; }

  int Find(const std::string& part) const {
    const auto found = std::ranges::find(_skeleton.parts, part, &Skeleton::Part::name);
    return found == _skeleton.parts.end() ? -1 : int(found - _skeleton.parts.begin());
  }

  void AddPart(const JSONNode& node) {
    Skeleton::Part part{.name = node["name"].text()};
    part.picture = ReadPicture("figures/" + _skeleton.name + "-" + part.name + ".png");
    part.carrier = Find(node["on"].text());
    part.isHidden = node["isHidden"].boolean();
    const JSONNode& area = node["area"];
    const Vec2 size{float(area[2].number()), float(area[3].number())};
    const Vec2 corner = Upright(ToVector(area)) - Vec2{0, size.y}, pivot = Upright(ToVector(node["pivot"]));
    part.pivot = {(pivot.x - corner.x) / size.x, (pivot.y - corner.y) / size.y};
    part.place = part.carrier < 0 ? pivot : pivot - _pivots[part.carrier];
    _pivots.push_back(pivot);
    _skeleton.parts.push_back(std::move(part));
  }

  SkeletonClip ReadClip(const JSONNode& node) const {
    using Kind = PartMovement::Kind;
    SkeletonClip clip{float(node["seconds"].number())};
    for (size_t part = 0; part < _skeleton.parts.size(); ++part) {
      const JSONNode& movements = node[_skeleton.parts[part].name];
      for (const auto& [key, kind] : {std::pair("move", Kind::Move), std::pair("turn", Kind::Turn),
                                      std::pair("scale", Kind::Scale), std::pair("alpha", Kind::Alpha)}) {
        PartMovement movement{part, kind, {}};
        for (const JSONNode& frame : movements[key].elements()) {
          movement.keys.push_back(
              {float(frame[0].number()), {float(frame[1].number()), float(frame[2].number())}});
        }
        if (!movement.keys.empty()) clip.movements.push_back(std::move(movement));
      }
    }
    return clip;
  }

  Skeleton _skeleton;
  std::vector<Vec2> _pivots;
};

struct Skeletons {
  std::map<std::string, SkeletonRef> all;
};

}  // namespace

SkeletonRef FindSkeleton(const std::string& name) {
  if (name.empty()) return nullptr;
  const auto [found, isNew] = RunState<Skeletons>().all.try_emplace(name);
  if (isNew) {
    Guard("skeleton", [&] {
      const std::string file = ReadFile(ContentFile("figures/" + name + ".json"));
      found->second = Reader(name, JSONNode::Parse(file)).Result();
    });
  }
  return found->second;
}

}  // namespace Engine
