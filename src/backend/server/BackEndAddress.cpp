#include "backend/server/BackEndAddress.h"

#include "backend/server/HTTPServer.h"
#include "engine/core/App.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/web/Web.h"

namespace TandrelBackend {

std::string BackEndAddress::GetValue() { return setting().empty() ? OwnServer().address() : setting(); }

std::string BackEndAddress::setting() {
  std::string address = Settings::Get("backend-address");
  while (address.ends_with('/')) address.pop_back();
  return address;
}

Server::HTTPServer& BackEndAddress::OwnServer() {
  struct Own {
    std::optional<Server::HTTPServer> server;
    ~Own() { Web::DropAll(); }  // or the server would wait for the rest of a request that is half sent
  };
  auto& server = RunState<Own>().server;
  if (!server) {
    server.emplace(
        Server::HTTPServer::Options{.folder = DataFolder::path() + "/server",
                                    .port = {.admitsGuests = true},
                                    .cipherKey = CipherKey::FromPassword(Device::id(), "server", 1000)});
  }
  return *server;
}

std::string BackEndFile::GetValue() {
  const std::string given = Settings::Get(setting);
  return given.empty() ? backEndAddress->value() + path : given;
}

}  // namespace TandrelBackend
