#pragma once

#include "app-frame/forms/Form.h"
#include "app-frame/validation/TextValidation.h"
#include "backend/account/AccountCall.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/TextField.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

class DropdownResourceResultHandler;

/// A form that feeds a call of the back end. It names all that is missing at once, puts the back end's
/// complaints beside their fields, and takes no fingers while it waits.
///
/// A `key` is what the back end calls a field. A `value` is the caller's, and filled only during the call.
class AccountForm : public Form {
 public:
  AccountForm(const std::string& title, Ref<APICallEvent> caller, float width = 780);

  const Ref<AccountCall> call;
  /// The button that leads away. It is closed while the form waits: whoever left then could lose what they
  /// wrote, or send it twice.
  Ref<Button> wayBack;

  /// Adds a row for fields that stand side by side.
  Ref<Row> AddLine();
  /// Adds the button that sends the form.
  Ref<Button> AddSubmit(const Spot& spot, const std::string& text);

  /// The field shows `fault` while what is typed breaks the rule; without a rule it only mustn't be empty.
  /// The form can be sent all the same: the back end has the last word, but for names that the app can't
  /// write.
  Ref<TextField> Ask(const Ref<TextField>& field, const char* key, StringReference& value,
                     Ref<TextValidation> rule = {}, std::string fault = {});
  /// Asks for a choice from one of the back end's lists. The list is fetched again until it has arrived.
  Ref<DropdownResourceResultHandler> Ask(const Ref<Dropdown>& field, const char* key, StringReference& value,
                                         Ref<APICallEvent> list);
  /// `missing` is the message for an empty field; without one the field is optional. A hidden field is sent
  /// empty.
  void Ask(const Ref<Field>& field, const char* key, StringReference& value,
           std::function<std::string()> read, std::string missing);

  void Submit();
  /// Keeps the form waiting during the steps that follow its call, until `Fail` is called or the scene ends.
  void Wait();
  void Fail(const std::string& message);

  /// Fills in what was typed here, passwords excepted, when the form was last left without being sent.
  void TakeBack();

 private:
  struct Entry {
    Ref<Field> field;
    StringReference* value;
    std::function<std::string()> read;
    std::string missing;
    bool isName = false;
  };

  void OnDisabled() override;
  void OnCallFinished();
  void isWaiting(bool value);

  std::vector<Entry> _entries;
  Ref<Button> _submit;
  std::string _submitText;
  bool _takesBack = false;
};

// Rules for the fields of a form.
inline const AssetOf<WritableTextValidation> nameRule("Name Rule");
inline constexpr char unwritableName[] = "Please use letters such as A to Z.";
inline const AssetOf<EmailTextValidation> emailRule("E-mail Rule");
inline const AssetOf<PasswordTextValidation> passwordRule("Password Rule");

}  // namespace Tandrel
