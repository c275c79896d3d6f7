#include "minigames/search-shooters/balloons/Cockpit.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Porthole.h"
#include "engine/core/Time.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "foundation/movement/Sway.h"

namespace Tandrel::RezivurArazide {

static constexpr Vec2 radioPlace{-4.1f, -3.85f};

/// Escapes from the horns all the time.
static ParticleStyle Foam() {
  return {.colors = {white.Alpha(.7f), (0xFFD3EE_rgb).Alpha(.7f), (0xC9F3FF_rgb).Alpha(.8f)},
          .size = .18f,
          .growth = 1.7f,
          .count = 4,
          .isEndless = true,
          .life = 1.2f,
          .speed = 1.1f,
          .spread = 70,
          .drag = .6f};
}

/// Answers its needle.
static SceneObject& AddDial(Canvas& canvas, const char* picture, float x) {
  const auto needle =
      canvas.At(Centre, {x, -405}).Add<Image>(picture, 180)->At(Centre).Add<Image>("dial-needle", 124);
  return needle->object();
}

Cockpit::Cockpit() {
  const auto canvas = Add<Canvas>(Layer::Field);
  const auto add = [&](const char* picture, Vec2 place, float height) {
    const auto part = canvas->At(Centre, place).Add<Image>(picture, height);
    part->takesTouch = false;  // a tap on a balloon has to reach it
    return Ref<SceneObject>(part->object());
  };
  _propeller = add("propeller", {0, -95}, 420);
  add("cockpit", {0, 0}, 1500);
  add("propeller-cap", {0, -98}, 62);
  _wheel = add("ships-wheel", {0, -510}, 390);
  _speedNeedle = AddDial(*canvas, "dial-speed", 310);
  AddDial(*canvas, "dial-height", 510).Attach<Moving>(Moving::Way{.turn = 12, .seconds = 1.3f});
  for (const float side : {-1.f, 1.f}) {
    const auto foam =
        canvas->At(Centre, rightHorn * Vec2{side, 1} * canvasUnitsPerFieldUnit).Add<Particles>(Foam());
    foam->After(0, [=] { foam->Play(); });
  }

  const auto radio = canvas->At(Centre, radioPlace * canvasUnitsPerFieldUnit).Add<RoundWindow>(270);
  _puffin = radio->At(Centre, {0, -54}).Add<Puffin>(328);
  _puffin->SetAnimation("on-the-radio", false, 2);
}

void Cockpit::OnEnableModule() {
  Listen(_logic->onCaught, [this](Ref<Balloon> balloon) { balloon->StartRoutine(TakeAboard(balloon)); });
}

void Cockpit::OnFrame() {
  const float speed = _data->targetConveyor->speedFactor();
  const float turned = _propeller->localAngles().z - 400 * speed * Time::delta();
  _propeller->localAngles({0, 0, std::fmod(turned, 360.f)});
  _speedNeedle->localAngles({0, 0, 180 - 140 * speed + 3 * Sway(5)});
  _wheel->localAngles({0, 0, -900 * _data->cockpitView->renderCamera->object().forward().x});

  const bool isSpeaking = AudioChannel::GetVOXAudioSource()->isPlaying();
  if (isSpeaking && _puffin->animation() == "idle") _puffin->Talk();
  if (!isSpeaking && _puffin->animation() == "talk") _puffin->Rest();
}

Routine Cockpit::TakeAboard(Ref<Balloon> balloon) {
  _puffin->Cheer();
  co_await balloon->FloatTo(radioPlace);
  AudioChannel::Play(FindEffect("rezivurarazide-aboard"));
  _puffin->Cheer();
  _logic->targets->Despawn(balloon);
}

}  // namespace Tandrel::RezivurArazide
