#include "app-frame/forms/Form.h"
#include "app-frame/forms/NameLabel.h"
#include "app-frame/scenery/Logo.h"
#include "app-frame/scenery/Ways.h"
#include "backend/account/AccountInfoDisplay.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/Backdrops.h"
#include "backend/account/LearnerList.h"
#include "backend/account/LearnerListSortCondition.h"
#include "backend/account/TeamList.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/account/calls/ProgressSaver.h"
#include "backend/server/BackEndAddress.h"
#include "backend/server/HTTPServer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "literacy/lumaglyph/Avatar.h"

namespace Tandrel {
namespace {

constexpr float nameColumn = 164, ageColumn = 660, lessonColumn = 780, booksColumn = 1000, lineHeight = 106;

/// The index of the list's chosen sort order, which lasts for the run.
const AssetOf<IntVariable> listOrder("Learner List Order");

void ShowLine(SceneObject& line, const LMS::LearnerProfile& learner) {
  line.At(Bottom).Size(1252, 2).Add<Panel>(Surface{.top = Theme::line.Alpha(.6f)});
  line.At(Left, {44, 0}).Add<Avatar>(FaceOf(learner), learner.color, 82.f);
  line.At(Left, {nameColumn, 0})
      .Size(456, 76)
      .Add<NameLabel>("", Theme::body, Align::Start)
      ->Show(learner.firstName, learner.lastName);
  line.At(Left, {ageColumn, 0}).Add<Label>(ToText(learner.age()), Theme::body, Align::Start);
  line.At(Left, {lessonColumn, 0}).Add<Label>(LessonPositionOf(learner), Theme::body, Align::Start);
  line.At(Left, {booksColumn, 0}).Add<Label>(learner.librarySessionCountShort, Theme::body, Align::Start);
  line.At(Right, {-40, 0}).Add<Image>("next", 36, Theme::softInk);
}

TEMPLATE(learnerLine, LearnerListItem& line) {
  line.rect().size.y = lineHeight;
  line.show = ShowLine;
}

/// The children of the current team, or a glance at those of the team that is picked in the list beside it.
class TeamSheet : public Panel {
 public:
  TeamSheet() : Panel(Theme::sheet), _picked(LMSManager::currentTeam()->id) {
    AddHead();
    AddTable();
    _note = At(Centre, {0, -20}).Width(900).Add<Label>("", Theme::body);
    _notice = At(TopLeft, {44, -132}).Add<Label>("", Theme::fault, Align::Start);
    _refresh = Add<AccountCall>(fetchTeamProgressCaller);
    _refresh->shouldRunOnStart = true;  // somebody may have played since, or come aboard on another device
    _refresh->Then(teamProcessor) += {this, &TeamSheet::ShowAgain};
    _refresh->onFailure += {this, &TeamSheet::TellOutOfDate};
    Show();
  }

  void Pick(int teamId) {
    _picked = teamId;
    Show();
  }

 private:
  void OnFirstFrame() override { StartRoutine(TellUnsaved()); }
  void OnAppPause(bool isPaused) override {
    if (!isPaused) _refresh->Run();
  }

  void AddHead() {
    const auto head = At(Top, {0, -36}).Size(1256, 96).Add<Row>(20.f);
    if (LMSManager::currentUser()->facilitator.teams.size() > 1)
      head->Named("All teams").Add<IconButton>("back")->onClicked += To("Teams");
    _title = head->Height(96).Grow().Add<NameLabel>("", Theme::title, Align::Start);
    _add = head->Add<Button>("Add a child", Theme::otherCompact);
    _add->onClicked += To("NewLearner");
    _play = head->Add<Button>("Who is playing?", Theme::compact);
    _play->onClicked += To("WhoIsPlaying");
    const auto switcher = scene().Add<TeamSwitcher>();
    switcher->onSwitched += GoToCurrentTeam;
    _switch = head->Add<Button>("Switch to this team", Theme::compact);
    _switch->onClicked += {this, [=, this] { switcher->SwitchTo(_picked); }};
  }

  void AddTable() {
    _table = Fill().Add<CanvasGroup>();
    for (const auto& [text, x] : {std::pair{"Name", nameColumn},
                                  {"Age", ageColumn},
                                  {"Last lesson", lessonColumn},
                                  {"Books this week", booksColumn}})
      _table->At(TopLeft, {x, -182}).Add<Label>(text, Theme::caption, Align::Start);
    const auto lines = _table->At(Top, {0, -224}).Size(1340, 6 * lineHeight).Add<Column>(0.f);
    lines->align = Align::Fill;
    lines->spread = Align::Start;
    _pages = _table->At(BottomRight, {-40, 24}).Add<PageController>();
    _pages->object().localScale(.58f);
    const auto list = lines->Attach<LearnerListPagination>(learnerLine, _pages);
    list->firstShownId = AccountVariables::learnerId->value();  // the child who has just played or been added
    list->choice->Then() += To("ShipDashboard");

    std::vector<Dropdown::Option> orders{{"As they came aboard"}};
    for (const auto& condition : LearnerListSortCondition::all) orders.push_back({condition.label});
    _order = _table->At(BottomLeft, {44, 18}).Width(460).Add<Dropdown>("", orders);
    _order->SetWithoutNotice(listOrder->value());
    _order->onValueChanged += {this, [this](int order) {
                                 listOrder->value(order);
                                 Show();
                               }};
  }

  /// Shows the fetched team at the same page, so that a late answer moves no child under the finger.
  void ShowAgain() {
    const int page = _pages->page();
    Show();
    _pages->SetPage(page);
  }

  void Show() {
    const LMS::Teams::Team& current = *LMSManager::currentTeam();
    const bool isCurrent = _picked == current.id;
    const LMS::Users::Team* other =
        isCurrent ? nullptr : &LMSManager::currentUser()->facilitator.teams.At(_picked);
    const bool isLocked = other && other->extraSecurity;
    std::vector<LMS::LearnerProfile> learners;
    if (!isLocked) learners = RecordsOf(other ? other->learners : current.learners);
    if (_order->value() > 0) LearnerListSortCondition::all[_order->value() - 1].Sort(learners);
    learnerList->SetContent(learners);

    _title->Show(other ? other->teamName : current.teamName);
    _add->SetActive(isCurrent && CanAddLearner());
    _play->SetActive(isCurrent && !learners.empty());
    _switch->SetActive(!isCurrent);
    _order->SetActive(learners.size() > 2);
    _table->interactable(isCurrent);
    _table->alpha = learners.empty() ? 0 : isCurrent ? 1 : .55f;
    _note->text(!learners.empty()          ? ""
                : isLocked                 ? "This team asks for your password."
                : other || CanAddLearner() ? "No children are aboard yet."
                                           : "No children are aboard yet. The team's owner can add them.");
  }

  /// A server that is in reach may have no room.
  Routine TellUnsaved() {
    co_await UntilDone(ProgressSaver::SendUnsent());
    if (!ProgressSaver::hasUnsent() || !_notice->text().empty()) co_return;
    _notice->text(BackEndAddress::setting().empty()
                      ? Server::HTTPServer::cantSave
                      : "The server can't save. New progress is kept on this device for now.");
  }

  void TellOutOfDate(const std::string& failure) {
    if (BackEndAddress::setting().empty()) return _notice->text(failure);
    _notice->text(ProgressSaver::hasUnsent()
                      ? "No connection. New progress is kept on this device and will be sent later."
                      : "No connection. This list may be out of date.");
  }

  int _picked;
  Ref<NameLabel> _title;
  Ref<Label> _note, _notice;
  Ref<Button> _add, _play, _switch;
  Ref<CanvasGroup> _table;
  Ref<PageController> _pages;
  Ref<Dropdown> _order;
  Ref<AccountCall> _refresh;
};

}  // namespace

SCENE(Learners) {
  if (!LMSManager::currentUser() || !LMSManager::currentTeam()) return GoToAccount();
  Backdrops::Chart(scene);
  const auto desk = scene.Add<Screen>()->At(Centre).Size(1832, 992).Add("Desk");
  const auto sheet = desk->At(Right).Size(1340, 992).Add<TeamSheet>();

  const auto side = desk->At(Left).Size(460, 992).Add<Panel>(Theme::sheet);
  side->At(TopLeft, {34, -22}).Add<Logo>(TextStyle{.size = 62, .bold = true, .color = Theme::coral});
  side->At(Top, {0, -132})
      .Size(420, 690)
      .Add<TeamListViewer>(LMSManager::currentTeam()->id)
      ->onTeamIDSelected += {sheet, &TeamSheet::Pick};
  side->At(Bottom, {0, 150}).Size(400, 2).Add<Panel>(Surface{.top = Theme::line});
  const auto user = side->At(Bottom, {0, 20}).Size(400, 112).Add<AccountInfoDisplay>(84.f);
  user->emailDisplay->Show("Settings");
  user->emailDisplay->style(Theme::quiet.text);
  user->Attach<Button>()->onClicked += To("Account");
}

SCENE(Teams) {
  if (!LMSManager::currentUser()) return GoToAccount();
  Backdrops::Chart(scene);
  const auto switcher = scene.Add<TeamSwitcher>();
  switcher->onSwitched += GoToCurrentTeam;
  const auto card = scene.Add<Screen>()->At(Centre).Add<Form>("Which team?");
  card->Add<TeamListViewer>()->onTeamIDSelected += {switcher, &TeamSwitcher::SwitchTo};
  card->Add<Button>("Sign out", Theme::quiet)->onClicked += AskToSignOut;
}

}  // namespace Tandrel
