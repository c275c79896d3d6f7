#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

namespace Engine {

static std::string heard;
static std::string Heard() { return std::exchange(heard, ""); }

class ControlsTest : public TestApp {
 protected:
  ControlsTest() { heard.clear(); }

  template <class T>
  static Ref<T> Find(const std::string& text) {
    for (const Ref<Label>& label : FindAll<Label>()) {
      if (label->text() == text) return label->GetAbove<T>();
    }
    return nullptr;
  }
  void Type(const std::string& text) {
    Keyboard::Current().Type(text);
    app.Frame();
  }
  void Press(std::initializer_list<Key> keys) {
    for (Key key : keys) {
      Keyboard::Current().Press(key);
      Keyboard::Current().Release(key);
    }
    app.Frame();
  }
};

TEST_F(ControlsTest, TextIsEditedByWholeCharacters) {
  Play([](Scene& scene) {
    auto form = scene.Add<Canvas>()->Width(400).Add<Column>();
    auto name = form->Add<TextField>("Name");
    auto email = form->Add<TextField>("E-mail", ContentType::Email);
    name->next = email;
    email->next = form->Add<Button>("Go on");
    form->Add<Dropdown>("Birthday");
    email->onEndEdit += [](const std::string& text) { heard += text + ". "; };
    form->GetBelow<Button>()->onClicked += [] { heard += "click "; };
  });
  const auto name = Find<TextField>("Name"), email = Find<TextField>("E-mail");
  Type("lost");
  Finger::Tap(*name);
  Type("Zoé 🦊");
  Press({Key::Backspace, Key::Backspace, Key::Left});
  Type("ë");
  EXPECT_EQ(name->text(), "Zoëé");
  EXPECT_EQ(name->caret(), 3);
  Press({Key::Home, Key::Delete, Key::End, Key::Right, Key::Backspace});
  EXPECT_EQ(name->text(), "oë");

  Keyboard::Current().Press(Key::Return);
  app.Frame();
  Press({Key::Return});
  EXPECT_TRUE(email->isFocused()) << "the key was held";
  Type("\u00A0zoe @home");
  Press({Key::Return});
  EXPECT_EQ(Heard(), "zoe@home. click ");
  EXPECT_FALSE(Keyboard::Current().focused());

  name->next = Find<Dropdown>("Birthday");
  Finger::Tap(*name);
  Press({Key::Tab});
  Type("3");
  EXPECT_EQ(name->text(), "oë") << "the birthday is no part of the name";

  Finger::Tap(*email);
  Finger finger;
  finger.Press(Vec2{9, 5});
  EXPECT_EQ(Heard(), "zoe@home. ");
  finger.Release();

  email->contentType(ContentType::Password);
  Finger::Tap(*email);
  Finger::Tap(*email);
  Type("se");
  Type("a");
  EXPECT_EQ(email->text(), "sea") << "a hidden text begins anew";
  Press({Key::Escape});
  Finger::Tap(*email);
  Press({Key::End, Key::Backspace});
  Type("t");
  EXPECT_EQ(email->text(), "set");
}

TEST_F(ControlsTest, ASelectedTextIsTypedAnew) {
  Play([](Scene& scene) {
    scene.Add<Canvas>()->Add<Column>()->Add<TextField>("Password", ContentType::Password);
  });
  const auto field = Find<TextField>("Password");
  const auto selectAll = [&] {
    Keyboard::Current().Press(Key::Control);
    Press({Key('a')});
    Keyboard::Current().Release(Key::Control);
  };
  Finger::Tap(*field);
  Type("misttyped");
  selectAll();
  Type("mis");
  Type("typed");
  EXPECT_EQ(field->text(), "mistyped");
  selectAll();
  Press({Key::Backspace});
  EXPECT_EQ(field->text(), "");
}

TEST_F(ControlsTest, WhatIsTypedIsNeverATag) {
  Play([](Scene& scene) { scene.Add<Canvas>()->Add<Column>()->Add<TextField>("Name"); });
  const auto field = Find<TextField>("Name");
  Finger::Tap(*field);
  Type("<b>Al<plain>");
  const auto showsAll = [](const Ref<Label>& label) { return label->characters().size() == 12; };
  EXPECT_TRUE(std::ranges::any_of(field->GetAllBelow<Label>(), showsAll));
}

TEST_F(ControlsTest, ALongTextSlidesThroughItsField) {
  Play([](Scene& scene) { scene.Add<Canvas>()->Add<Column>()->Add<TextField>("Name"); });
  const auto field = Find<TextField>("Name");
  const float width = field->size().x;
  const std::string name = "Captain Ada of the good ship Marigold and the three green islands far out at sea";
  Finger::Tap(*field);
  Type(name);
  EXPECT_EQ(field->size().x, width);
  const auto shown = Find<Label>(name);
  const Vec3 end = shown->object().ToWorld() * Vec3(shown->characters().back().rect.Centre());
  EXPECT_TRUE(field->object().bounds.Contains(field->object().FromWorld(end).xy()));
}

TEST_F(ControlsTest, ALetterGrowsThroughItsLines) {
  Play([](Scene& scene) {
    scene.Add<Canvas>()->Width(900).Add<Column>()->Width(900).Add<TextField>("Letter", ContentType::Text, 3);
  });
  const auto field = Find<TextField>("Letter");
  const Vec2 size = field->size();
  Finger::Tap(*field);
  Type("Dear Ada,\nthe sea is calm.");
  Press({Key::Return});
  Type("Yours\nZoe");
  Press({Key::Up, Key::Up});
  Type("very ");
  EXPECT_EQ(field->text(), "Dear Ada,\nthe very sea is calm.\nYours\nZoe");
  EXPECT_EQ(field->size().x, size.x);
  EXPECT_EQ(field->size().y, size.y);
}

TEST_F(ControlsTest, OnlyOneToggleOfAGroupIsOn) {
  Play([](Scene& scene) {
    auto row = scene.Add<Canvas>()->Add<Row>();
    row->Attach<ToggleGroup>();
    for (const char* name : {"A", "B"}) {
      row->Add<Tab>(name)->onValueChanged +=
          [=](bool isOn) { heard += std::string(name) + (isOn ? "+ " : "- "); };
    }
  });
  const auto a = Find<Toggle>("A"), b = Find<Toggle>("B");
  Finger::Tap(*a);
  Finger::Tap(*b);
  Finger::Tap(*b);
  EXPECT_EQ(Heard(), "A+ A- B+ ");
  a->SetWithoutNotice(true);
  EXPECT_FALSE(b->isOn());
  EXPECT_EQ(Heard(), "");
  a->isOn(false);
  EXPECT_FALSE(a->GetAbove<ToggleGroup>()->anyOn());
}

TEST_F(ControlsTest, ADoubleTapSwitchesOnce) {
  Play([](Scene& scene) { scene.Add<Canvas>()->Add<Toggle>("Voices"); });
  const auto voices = Find<Toggle>("Voices");
  for (const bool isOn : {true, false}) {
    Finger::Tap(*voices);
    Run(.3f);
    Finger::Tap(*voices);
    EXPECT_EQ(voices->isOn(), isOn);
    Run(.5f);
  }
}

TEST_F(ControlsTest, AChoiceIsMadeInALongList) {
  Play([](Scene& scene) {
    std::vector<Dropdown::Option> years;
    for (int year = 1990; year < 2030; ++year) years.push_back(std::to_string(year));
    auto dropdown = scene.Add<Canvas>()->At(Bottom).Width(400).Add<Dropdown>("Year", years);
    dropdown->SetWithoutNotice(20);
    dropdown->onValueChanged += [](int value) { heard += std::to_string(value) + " "; };
  });
  const auto dropdown = Find<Dropdown>("Year");
  const auto tapTwice = [&](const Component& target) {
    const Vec2 place = Finger::On(target);
    Finger::Tap(place);
    Run(.3f);
    Finger::Tap(place);
    Run(.2f);
  };
  tapTwice(*dropdown);
  const auto list = FindAny<ScrollView>();
  ASSERT_TRUE(list) << "the second tap has closed it again";
  const Ref<Button> chosen = Find<Button>("2011");
  EXPECT_TRUE(ContainsScreenPoint(list->object(), View::Current().ToScreen(chosen->object().position())));
  tapTwice(*chosen);
  EXPECT_EQ(Heard(), "21 ");
  EXPECT_FALSE(FindAny<ScrollView>());
  dropdown->options({{"only"}});
  EXPECT_EQ(dropdown->value(), 0);
  EXPECT_EQ(Heard(), "");
}

TEST_F(ControlsTest, AListFollowsEachOfSeveralQuickStrokes) {
  Play([](Scene& scene) {
    auto view = scene.Add<Canvas>()->Size(400, 500).Add<ScrollView>();
    for (int i = 0; i < 40; ++i) view->Add<Button>(std::to_string(i));
  });
  const SceneObject& content = FindAny<ScrollView>()->content->object();
  const float start = content.position().y;
  Finger finger;
  for (int stroke = 0; stroke < 5; ++stroke) {
    finger.Press({0, -1});
    finger.MoveTo({0, 0});
    Pointers::Current().Release(0, View::Current().ToScreen({0, 0}));
    app.Frame();
  }
  EXPECT_GT(content.position().y - start, 4.9f);
}

TEST_F(ControlsTest, AScrollViewStaysWithinItsContent) {
  Play([](Scene& scene) {
    auto view = scene.Add<Canvas>()->Size(400, 500).Add<ScrollView>();
    for (int i = 0; i < 10; ++i) {
      view->Add<Button>(std::to_string(i))->onClicked += [=] { heard += std::to_string(i) + " "; };
    }
  });
  const auto view = FindAny<ScrollView>();
  EXPECT_TRUE(view->canScroll());
  EXPECT_EQ(view->verticalNormalizedPosition(), 1);
  Finger finger;
  finger.Press(*Find<Button>("1"));
  finger.MoveTo({0, 3});
  const float slidTo = view->verticalNormalizedPosition();
  EXPECT_LT(slidTo, .9f);
  Pointers::Current().Release(0, View::Current().ToScreen({0, 3}));
  app.Frame();
  EXPECT_LT(view->verticalNormalizedPosition(), slidTo) << "It glides on at once";
  Run(3);
  EXPECT_EQ(Heard(), "") << "It was no click";
  for (int i = 0; i < 30; ++i) view->verticalNormalizedPosition(view->verticalNormalizedPosition() - .05f);
  EXPECT_EQ(view->verticalNormalizedPosition(), 0);
  Finger::Tap(*Find<Button>("9"));
  Finger::Tap(*Find<Button>("0"));  // out of sight
  EXPECT_EQ(Heard(), "9 ");
}

}  // namespace Engine
