#pragma once

#include "foundation/variables/GenericCustomVariable.h"

namespace TandrelBackend {

namespace Server {
class HTTPServer;
}

/// Where the back end is, without a slash at the end: the setting "backend-address". Where that is empty, the
/// first read starts a server inside the app, which keeps its accounts enciphered in the data folder.
class BackEndAddress : public StringCustomVariable {
 public:
  std::string GetValue() override;

  /// The setting alone: empty for the app's own server, whose port changes at every start.
  static std::string setting();
  static Server::HTTPServer& OwnServer();
  /// For tests, which have no time to hash passwords properly.
  static inline std::optional<int> ownPasswordIterations;
};

/// The address of something that the back end serves, unless a setting names another place for it.
class BackEndFile : public StringCustomVariable {
 public:
  std::string setting, path;

  std::string GetValue() override;
};

inline const AssetOf<BackEndAddress> backEndAddress("Back-End Address");

}  // namespace TandrelBackend
