#pragma once

#include "engine/core/Scene.h"

namespace Engine {

/// How to make one kind of object; every object that came from a template remembers it.
struct Blueprint {
  std::string name;
  std::function<void(SceneObject&)> build;
};

/// Fills the new object from its blueprint.
Ref<SceneObject> Build(const std::shared_ptr<const Blueprint>& blueprint, const Ref<SceneObject>& object);
/// The template's hidden prototype, whose fields can be read before copying. It is in no scene, so its hooks
/// never run.
SceneObject& PrototypeOf(const std::shared_ptr<const Blueprint>& blueprint);

/// What a plain copy's name ends in.
inline const std::string copySuffix = "(Clone)";

/// Builds another one like `original`, placed and as active as it is, below `parent` or else at the top of
/// the active scene. `prepare` sets what must stand before its first hook runs.
Ref<SceneObject> Copy(const Ref<SceneObject>& original, const Ref<SceneObject>& parent = {},
                      const std::function<void(SceneObject&)>& prepare = {});

template <class T>
  requires std::derived_from<T, Component>
Ref<T> Copy(const Ref<T>& original, const Ref<SceneObject>& parent = {},
            const std::function<void(T&)>& prepare = {}) {
  return Copy(Ref<SceneObject>(original->object()), parent,
              [&](SceneObject& copy) {
                if (prepare) prepare(*copy.Get<T>());
              })
      ->template Get<T>();
}

/// A function that makes one kind of object, with an identity: it can be held, compared, copied. A field
/// that names a template is a `Ref<T>`, and a template converts to one.
///
///   TEMPLATE(card, Card& card) { card.Add<Image>("cat"); }
///
///   scene.Add(card, [](Card& card) { card.word = "cat"; });
///   Copy(card, table->object());
template <class T>
class Template {
 public:
  Template(std::string name, void (*build)(T&))
      : _blueprint(std::make_shared<Blueprint>(
            std::move(name), [build](SceneObject& object) { build(*object.Attach<T>()); })) {}

  template <class U>
    requires std::convertible_to<T*, U*>
  operator Ref<U>() const {
    return prototype().template Get<T>();
  }
  operator Ref<SceneObject>() const { return prototype(); }
  SceneObject& prototype() const { return PrototypeOf(_blueprint); }

  template <class Prepare>
  Ref<T> Build(const Spot& spot, const Prepare& prepare) const {
    Assembly assembly;
    Ref<T> made = Engine::Build(_blueprint, spot.AddObject(_blueprint->name))->template Get<T>();
    prepare(*made);
    return made;
  }

 private:
  std::shared_ptr<const Blueprint> _blueprint;
};

template <class T>
Ref<T> Copy(const Template<T>& made, const Ref<SceneObject>& parent = {},
            const std::function<void(std::type_identity_t<T>&)>& prepare = {}) {
  return Copy(Ref<T>(made), parent, prepare);
}

template <class T>
Ref<T> Spot::Add(const Template<T>& made) const {
  return made.Build(*this, [](T&) {});
}

template <class T, class Prepare>
Ref<T> Spot::Add(const Template<T>& made, const Prepare& prepare) const {
  return made.Build(*this, prepare);
}

/// Defines a template as a function: TEMPLATE(angryMole, Mole& mole) { mole.Add<Image>("mole"); }
#define TEMPLATE(name, parameter)                                                    \
  static void Build_##name(parameter);                                               \
  const decltype(Engine::Template(#name, &Build_##name)) name(#name, &Build_##name); \
  static void Build_##name(parameter)

}  // namespace Engine
