#pragma once

#include "engine/core/Ref.h"
#include "foundation/json/JSONUtility.h"
#include "foundation/variables/GenericVariable.h"

namespace Zelmor {

/// What a save file holds of an asset: its stored fields, by name.
class ISavedData {
 public:
  virtual ~ISavedData() = default;
  virtual Event<>& onChanged() = 0;
  virtual JSONNode ToJSON() const = 0;
  /// Takes over the file's fields without notifying; those that the file lacks keep their values. A field of
  /// the wrong type fails with an InvalidDataError before anything has changed.
  virtual void Overwrite(const JSONNode& fields) = 0;
  /// Whether the asset is as it would be without a file.
  virtual bool isInitial() const = 0;
};

/// Saves the initial and the current value of a variable.
template <class T>
class SavedVariable : public ISavedData {
 public:
  explicit SavedVariable(GenericVariable<T>& variable) : _variable(variable) {}

  Event<>& onChanged() override { return _variable->onChanged(); }
  JSONNode ToJSON() const override {
    return JSONNode::Object()
        .Set("DeveloperDescription", "")  // never read, but part of the file format
        .Set("_initialValue", JSONUtility::ToJSON(_variable->initialValue))
        .Set("_runtimeValue", JSONUtility::ToJSON(_variable->value()));
  }
  void Overwrite(const JSONNode& fields) override {
    const std::optional<T> initial = Read(fields["_initialValue"]), current = Read(fields["_runtimeValue"]);
    if (initial) _variable->initialValue = *initial;
    if (current) _variable->SetValue(*current);
  }
  bool isInitial() const override { return _variable->value() == _variable->initialValue; }

 private:
  static std::optional<T> Read(const JSONNode& field) {
    return field ? std::optional<T>(JSONUtility::ExtractStrictly<T>(field)) : std::nullopt;
  }

  Ref<GenericVariable<T>> _variable;
};

}  // namespace Zelmor
