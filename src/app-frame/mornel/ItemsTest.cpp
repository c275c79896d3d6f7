#include "app-frame/mornel/ImageButton.h"
#include "app-frame/mornel/MultiItemContainer.h"
#include "engine/test/TestApp.h"

namespace Mornel {

class Heading : public Label, public ISettable<std::string> {
 public:
  Heading() : Label("", Theme::heading) {}
  void Set(const std::string& text) override { this->text(text); }
};

TEMPLATE(heading, Heading&) {}
TEMPLATE(gameButton, ImageButton&) {}

class ItemsTest : public TestApp {
 protected:
  ItemsTest() {
    row = Play([](Scene&) {})->Add<Row>();
  }
  /// The labels of the items in the row.
  std::string Words() const {
    std::string words;
    for (const Ref<Label>& label : row->GetAllBelow<Label>()) words += label->text() + " ";
    return words;
  }

  Ref<Row> row;
};

TEST_F(ItemsTest, AContainerHoldsOneItemForEachSetting) {
  ItemContainer<ImageButton, ImageButtonSetting> games;
  games.original = gameButton;
  games.container = row->object();
  games.Set({{.mainLabel = "Catch"}, {.mainLabel = "Whack"}});
  EXPECT_EQ(Words(), "Catch Whack ");
  games.Set({{.mainLabel = "Count"}});
  ASSERT_EQ(games.items().size(), 1u);
  app.Frame();
  EXPECT_EQ(Words(), "Count ");

  games.onSet = [](int index, ImageButton& button, const ImageButtonSetting& setting) {
    button.label->text(*setting.mainLabel + std::to_string(index));
  };
  games.onPostSet = [](int, ImageButton& button) { button.label->text(button.label->text() + "!"); };
  games.Set({{.mainLabel = "Catch"}, {.mainLabel = "Whack"}});
  app.Frame();
  EXPECT_EQ(Words(), "Catch0! Whack1! ");

  games.onPostSet = [](int, ImageButton&) { throw ArgumentError("No such game"); };
  EXPECT_THROW(games.Set({{.mainLabel = "Catch"}}), ArgumentError);
  app.Frame();
  EXPECT_EQ(Words(), "");
}

TEST_F(ItemsTest, AListMayMixItemsOfSeveralKinds) {
  MultiItemContainer list;
  list.templates = {heading, gameButton};
  list.container = row->object();
  list.Set({std::string("Games"), ImageButtonSetting{.mainLabel = "Catch"}, std::string("Books")});
  EXPECT_EQ(Words(), "Games Catch Books ");
  EXPECT_THROW(list.Set({3}), ArgumentError);
  app.Frame();
  EXPECT_EQ(Words(), "");
}

TEST_F(ItemsTest, AnImageButtonKeepsWhatASettingLeavesOut) {
  std::string heard;
  const Ref<ImageButton> button = Copy(gameButton);
  button->onClicked += [&] { heard += "heard "; };
  button->Set(
      {.mainImage = FindPicture("cat"), .mainLabel = "Cat", .mainDescription = "A pet", .onPressed = [&] {
         heard += "does ";
       }});
  button->Set({.mainLabel = "Dog"});
  button->Click();
  EXPECT_EQ(heard, "does heard ");
  EXPECT_EQ(button->mainImage->picture(), FindPicture("cat"));
  EXPECT_EQ(button->label->text(), "Dog");
}

}  // namespace Mornel
