#include "app-frame/mornel/ModalUI.h"
#include "engine/test/TestApp.h"

namespace Mornel {

class Question : public Component {};
class Notice : public Component {};
TEMPLATE(question, Question&) {}
TEMPLATE(notice, Notice&) {}

class ModalTest : public TestApp {};

TEST_F(ModalTest, FramesShareATint) {
  using namespace ModalUITemplates;
  const Ref<ModalUI> quit = ModalUIBuilder<Question>("Quit", fullScreen, question).modalUI;
  const Ref<ModalUI> help = ModalUIBuilder<Question>("Help", XLargeYSmallStretch, question).modalUI;
  const Ref<SceneObject> tint = FindAny<ModalRoot>()->tint;
  std::string seen;
  const auto look = [&] {
    seen += tint->activeSelf() ? "tint " : "clear ";
    for (const auto& frame : {quit, help}) seen += frame->isShown() ? "+" : "-";
    seen +=
        quit->object().siblingIndex() > help->object().siblingIndex() ? " quit on top, " : " help on top, ";
  };
  look();
  help->Show();
  quit->Show();
  look();
  quit->Hide();
  look();
  help->Hide();
  look();
  EXPECT_EQ(seen, "clear -- help on top, tint ++ quit on top, tint -+ quit on top, clear -- quit on top, ");
}

TEST_F(ModalTest, AnIdKeepsItsFrameForEachKindOfView) {
  using namespace ModalUITemplates;
  const ModalUIBuilder<Question> first("Quit", fullScreen, question);
  Play([](Scene&) {});
  const ModalUIBuilder<Question> second("Quit", fullScreen, question);
  EXPECT_EQ(first.contentUI, second.contentUI);
  EXPECT_TRUE(first.contentUI);
  const ModalUIBuilder<Notice> other("Quit", fullScreen, notice);
  EXPECT_NE(first.modalUI, other.modalUI);
}

}  // namespace Mornel
