#include "backend/lms/Messages.h"

namespace TandrelBackend::LMS {

JSONNode LoginRequestBody::ToJSON() const {
  return JSONNode::Object().Set("email", email).Set("password", password);
}

JSONNode RegistrationRequestBody::ToJSON() const {
  return JSONNode::Object()
      .Set("first_name", firstName)
      .Set("last_name", lastName)
      .Set("email", email)
      .Set("password1", password1)
      .Set("password2", password2)
      .Set("country", country)
      .Set("facilitator_type", facilitatorType)
      .Set("how_did_you_hear_about_us", howDidYouHearAboutUs)
      .Set("specify_how_did_you_hear_about_us", specifyHowDidYouHearAboutUs);
}

JSONNode CreateLearnerRequestBody::ToJSON() const {
  return JSONNode::Object()
      .Set("first_name", firstName)
      .Set("last_name", lastName)
      .Set("gender", gender)
      .Set("date_of_birth", dateOfBirth)
      .Set("dialect", dialect)
      .Set("team", teamId);
}

ResourcesResponse::ResourcesResponse(const JSONNode& pairs) {
  const auto isGiven = [](const JSONNode& item) { return item && !IsBlank(item.text()); };
  for (const JSONNode& pair : pairs.elements()) {
    if (isGiven(pair[0]) && isGiven(pair[1])) nameValueCollection.Add(pair[1].text(), pair[0].text());
  }
}

DateTime ProgressKind::TimestampOf(const JSONNode& answer) const {
  return DateTime::Parse(answer[timestampKey].text()).value_or(DateTime::Now());
}

}  // namespace TandrelBackend::LMS
