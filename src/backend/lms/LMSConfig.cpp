#include "backend/lms/LMSConfig.h"

#include <filesystem>

#include "backend/server/BackEndAddress.h"
#include "engine/data/Format.h"
#include "engine/web/Address.h"
#include "foundation/web/WebRequestBuilder.h"

namespace TandrelBackend::LMS {

static const ConfigOf<LMSConfig> config([](LMSConfig& config) {
  ServerProfileManager& profiles = config.profileManager;
  profiles.formatter = {"[address]/api/", {"address"}};
  profiles.releaseProfile.variableValues.Add("address", backEndAddress);
  profiles.developmentProfile.variableValues.Add("address", "http://127.0.0.1:8090");  // the program `server`
  config.loginEndpoint = "auth/login";
  config.registrationEndpoint = "auth/registration";
  config.getUserEndpoint = "users/{0}";
  config.teamEndpoint = "teams";
  config.getTeamEndpoint = "teams/{0}";
  config.learnerEndpoint = "learners";
  config.getLearnerEndpoint = "learners/{0}";
  config.dialectsEndpoint = "resources/dialects";
  config.countriesEndpoint = "resources/countries";
  config.referrersEndpoint = "resources/referrers";
  config.facilitatorTypesEndpoint = "resources/facilitator-types";
  config.teamTypesEndpoint = "resources/team-types";
});

std::string ServerProfileFormatter::GetServerBaseURI(const ServerProfile& profile) const {
  std::string address = serverBaseURIFormat;
  for (const std::string& name : variables)
    address = Replace(address, Format("[{0}]", name), profile.variableValues.At(name).value());
  return address;
}

std::string LMSConfig::baseUrl() { return Instance().profileManager.GetUri(); }

std::string LMSConfig::BuildUri(const std::string& relativeUri) {
  if (Address::Parse(relativeUri)) return EndWithForwardSlash(relativeUri);
  const std::optional<Address> base = Address::Parse(baseUrl());
  if (!base) throw FormatError("Malformed URI in the LMS config.");
  std::filesystem::path path = base->path.empty() ? "/" : base->path;
  if (!relativeUri.empty()) path.replace_filename(relativeUri);
  return EndWithForwardSlash(base->site + path.lexically_normal().generic_string());
}

std::string LMSConfig::RequestURL(Endpoint endpoint, int id) {
  return BuildUri(Format(Instance().*endpoint, id));
}

}  // namespace TandrelBackend::LMS
