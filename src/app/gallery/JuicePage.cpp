#include "app-frame/juice/JuiceUIPlayer.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {

/// Each kind of juice action, played by one machine.
GALLERY_PAGE(Juice, "tropical-drink") {
  const Ref<Column> card = page.Card("All at once");
  const Ref<Grid> sea = card->Add<Grid>(6);
  const Ref<JuiceUIPlayer> player = sea->Attach<JuiceUIPlayer>();
  JuiceMachine& juice = player->animate;

  using enum JuiceAction::ActionType;
  const struct {
    const char *name, *picture;
    JuiceAction action;
  } shows[] = {
      {"Move", "tropical-fish", {.actionType = Move, .vector3Value = {.4f, .3f}, .isRelative = true}},
      {"Move local", "dolphin", {.actionType = MoveLocal, .vector3Value = {-40, 20}, .isRelative = true}},
      {"Move anchored", "crab", {.actionType = MoveAnchored, .vector3Value = {50, 0}}},
      {"Move anchor", "turtle", {.actionType = MoveAnchor, .anchorsValue = {{.3f, .7f}, {.3f, .7f}}}},
      {"Rotate", "octopus", {.actionType = Rotate, .vector3Value = {0, 0, 60}}},
      {"Rotate local", "squid", {.actionType = RotateLocal, .vector3Value = {0, 0, -60}}},
      {"Rotate around", "lobster", {.actionType = RotateAround, .axisRotationValue = {{0, 0, 1}, 360}}},
      {"Around local", "shark", {.actionType = RotateAroundLocal, .axisRotationValue = {{0, 1, 0}, 180}}},
      {"Scale", "jellyfish", {.actionType = Scale, .vector3Value = {.7f, 1.3f, 1}}},
      {"Scale uniform", "blowfish", {.actionType = ScaleUniform, .floatValue = 1.4f}},
      {"Alpha", "whale", {.actionType = Alpha, .floatValue = .1f}},
      {"Colour", "spiral-shell", {.actionType = JuiceAction::Color, .color = Theme::sea}},
  };
  JuiceFlow flow{.duration = 1, .repeatCount = 3, .isPingPong = true};
  for (auto [name, picture, action] : shows) {
    const Ref<Column> cell = sea->Add<Column>(0);
    const Ref<Image> image = cell->Size(216, 190).Add("Water")->At(Centre).Add<Image>(picture, 140);
    cell->Add<Label>(name, Theme::caption);
    action.targets = {image->object()};
    action.easing = EaseType::EaseInOutQuad;
    flow.actions.push_back(action);
  }
  juice.flows = {flow};

  const Ref<Row> acts = card->Add<Row>();
  const Ref<Row> more = card->Add<Row>();
  const Ref<Toggle> reverts = more->Add<Toggle>("Reverts at its end", true);
  const Ref<Notes> notes = more->Width(300).Add<Notes>(1);
  juice.onStart += {notes, [=] { notes->Write("It has started."); }};
  juice.onComplete += {notes, [=] { notes->Write("It is complete."); }};

  acts->Add<Button>("Play")->onClicked += {player, [=] { player->animate.Play(reverts->isOn()); }};
  const auto add = [&](const char* name, auto act) {
    acts->Add<Button>(name, Theme::secondary)->onClicked += {player, [=] { act(player->animate); }};
  };
  add("Pause", [](JuiceMachine& juice) { juice.Pause(); });
  add("Resume", [](JuiceMachine& juice) { juice.Resume(); });
  add("Stop", [=](JuiceMachine& juice) { juice.Stop(reverts->isOn()); });
  add("Revert", [](JuiceMachine& juice) { juice.Revert(); });
}

}  // namespace Tandrel
