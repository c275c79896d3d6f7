#pragma once

#include <string>
#include <thread>

#include "engine/device/Files.h"

namespace Engine {

/// Takes one mail on this machine, as a provider's server would: enciphered, and only with a password. It
/// lives on a thread of its own.
class MailServer {
 public:
  MailServer();
  ~MailServer() { Close(); }

  /// For the settings "mail-host" and "mail-certificates".
  const std::string& host() const { return _host; }
  std::string certificates() const { return _folder.path + "/certificate.pem"; }
  /// Waits for the end of the connection; then all that was said once it was enciphered.
  std::string Heard();

 private:
  void Serve();
  void Close();

  const TemporaryFolder _folder;
  int _listening;
  std::string _host, _heard;
  std::thread _thread;
};

}  // namespace Engine
