#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "engine/drawing/Visual.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::Snap {

/// Shows an element on a card with a view: a copy of `viewTemplate`, which becomes the card's first child.
class CardViewProcessor : public Asset {
 public:
  Ref<SceneObject> viewTemplate;
  /// `SnapSpawner` sets these two to pool the views. While they are empty, views are copied and destroyed.
  std::function<Ref<SceneObject>(const Ref<SceneObject>& viewTemplate)> OnSpawnView;
  std::function<void(const Ref<SceneObject>& view)> OnDespawnView;

  /// The element of the latest view; empty after `DiscardView`.
  const GameElementRef& gameElement() const { return _gameElement; }
  virtual bool showsPicture() const { return false; }
  void ProcessView(SceneObject& card, GameElementRef gameElement);
  void DiscardView(SceneObject& card);

 private:
  virtual void Fill(SceneObject& view, const SceneObject& card) = 0;
  virtual void Clear(SceneObject& /*view*/) {}

  GameElementRef _gameElement;
};

/// Shows an element's picture. The view template must be a `Sprite`.
class CardImageViewProcessor : public CardViewProcessor {
 public:
  float preferredImageSizePercentage = .75f;  ///< The share of the card's size that a picture may fill.

  bool showsPicture() const override { return true; }

 private:
  void Fill(SceneObject& view, const SceneObject& card) override;
  void Clear(SceneObject& view) override;
};

/// Shows an element's word, shrunk to fit the card. The view template must hold a `Lumaglyph`; if that has a
/// `DelayedLumaglyph`, the cues fade in late.
class CardLumaglyphViewProcessor : public CardViewProcessor {
  void Fill(SceneObject& view, const SceneObject& card) override;
};

using CardViewProcessors = std::vector<Ref<CardViewProcessor>>;

/// How one form of the game shows its cards.
class GameConfiguration : public Asset {
 public:
  CardViewProcessors cardViewProcessors;
};

/// Sets the drawing layer and order of the `Visual` on its object, such as a view's text.
class MeshRendererSortingSettingsSetter : public Component {
 public:
  Layer sortingLayer = Layer::Field;
  int orderInLayer = 0;
  bool applySettingsOnAwake = true;

  void ApplySettings();

 private:
  void OnCreate() override;
};

}  // namespace Tandrel::Snap
