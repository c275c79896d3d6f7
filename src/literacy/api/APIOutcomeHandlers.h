#pragma once

#include <any>
#include <deque>

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "foundation/web/WebRequestError.h"

namespace Zelmor {

/// Keeps what a successful answer carries, such as a session or a learner, in the app's state.
class APISuccessResponseProcessor : public Asset {
 public:
  virtual void ProcessAPISuccessResponse(const std::any& response) = 0;
};

/// Gets the responses of the APICallHandler on its object.
class APISuccessHandler : public Component {
 public:
  virtual void ProcessAPISuccess(const std::any& response) = 0;
};

class DefaultAPISuccessHandler : public APISuccessHandler {
 public:
  Ref<APISuccessResponseProcessor> successProcessor;  ///< Optional.
  Event<> onAPICallSuccess;                           ///< Raised after the processor has run.

  void ProcessAPISuccess(const std::any& response) override;
};

/// Gets the errors of the APICallHandler on its object and routes each by its type.
class APIErrorHandler : public Component {
 public:
  Event<std::string> onAPICallNetworkError, onAPICallExceptionError;

  void ProcessAPIError(const WebRequestError& error);

 protected:
  virtual void ProcessAPIServerError(const std::string& errorMessage) = 0;
};

class DefaultAPIErrorHandler : public APIErrorHandler {
 public:
  Event<std::string> onAPICallServerError;

 protected:
  void ProcessAPIServerError(const std::string& errorMessage) override { onAPICallServerError(errorMessage); }
};

/// Routes the server's validation errors for a form to the first field that they name.
///
///   errors->AddField("email").onValidationFailure += {email, &Field::Error};
class FormValidationAPIErrorHandler : public APIErrorHandler {
 public:
  struct FieldValidation {
    std::string fieldKey;  ///< What the server calls the field.
    Event<> onValidationSuccess;
    Event<std::string> onValidationFailure;
  };

  /// Raised for an error about the whole form, and for any error that names none of the added fields.
  Event<std::string> onNonFieldError;

  /// Fields are checked in the order in which they were added.
  FieldValidation& AddField(std::string fieldKey);

 protected:
  void ProcessAPIServerError(const std::string& errorMessage) override;

 private:
  std::deque<FieldValidation> _fieldValidations;
};

}  // namespace Zelmor
