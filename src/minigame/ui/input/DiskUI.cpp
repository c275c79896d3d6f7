#include "minigame/ui/input/DiskUI.h"

#include "app-frame/pointer/UIAction.h"
#include "engine/drawing/Line.h"
#include "engine/ui/Button.h"

namespace Tandrel {

DiskUI::DiskUI(const std::string& picture, const ButtonStyle& style)
    : _face(Attach<IconButton>(picture, style)),
      _action(Attach<UIAction>()),
      _ring(At(Centre).Add<Line>(14.f)) {
  _face->enabled(false);  // the disk passes on only the finger that holds it
  _ring->color = Theme::sun;
  delay(.15f);
  _action->onUpdate += {this, &DiskUI::FillRing};
  _action->onExecute += {this, &DiskUI::Execute};
  onDown += {this, &DiskUI::Press};
  onUp += {this, &DiskUI::LetGo};
  onCutOff += {this, &DiskUI::LetGo};
}

float DiskUI::delay() const { return _action->delay; }
void DiskUI::delay(float seconds) { _action->delay = seconds; }

const PictureRef& DiskUI::sprite() const { return _face->icon->picture(); }
void DiskUI::sprite(PictureRef value) { _face->icon->picture(std::move(value)); }
void DiskUI::isMirrored(bool value) { _face->icon->object().localScale({value ? -1.f : 1.f, 1, 1}); }

void DiskUI::CancelAction() {
  _ring->points.clear();
  _action->Cancel();
}

void DiskUI::Press(Pointer& pointer) {
  _face->OnPointerDown(pointer);
  FillRing(0);
  _action->Execute();
}

void DiskUI::Execute() {
  FillRing(1);
  onExecute(*pointer());
}

void DiskUI::LetGo(Pointer& pointer) {
  _face->OnPointerUp(pointer);
  _ring->points.clear();
  _action->Resetup();
}

void DiskUI::FillRing(float share) {
  constexpr int pieces = 60;
  _hold = share;
  _ring->points.clear();
  const float radius = object().bounds.Height() / 2 + 15;
  for (int i = 0; share > 0 && i <= pieces; ++i) {
    const float angle = 2 * pi * share * i / pieces;
    _ring->points.push_back(Vec2{std::sin(angle), std::cos(angle)} * radius);
  }
}

}  // namespace Tandrel
