#include "backend/account/AccountForm.h"

#include "app-frame/forms/KeyboardLift.h"
#include "app-frame/validation/TextFieldValidator.h"
#include "backend/account/DropdownHandlers.h"
#include "backend/account/calls/AccountHandlers.h"
#include "engine/data/Text.h"
#include "engine/ui/CanvasGroup.h"

namespace Tandrel {

constexpr float secondsBetweenTries = 3;
constexpr char missingText[] = "Please fill this in.";
static const AssetOf<NonEmptyTextValidation> filledInRule("Filled In Rule");

/// What the field has to say of the rule that its text breaks, if it does.
static std::string BrokenRule(const Field& field) {
  const Ref<TextFieldValidator> rule = field.Get<TextFieldValidator>();
  return rule && !rule->IsValid() ? rule->fault : "";
}

AccountForm::AccountForm(const std::string& title, Ref<APICallEvent> caller, float width)
    : Form(title), call(Attach<AccountCall>(caller)) {
  rect().size.x = width;
  Attach<CanvasGroup>();
  Attach<KeyboardLift>();
  call->onAPICallStart += {this, &AccountForm::Wait};
  call->onAPICallFinish += {this, &AccountForm::OnCallFinished};
  call->onFailure += {this, &AccountForm::Fail};
}

Ref<Row> AccountForm::AddLine() {
  const auto line = Add<Row>(Theme::gap);
  line->align = line->spread = Align::Start;
  return line;
}

Ref<Button> AccountForm::AddSubmit(const Spot& spot, const std::string& text) {
  _submitText = text;
  _submit = spot.Add<Button>(text);
  _submit->onClicked += {this, &AccountForm::Submit};
  return _submit;
}

Ref<TextField> AccountForm::Ask(const Ref<TextField>& field, const char* key, StringReference& value,
                                Ref<TextValidation> rule, std::string fault) {
  Ask(field, key, value, [field] { return field->text(); }, missingText);
  _entries.back().isName = rule == nameRule;
  if (!rule) rule = filledInRule, fault = missingText;
  field->Attach<TextFieldValidator>(std::vector{rule}, fault);
  field->onValueChanged += {field, [field](const std::string&) { field->Error(BrokenRule(*field)); }};
  return field;
}

Ref<DropdownResourceResultHandler> AccountForm::Ask(const Ref<Dropdown>& field, const char* key,
                                                    StringReference& value, Ref<APICallEvent> list) {
  const auto options = field->Attach<DropdownResourceResultHandler>();
  options->indexZeroValue = "Choose";
  Ask(field, key, value, [options] { return options->code(); }, "Please choose one.");
  field->onValueChanged += {field, [field](int) { field->Error(""); }};

  const auto fetch = field->Attach<AccountCall>(list);
  fetch->shouldRunOnStart = true;
  fetch->onFailure += {this, [=, this](const std::string& message) {
                         Error(message);
                         After(secondsBetweenTries, [fetch] { fetch->Run(); });
                       }};
  fetch->Attach<ResourceAPICallSuccessHandler>()->onAPICallSuccess +=
      {this, [=, this](const NameValueCollection& values) {
         Error("");
         options->PopulateOptions(values);
       }};
  return options;
}

void AccountForm::Ask(const Ref<Field>& field, const char* key, StringReference& value,
                      std::function<std::string()> read, std::string missing) {
  _entries.push_back({field, &value, std::move(read), std::move(missing)});
  call->errors->AddField(key).onValidationFailure += {field, [field](const std::string& message) {
                                                        field->Error(message);
                                                        field->GetAbove<ScrollView>()->Show(field->object());
                                                      }};
}

void AccountForm::Submit() {
  Error("");
  bool isComplete = true;
  for (const Entry& entry : _entries) {
    if (!entry.field->isActiveAndEnabled() || entry.missing.empty()) continue;
    const bool isBlank = IsBlank(entry.read());
    if (!isBlank && (!entry.isName || BrokenRule(*entry.field).empty())) continue;
    entry.field->Error(isBlank ? entry.missing : BrokenRule(*entry.field));
    isComplete = false;
  }
  if (!isComplete) return;
  for (const Entry& entry : _entries) {
    entry.field->Error(BrokenRule(*entry.field));  // what the back end has complained of, it will say again
    *entry.value = entry.field->isActiveAndEnabled() ? entry.read() : "";
  }
  call->Run();
}

void AccountForm::OnCallFinished() {
  for (const Entry& entry : _entries) *entry.value = "";
  isWaiting(false);
}

void AccountForm::Wait() { isWaiting(true); }

void AccountForm::Fail(const std::string& message) {
  isWaiting(false);
  Error(message);
  GetBelow<ScrollView>()->verticalNormalizedPosition(1);
}

void AccountForm::OnDisabled() {
  if (!_takesBack || !_submit->interactable()) return;  // one that waits has been sent
  for (const Entry& entry : _entries) {
    const Ref<TextField> text = As<TextField>(entry.field);
    if (!text || text->contentType() != ContentType::Password) *entry.value = entry.read();
  }
}

void AccountForm::TakeBack() {
  _takesBack = true;
  for (const Entry& entry : _entries) {
    if (const Ref<TextField> text = As<TextField>(entry.field)) text->text(*entry.value);
    const auto options = entry.field->Get<DropdownResourceResultHandler>();
    if (options && !entry.value->value().empty()) options->usualCode = *entry.value;
    *entry.value = "";
  }
}

void AccountForm::isWaiting(bool value) {
  Keyboard::Current().Focus(nullptr);
  Get<CanvasGroup>()->blocksRaycasts = !value;
  if (wayBack) wayBack->interactable(!value);
  _submit->interactable(!value);
  _submit->label->text(value ? "One moment…" : _submitText);
}

}  // namespace Tandrel
