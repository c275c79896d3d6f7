#include "app-frame/validation/FieldValidator.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

class ValidationTest : public TestApp {
 protected:
  static std::string ErrorOf(const Field& field) {
    const Ref<Label> error = field.GetAllBelow<Label>().back();
    return error->object().activeSelf() ? error->text() : "";
  }
  template <class Rule>
  static Ref<Rule> Make(void (*fill)(Rule&) = [](Rule&) {}) {
    const Ref<Rule> rule = MakeAsset<Rule>("rule");
    fill(*rule);
    return rule;
  }
};

TEST_F(ValidationTest, RulesAcceptAndRefuse) {
  using Password = PasswordTextValidation;
  const auto email = Make<EmailTextValidation>();
  const auto length = Make<Password>();
  const auto mixed =
      Make<Password>([](Password& rule) { rule.upperCase = rule.number = rule.symbol = true; });
  const auto letters = Make<Password>([](Password& rule) { rule.letters = true; });
  const auto lower = Make<Password>([](Password& rule) { rule.lowerCase = rule.numberOrSymbol = true; });
  const auto same = Make<StringComparisonTextValidation>([](StringComparisonTextValidation& rule) {
    rule.toCompare = "Secret";
    rule.ignoreCase = true;
  });
  const struct {
    Ref<TextValidation> rule;
    std::string text;
    bool isValid;
  } cases[] = {
      {email, "a.b+c@home", true},   {email, "a@b.example.org", true},
      {email, "o'neill@home", true}, {email, "a@o'neill.org", false},
      {email, "a b@home", false},    {email, "a@b@home", false},
      {email, "@home", false},       {email, "a@.org", false},
      {length, "        ", true},    {length, "1234567", false},
      {length, "ééééééé", false},    {mixed, "Abcdef1!", true},
      {mixed, "Abcdef1_", false},    {mixed, "Abcdéf1é", false},
      {mixed, "Abcdef1£", true},     {letters, "123456__", false},
      {letters, "[\\]^`123", false}, {letters, "123456_z", true},
      {lower, "ABCDEFG1", false},    {lower, "abcdefgh", false},
      {lower, "Abcdefg!", true},     {same, "sECRET", true},
      {same, "secrets", false},      {Make<NonEmptyTextValidation>(), " \t", false},
  };
  for (const auto& [rule, text, isValid] : cases) EXPECT_EQ(rule->Validate(text), isValid) << text;
}

TEST_F(ValidationTest, UnkindWordsAreRefused) {
  const auto rule = Make<NoProfanityTextValidation>(
      [](NoProfanityTextValidation& rule) { rule.profanityList = "forms/profanities.json"; });
  const struct {
    bool caseSensitive, wholeWordsOnly;
    std::string accepted, refused;
  } cases[] = {
      {false, false, "Zoë", "An Idiotic name"},
      {false, true, "idiots", "Idiot"},
      {true, false, "Idiots", "idiots"},
      {true, true, "Idiot", "idiot"},
  };
  for (const auto& [caseSensitive, wholeWordsOnly, accepted, refused] : cases) {
    rule->caseSensitive = caseSensitive;
    rule->wholeWordsOnly = wholeWordsOnly;
    EXPECT_TRUE(rule->Validate(accepted)) << accepted;
    EXPECT_FALSE(rule->Validate(refused)) << refused;
  }
  EXPECT_TRUE(Make<NoProfanityTextValidation>()->Validate("idiot"));
  EXPECT_EQ(TakeErrors(), 1);  // the rule has no list to read
}

TEST_F(ValidationTest, AFormTellsOnceWhetherItIsComplete) {
  static Ref<TextField> name, email;
  static Ref<Toggle> hidden;
  static std::string heard;
  heard.clear();
  Play([](Scene& scene) {
    auto form = scene.Add<Canvas>()->Add<Column>();
    name = form->Add<TextField>("Name");
    email = form->Add<TextField>("E-mail");
    email->Attach<TextFieldValidator>(
        std::vector<Ref<TextValidation>>{MakeAsset<EmailTextValidation>("email")},
        "This is no e-mail address.");
    auto year = form->Add<Dropdown>("Year", std::vector<Dropdown::Option>{{"None"}, {"2020"}});
    hidden = form->Add<Toggle>("Not asked");
    hidden->SetActive(false);
    auto complete = form->Attach<FieldValidator>();
    complete->Watch(name);
    complete->Watch(email);
    complete->Watch(year);
    complete->Watch(hidden);
    complete->onStartValueValid += [](bool isValid) { heard += isValid ? "start+ " : "start- "; };
    complete->onValueChangedValid += [](bool isValid) { heard += isValid ? "+ " : "- "; };
  });
  email->text("zoe");
  EXPECT_EQ(ErrorOf(*email), "This is no e-mail address.");
  email->text("zoe@home");
  EXPECT_EQ(ErrorOf(*email), "");
  name->text("Zoë");
  app.Frame();
  EXPECT_EQ(heard, "start- - ");
  FindAny<Dropdown>()->value(1);
  app.Frame();
  EXPECT_EQ(heard, "start- - + ");
  hidden->SetActive(true);
  hidden->isOn(true);
  hidden->isOn(false);
  app.Frame();
  hidden->isOn(true);
  app.Frame();
  EXPECT_EQ(heard, "start- - + - + ");
}

TEST_F(ValidationTest, AFormHearsTogglesThatCameWhileItWasAway) {
  static Ref<FieldValidator> complete;
  static Ref<ToggleGroup> group;
  Play([](Scene& scene) {
    group = scene.Add<Canvas>()->Add<Column>()->Attach<ToggleGroup>();
    complete = scene.Add<FieldValidator>();
    complete->Watch(group);
  });
  std::string heard;
  complete->onValueChangedValid += [&](bool isValid) { heard += isValid ? "+" : "-"; };
  complete->SetActive(false);
  const Ref<Toggle> late = group->Add<Toggle>("Late");
  late->isOn(true);
  app.Frame();
  EXPECT_EQ(heard, "");
  complete->SetActive(true);
  late->isOn(false);
  app.Frame();
  EXPECT_EQ(heard, "-");
}

/// Fills in the field on its object from code, as a form does that remembers the last input.
struct Starter : Component {
  void OnEnabled() override { Get<TextField>()->text("Zoë"); }
};

TEST_F(ValidationTest, AFieldTellsOnlyWhenItsValidityChanges) {
  static Ref<TextField> field;
  static std::string heard;
  heard.clear();
  Play([](Scene& scene) {
    field = scene.Add<Canvas>()->Add<TextField>("Name");
    auto rules = field->Attach<TextFieldValidator>(
        std::vector<Ref<TextValidation>>{MakeAsset<NonEmptyTextValidation>("")});
    rules->onValidityChanged += [](bool isValid) { heard += isValid ? "+" : "-"; };
    field->Attach<Starter>();
  });
  EXPECT_EQ(heard, "");
  for (const char* text : {"a", "ab", "", " ", "b"}) field->text(text);
  EXPECT_EQ(heard, "+-+");
  field->Get<TextFieldValidator>()->invertEventValue = true;
  field->text("");
  EXPECT_EQ(heard, "+-++");
}

}  // namespace Zelmor
