#pragma once

#include "engine/data/OrderedMap.h"
#include "foundation/tools/ScriptableConfigBase.h"
#include "foundation/variables/GenericReference.h"

namespace TandrelBackend::LMS {

/// What sets one installation of the back end apart from the others.
struct ServerProfile {
  OrderedMap<std::string, StringReference> variableValues;
};

/// Makes the back end's base address from a profile.
struct ServerProfileFormatter {
  std::string serverBaseURIFormat;  ///< "https://[host]/api/"
  std::vector<std::string> variables;

  /// Fails with a KeyNotFoundError when the profile lacks one of the variables.
  std::string GetServerBaseURI(const ServerProfile& profile) const;
};

/// Chooses the installation that the calls go to: the release profile, unless a developer has chosen another.
struct ServerProfileManager {
  ServerProfileFormatter formatter;
  ServerProfile releaseProfile, developmentProfile;
  std::optional<ServerProfile> chosenProfile;

  const ServerProfile& currentProfile() const { return chosenProfile ? *chosenProfile : releaseProfile; }
  void SetProfile_Release() { chosenProfile.reset(); }
  std::string GetUri() const { return formatter.GetServerBaseURI(currentProfile()); }
};

/// Where the back end is, and the paths of its calls from there.
class LMSConfig : public ScriptableConfigBase<LMSConfig> {
 public:
  using Endpoint = std::string LMSConfig::*;

  ServerProfileManager profileManager;

  std::string loginEndpoint, registrationEndpoint, teamEndpoint, learnerEndpoint;
  std::string getUserEndpoint, getTeamEndpoint, getLearnerEndpoint;  ///< "{0}" stands for the id.
  std::string dialectsEndpoint, countriesEndpoint, referrersEndpoint, facilitatorTypesEndpoint,
      teamTypesEndpoint;

  static std::string baseUrl();
  /// An endpoint's whole address, ending in a slash. Fails with a FormatError when the base address is
  /// malformed.
  static std::string BuildUri(const std::string& relativeUri);
  static std::string RequestURL(Endpoint endpoint, int id = 0);
};

}  // namespace TandrelBackend::LMS
