#include "literacy/api/APIOutcomeHandlers.h"

#include "engine/data/JSONNode.h"

namespace Zelmor {

void DefaultAPISuccessHandler::ProcessAPISuccess(const std::any& response) {
  if (successProcessor) successProcessor->ProcessAPISuccessResponse(response);
  onAPICallSuccess();
}

void APIErrorHandler::ProcessAPIError(const WebRequestError& error) {
  using Type = WebRequestError::ErrorType;
  switch (error.errorType) {
    case Type::ServerError: ProcessAPIServerError(error.errorResponse); break;
    case Type::NetworkError: onAPICallNetworkError(error.errorResponse); break;
    case Type::ExceptionError: onAPICallExceptionError(error.errorResponse); break;
  }
}

/// A failing server may answer with something other than JSON, such as a web page: that reads as no
/// complaints.
static JSONNode ReadComplaints(const std::string& answer) {
  try {
    return JSONNode::Parse(answer);
  } catch (const FormatError&) {
    return {};
  }
}

static std::string FirstMessage(const JSONNode& complaints) {
  if (complaints.isArray()) return FirstMessage(complaints[0]);
  if (complaints.isObject() && !complaints.members().isEmpty()) {
    return FirstMessage(complaints.members().begin()->second);
  }
  return complaints.isText() ? complaints.text() : "Something went wrong. Please try again.";
}

FormValidationAPIErrorHandler::FieldValidation& FormValidationAPIErrorHandler::AddField(
    std::string fieldKey) {
  return _fieldValidations.emplace_back(std::move(fieldKey));
}

void FormValidationAPIErrorHandler::ProcessAPIServerError(const std::string& errorMessage) {
  const JSONNode complaints = ReadComplaints(errorMessage);
  if (const JSONNode& general = complaints["non_field_errors"]) return onNonFieldError(FirstMessage(general));
  const auto rejected = std::ranges::find_if(
      _fieldValidations, [&](const FieldValidation& field) { return bool(complaints[field.fieldKey]); });
  if (rejected == _fieldValidations.end()) return onNonFieldError(FirstMessage(complaints));
  for (auto field = _fieldValidations.begin(); field != rejected; ++field) field->onValidationSuccess();
  rejected->onValidationFailure(FirstMessage(complaints[rejected->fieldKey]));
}

}  // namespace Zelmor
