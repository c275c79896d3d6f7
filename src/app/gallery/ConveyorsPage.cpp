#include "app/gallery/Playground.h"
#include "engine/core/Template.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "engine/ui/Toggle.h"
#include "minigame/framework/motion/FieldLayer.h"

using namespace Tandrel;

TEMPLATE(paradeDuck, ConveyorObject& duck) {
  duck.Attach<Sprite>("rubber-duck", 1.5f)->order = 1;
  duck.moveSpeed = 3;
  const Ref<ConveyorObjectJuice> rocking = duck.Attach<ConveyorObjectJuice>();
  rocking->juice.flows = {{.duration = .6f,
                           .repeatCount = JuiceFlow::endless,
                           .isPingPong = true,
                           .actions = {{.actionType = JuiceAction::RotateLocal,
                                        .vector3Value = {0, 0, 10},
                                        .easing = EaseType::EaseInOutSine}}}};
  duck.onInitialize += {rocking, &ConveyorObjectJuice::Play};
  duck.onDeinitialize += {rocking, [=] { rocking->object().localAngles({0, 0, -5}); }};
}

TEMPLATE(leapingFish, FieldObject& fish) {
  fish.Attach<SortingGroup>();
  fish.Add<Sprite>("tropical-fish", 1.5f);
  fish.moveSpeed = 4;
  fish.Attach<ConveyorObjectJuice>()->juice.flows = {
      {.duration = 2.5f,
       .actions = {{.actionType = JuiceAction::RotateAround, .axisRotationValue = {.value = 720}}}}};
}

GALLERY_PAGE(Conveyors, "rubber-duck") {
  const Ref<Row> controls = Playground::Lay(page, "lagoon", "Ducks ride a belt, fish leap in arcs")->controls;
  const Ref<SortingGroup> wave = page.Add<SortingGroup>(Layer::Field, 10);
  wave->At({0, -4.6f}).Add<Sprite>("swell-near", 5.4f);

  const float edge = View::Current().area().max.x + 1.5f;
  const Ref<ConveyorLayer> belt = page.Add<ConveyorLayer>(Vec3{-edge, .6f}, Vec3{edge, .6f});
  belt->templates = {paradeDuck};
  belt->instanceCountPerTemplate = 12;
  belt->minSpawnInterval = .7f;
  belt->maxSpawnInterval = 1.6f;
  const Ref<FieldLayer> field = page.Add<FieldLayer>(Vec3{6, -3.4f}, Vec3{-6, -3.4f});
  field->templates = {leapingFish};
  field->arcPeak = 8;
  field->wheatPatchSortingGroup = wave;

  const Ref<Row> speeds = controls->Add<Row>(Theme::tightGap);
  speeds->Attach<ToggleGroup>();
  const Ref<Toggle> run = controls->Add<Toggle>("Run", true),
                    release = controls->Add<Toggle>("Release", true), spin = controls->Add<Toggle>("Spin");
  const Ref<ConveyorLayer> layers[] = {belt, field};
  for (const auto& [name, factor] : {std::pair{"Steady", 1.f}, {"Brisk", 1.5f}, {"Fast", 2.5f}}) {
    speeds->Add<Tab>(name)->onValueChanged += {belt, [=](bool isOn) {
                                                 if (!isOn) return;
                                                 for (auto layer : layers)
                                                   layer->LerpSpeedFactorValue(factor);
                                               }};
  }
  speeds->GetBelow<Tab>()->isOn(true);
  for (const Ref<ConveyorLayer>& layer : layers) {
    run->onValueChanged += {layer, [=](bool isOn) {
                              if (isOn) {
                                layer->Resume();
                              } else {
                                layer->Pause();
                              }
                            }};
    release->onValueChanged += {layer, [=](bool isOn) { layer->isCanSpawn = isOn; }};
  }
  field->onConveyorObjectSetup +=
      {spin, [=](Ref<ConveyorObject> fish) { As<FieldObject>(fish)->isSpinning = spin->isOn(); }};
}
