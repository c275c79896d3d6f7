#pragma once

#include <string>
#include <type_traits>

#include "engine/core/RectTransform.h"
#include "engine/core/Ref.h"

namespace Engine {

class SceneObject;
template <class T>
class Template;

enum class Anchor { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };
using enum Anchor;

/// How `Add` forwards an argument: a string literal as a pointer, or each length would get a template
/// instance of its own.
template <class T>
using HandedOn = std::conditional_t<std::is_same_v<std::decay_t<T>, const char*>, const char*, T&&>;

/// The place for the next child, read from left to right: `hud->At(TopRight).Size(132, 132).Add<Button>()`.
class Spot {
 public:
  explicit Spot(SceneObject& parent);
  Spot(const Spot&);
  ~Spot();

  Spot Named(std::string name) const;
  Spot At(Anchor anchor, Vec2 offset = {}) const;  ///< On a canvas: at one of nine points.
  Spot At(Vec3 position) const;                    ///< In the play field.
  Spot Width(float width) const;
  Spot Height(float height) const;
  Spot Size(float width, float height) const;
  Spot Grow() const;                 ///< Takes the room that is left in a row or column.
  Spot Fill(float inset = 0) const;  ///< Covers the parent.

  /// A new child that carries a T, or one from a template, or one that only marks the place.
  template <class T, class... Args>
  Ref<T> Add(Args&&... args) const;
  template <class T>
  Ref<T> Add(const Template<T>& made) const;
  template <class T, class Prepare>
  Ref<T> Add(const Template<T>& made, const Prepare& prepare) const;
  Ref<SceneObject> Add(std::string name) const;

 private:
  template <class T>
  friend class Template;
  SceneObject& AddObject(const std::string& name) const;
  /// The new object is named after the type, unless the spot has a name.
  SceneObject& AddObjectFor(const std::type_info& type) const;

  SceneObject& _parent;
  std::string _name;
  Vec3 _position;
  RectTransform _rect;
};

/// What scenes, scene objects and components share when a scene is built.
class Builder {
 public:
  Spot Named(std::string name);
  Spot At(Anchor anchor, Vec2 offset = {});
  Spot At(Vec3 position);
  Spot Width(float width);
  Spot Height(float height);
  Spot Size(float width, float height);
  Spot Grow();
  Spot Fill(float inset = 0);

  template <class T, class... Args>
  Ref<T> Add(Args&&... args) {
    return Here().template Add<T>(static_cast<HandedOn<Args>>(args)...);
  }
  template <class T, class... Prepare>
  Ref<T> Add(const Template<T>& made, const Prepare&... prepare) {
    return Here().Add(made, prepare...);
  }
  Ref<SceneObject> Add(std::string name);

  /// Puts a new T on this object itself, not on a child.
  template <class T, class... Args>
  Ref<T> Attach(Args&&... args);
  /// The T that is on this very object, or else a new one.
  template <class T>
  Ref<T> GetOrAttach();

 protected:
  ~Builder() = default;
  virtual SceneObject& Carrier() = 0;
  /// Where children go: the object itself, unless a component keeps them in a part of it.
  virtual SceneObject& Inside() { return Carrier(); }

 private:
  Spot Here();
  /// Notes the builder's object as the one that the next constructed component belongs to.
  SceneObject& ExpectComponent();
};

/// Holds back the hooks of all that is built in its scope, so that fields can be set before any hook runs.
class Assembly {
 public:
  Assembly();
  ~Assembly();
  Assembly(const Assembly&) = delete;
};

}  // namespace Engine
