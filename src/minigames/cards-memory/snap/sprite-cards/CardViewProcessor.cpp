#include "minigames/cards-memory/snap/sprite-cards/CardViewProcessor.h"

#include <algorithm>

#include "engine/core/Template.h"
#include "engine/drawing/Sprite.h"
#include "literacy/lumaglyph/DelayedLumaglyph.h"
#include "literacy/lumaglyph/Lumaglyph.h"

namespace Tandrel::Snap {

void CardViewProcessor::ProcessView(SceneObject& card, GameElementRef gameElement) {
  _gameElement = std::move(gameElement);
  const Ref<SceneObject> view = OnSpawnView ? OnSpawnView(viewTemplate) : Copy(viewTemplate);
  view->SetParent(card, false);
  view->SetFirst();
  Fill(*view, card);
}

void CardViewProcessor::DiscardView(SceneObject& card) {
  _gameElement = nullptr;
  if (card.children().empty()) return;
  const Ref<SceneObject> view = *card.children().front();
  Clear(*view);
  if (OnDespawnView) {
    OnDespawnView(view);
  } else {
    view->Destroy();
  }
}

void CardImageViewProcessor::Fill(SceneObject& view, const SceneObject& card) {
  const Ref<Sprite> sprite = view.Get<Sprite>();
  sprite->picture(gameElement()->image);
  sprite->color = gameElement()->imageColor;
  if (!sprite->picture()) return;
  const Vec2 room = card.Get<Sprite>()->size() * preferredImageSizePercentage;
  view.localScale(std::min(room.x / sprite->size().x, room.y / sprite->size().y));
}

void CardImageViewProcessor::Clear(SceneObject& view) { view.Get<Sprite>()->picture(PictureRef()); }

void CardLumaglyphViewProcessor::Fill(SceneObject& view, const SceneObject& card) {
  constexpr float widestShareOfCard = .8f;
  const Ref<Lumaglyph> word = view.GetBelow<Lumaglyph>();
  word->gPCText(gameElement()->gPCText);
  word->Refresh();
  view.localScale(std::min(1.f, card.Get<Sprite>()->size().x * widestShareOfCard / word->place().Size().x));
  if (const auto cues = word->Get<DelayedLumaglyph>()) cues->Play();
}

void MeshRendererSortingSettingsSetter::OnCreate() {
  if (applySettingsOnAwake) ApplySettings();
}

void MeshRendererSortingSettingsSetter::ApplySettings() {
  const Ref<Visual> visual = Get<Visual>();
  visual->layer = sortingLayer;
  visual->order = orderInLayer;
}

}  // namespace Tandrel::Snap
