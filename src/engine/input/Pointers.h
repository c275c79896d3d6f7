#pragma once

#include <memory>
#include <vector>

#include "engine/input/Pointer.h"

namespace Engine {

class Component;

/// The fingers on the screen. What the window tells between two frames reaches the scene in the next one.
class Pointers {
 public:
  static Pointers& Current();
  ~Pointers();

  /// `finger` is any number that tells it from the others while it's down.
  void Press(int64_t finger, Vec2 position) { _news.push_back({News::Press, finger, position}); }
  void Move(int64_t finger, Vec2 position) { _news.push_back({News::Move, finger, position}); }
  void Release(int64_t finger, Vec2 position) { _news.push_back({News::Release, finger, position}); }
  /// The mouse wheel drags what lies under it, so far in the world.
  void Roll(Vec2 position, float up) { _news.push_back({News::Roll, 0, position, up}); }
  void TellScene();

  /// The first finger, or the mouse; also while it's up.
  Pointer& primary() { return Record(0); }
  bool takesSeveral = true;  ///< Else a second finger isn't felt.

  /// A press and a release in the middle of something, a frame apart.
  static void Tap(const Component& target) { Tap(MiddleOf(target)); }
  static void Tap(Vec2 world);
  static Vec2 MiddleOf(const Component& target);

 private:
  struct News {
    enum Kind { Press, Move, Release, Roll } kind;
    int64_t finger;
    Vec2 position;
    float up = 0;
  };

  Pointer& Record(size_t id);
  Pointer* Find(int64_t finger);
  void Roll(const News& news);
  void Press(const News& news);
  void Drag(Pointer& pointer, Vec2 before);
  void Release(Pointer& pointer);

  std::vector<News> _news;
  std::vector<std::unique_ptr<Pointer>> _pointers;
};

}  // namespace Engine
