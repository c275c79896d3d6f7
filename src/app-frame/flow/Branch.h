#pragma once

#include "app-frame/flow/Link.h"
#include "foundation/variables/Condition.h"

namespace Zelmor {

/// Moves on into its children when its condition holds, and past them otherwise.
class Branch : public Link {
 public:
  void Next() override {
    if (!ConditionResult() || !Enter()) Link::Next();
  }
  virtual bool ConditionResult() const = 0;

 protected:
  void OnDoVisit() override { Next(); }
};

class ConditionBranch : public Branch {
 public:
  explicit ConditionBranch(Condition condition) : condition(std::move(condition)) {}

  Condition condition;

  bool ConditionResult() const override { return condition.result(); }
};

class MultiConditionBranch : public Branch {
 public:
  enum class Type { AND, OR };

  Type type = Type::AND;
  std::vector<Condition> conditions;

  /// An empty list of conditions gives false, whatever the type.
  bool ConditionResult() const override;
};

}  // namespace Zelmor
