#include "app-frame/audio/AudioChannel.h"
#include "app-frame/forms/Form.h"
#include "app-frame/remote/RemoteConfigTester.h"
#include "app-frame/scenery/Ways.h"
#include "app/devtools/DeveloperTools.h"
#include "app/devtools/PrototypePortal.h"
#include "backend/devtools/DeveloperModeConfig.h"
#include "engine/core/Template.h"
#include "engine/ui/Toggle.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/LessonFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "progress/DebugLessonPanelController.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::ModalWindows {
namespace {

const AssetOf<FloatRemoteVariable> testedValue("Tested Remote Value",
                                               [](auto& it) { it.Bind("lesson_cooldown_minutes", -1); });

/// Switches and short cuts for trying games, lessons and the library.
class DeveloperToolsModalWindow : public ModalWindowBase {
 public:
  DeveloperToolsModalWindow() {
    const auto card = At(Centre).Add<Form>("");
    card->rect().size.x = 1832;
    const auto columns = card->Add<Row>(Theme::gap);
    columns->align = Align::Start;
    AddGame(AddColumn(*columns, "Game"));
    AddLesson(AddColumn(*columns, "Lesson"));
    AddApp(AddColumn(*columns, "App"));
    onTintPressed += {this, &ModalWindowBase::Hide};
  }

  void OnInit() override {
    const bool isInLessons = bool(FindAny<Lessons::LessonFlow>());
    _place->SetActive(isInLessons);
    _step->SetActive(isInLessons);
    if (isInLessons) _place->Initialize();
    _step->text(Lessons::lessonDebugInfo->value());
    _feedback->interactable(!MinigameVariables::minigameId->value().empty());
  }

 private:
  static Column& AddColumn(Row& columns, const char* title) {
    const auto column = columns.Width(540).Add<Column>(Theme::tightGap);
    column->align = Align::Fill;
    column->Add<Label>(title, Theme::heading);
    return *column;
  }

  /// Adds a button that hides the window and then runs the action.
  Ref<Button> AddAction(Builder& parent, const std::string& text, std::function<void()> action) {
    const auto button = parent.Add<Button>(text, Theme::otherCompact);
    button->onClicked += {this, [=, this] {
                            Hide();
                            action();
                          }};
    return button;
  }

  static void AddSwitch(Column& column, const char* text, Ref<BoolVariable> variable) {
    const auto toggle = column.Add<Toggle>(text, variable->value());
    toggle->onValueChanged += {variable, &BoolVariable::SetValueWithNotification};
    variable->onValueChanged += {toggle, &Toggle::SetWithoutNotice};
  }

  void AddGame(Column& column) {
    const auto tools = FindAny<DeveloperTools>();
    column.Add<Toggle>("Skip onboarding")->onValueChanged += {tools, &DeveloperTools::isSkipOnBoarding};
    column.Add<Toggle>("Unlock complexities")->onValueChanged +=
        {tools, &DeveloperTools::isUnlockComplexities};
    AddAction(column, "Next game flow", DeveloperTools::NextGameFlow);
    AddAction(column, "Force onboarding", DeveloperTools::ForceOnboarding);
    AddAction(column, "Five seconds left", DeveloperTools::SetGameTime);
    _feedback = AddAction(column, "Feedback on the game", To("PrototypeFeedback"));
    column.Add<Label>("Gaming adaptiveness", Theme::caption);
    const auto values = column.Add<Grid>(3, Theme::tightGap);
    for (const float value : {0.f, .5f, 1.f})
      AddAction(*values, ToText(value), [value] { DeveloperTools::SetGamingAdaptiveness(value); });
  }

  void AddLesson(Column& column) {
    AddAction(column, "Next lesson flow", DeveloperTools::NextLessonFlow);
    AddAction(column, "Skip lesson step", DeveloperTools::SkipLessonStep);
    AddAction(column, "Finish lesson", DeveloperTools::ForceFinishLesson);
    AddAction(column, "End the rest", DeveloperTools::SetLessonTime);
    AddAction(column, "Skip voice", AudioChannel::SkipAllTrackedVOXAudioEvent);
    AddAction(column, "Skip progress section", DeveloperTools::SkipProgressCheckerSection);
    _place = column.Add<Lessons::DebugLessonPanelController>();
    _step = column.Add<Label>("", Theme::caption);
    Lessons::lessonDebugInfo->onValueChanged +=
        {this, [this](const std::string& text) { _step->text(text); }};
  }

  void AddApp(Column& column) {
    AddSwitch(column, "Override book selection", LibraryVariables::shouldOverrideBookSelection);
    AddSwitch(column, "Override progress number", LibraryVariables::shouldOverrideProgressNumber);
    AddAction(column, "Reload scene", DeveloperTools::ReloadActiveScene);
    AddAction(column, "Back to the ship", To("ShipDashboard"));
    AddAction(column, "Prototypes", [] { prototypePortal->Show(); });
    const auto fetch = column.Add<Button>("Fetch remote config", Theme::otherCompact);
    const auto reading = column.Add<Row>(Theme::tightGap);
    reading->Add<Label>("Remote minutes of rest:", Theme::caption);
    const auto tester = fetch->Attach<RemoteConfigTester>();
    tester->testVariable = testedValue;
    tester->text = reading->Add<Label>("?", Theme::caption);
    fetch->onClicked += {tester, [tester] { FetchAndRead(tester); }};
    column.Add<Button>("Hide", Theme::compact)->onClicked += {this, &ModalWindowBase::Hide};
  }

  static Task<> FetchAndRead(Ref<RemoteConfigTester> tester) {
    co_await RemoteConfigFetcher::Instance().FetchAsync();
    tester->ButtonClick();
    if (testedValue->status() != RemoteStatus::Found) tester->text->text("not set");
  }

  Ref<Lessons::DebugLessonPanelController> _place;
  Ref<Label> _step;
  Ref<Button> _feedback;
};

const AssetOf<ModalWindowBuilderBase<DeveloperToolsModalWindow>> toolsWindow("Developer Tools");

/// The button that opens the tools. It stands at the left edge, where no game has a control.
TEMPLATE(toolsEntry, DeveloperTools& tools) {
  tools.Add<Canvas>(Layer::Modal, modalWindowOrder - 1)
      ->Named("Developer tools")
      .At(Left, {10, 140})
      .Add<IconButton>("wrench")
      ->onClicked += [] { toolsWindow->Show(); };
}

const ConfigOf<DeveloperModeConfig> config([](DeveloperModeConfig& mode) { mode.templates = {toolsEntry}; });

}  // namespace
}  // namespace Tandrel::ModalWindows
