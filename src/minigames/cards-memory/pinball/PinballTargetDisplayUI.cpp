#include "minigames/cards-memory/pinball/PinballTargetDisplayUI.h"

#include "engine/ui/Image.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "minigame/ui/MinigameDelayedLumaglyphController.h"

namespace Tandrel::Pinball {

constexpr float boardHeight = 700;
constexpr Vec2 page{530, 186}, pageMiddle{0, -181};

PinballTargetDisplayUI::PinballTargetDisplayUI() {
  _board = At(Centre, {0, 940}).Add<Image>("word-board", boardHeight);
  _board->rect().pivot = {.5f, 1};
  _word = _board->At(Centre, pageMiddle).Add<LumaglyphLayoutContainer>(GPCText(), 130.f);
  _word->lumaglyph->Attach<MinigameDelayedLumaglyphController>();
  _image = _board->At(Centre, pageMiddle).Size(page.y, page.y).Add<Image>();
}

void PinballTargetDisplayUI::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, &MinigameUI::Show);
  Listen(_flow->roundPrompt->onLeave, &MinigameUI::Show);
  for (const Ref<Node>& node : {_flow->roundPrompt, _flow->roundEnd, _flow->onBoardingEnd, _flow->gameEnd}) {
    Listen(node->onVisit, &MinigameUI::Hide);
  }
}

void PinballTargetDisplayUI::gameElement(GameElementRef value) {
  if (std::exchange(_gameElement, value) == value) return;
  _image->picture(value->image);
  _image->color = value->imageColor;
  _word->lumaglyph->gPCText(value->gPCText);
  _word->lumaglyph->Refresh();
  const Vec2 size = _word->Measure(0);
  _word->object().localScale(std::min({1.f, page.x / size.x, page.y / size.y}));
}

void PinballTargetDisplayUI::OnShow() {
  _word->SetActive(useLumaglyph);
  _image->SetActive(!useLumaglyph);
  _word->lumaglyph->Get<DelayedLumaglyph>()->Play();
  const auto sway = [this](float t) {
    _board->object().localAngles({0, 0, 3 * (1 - t) * (1 - t) * std::cos(t * 4 * pi)});
  };
  Animate({.seconds = 1.4f, .step = sway, .aspect = Aspect::Turn});
}

}  // namespace Tandrel::Pinball
