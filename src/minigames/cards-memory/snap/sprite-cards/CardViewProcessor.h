#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "engine/drawing/Visual.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::Snap {

/// How a card shows its element: by a copy of a template, which becomes the card's first child.
class CardViewProcessor : public Asset {
 public:
  Ref<SceneObject> viewTemplate;
  /// Without these two, views are copied and destroyed.
  std::function<Ref<SceneObject>(const Ref<SceneObject>& viewTemplate)> OnSpawnView;
  std::function<void(const Ref<SceneObject>& view)> OnDespawnView;

  /// The one that it has shown last, until a view is discarded.
  const GameElementRef& gameElement() const { return _gameElement; }
  virtual bool showsPicture() const { return false; }
  void ProcessView(SceneObject& card, GameElementRef gameElement);
  void DiscardView(SceneObject& card);

 private:
  virtual void Fill(SceneObject& view, const SceneObject& card) = 0;
  virtual void Clear(SceneObject& /*view*/) {}

  GameElementRef _gameElement;
};

/// Its views are sprites.
class CardImageViewProcessor : public CardViewProcessor {
 public:
  float preferredImageSizePercentage = .75f;  ///< Of the card's width or height; 1 fills it.

  bool showsPicture() const override { return true; }

 private:
  void Fill(SceneObject& view, const SceneObject& card) override;
  void Clear(SceneObject& view) override;
};

/// Its views are Lumaglyphs, perhaps with delayed cues.
class CardLumaglyphViewProcessor : public CardViewProcessor {
  void Fill(SceneObject& view, const SceneObject& card) override;
};

using CardViewProcessors = std::vector<Ref<CardViewProcessor>>;

/// How one form of the game shows its cards.
class GameConfiguration : public Asset {
 public:
  CardViewProcessors cardViewProcessors;
};

/// Puts what its object shows, such as a view's text, in its place among the card's parts.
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
