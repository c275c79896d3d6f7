#include "backend/server/BackEndAddress.h"

#include "backend/server/HTTPServer.h"
#include "engine/core/App.h"
#include "engine/device/Content.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"

namespace TandrelBackend {

std::string BackEndAddress::GetValue() { return setting().empty() ? OwnServer().address() : setting(); }

std::string BackEndAddress::setting() {
  std::string address = Settings::Get("backend-address");
  while (address.ends_with('/')) address.pop_back();
  return address;
}

Server::HTTPServer& BackEndAddress::OwnServer() {
  auto& server = RunState<std::optional<Server::HTTPServer>>();
  if (!server) {
    server.emplace(Server::HTTPServer::Options{
        .store = {DataFolder::path() + "/server", Server::Store::KeyOfDevice(Device::id())},
        // The only peer is this app, which must not be dropped while it loads or is suspended.
        .port = {.admitsGuests = true, .patience = 600},
        .contentFolder = ContentFile(""),
        .passwordIterations = ownPasswordIterations.value_or(Server::Accounts::usualPasswordIterations)});
  }
  return *server;
}

std::string BackEndFile::GetValue() {
  const std::string given = Settings::Get(setting);
  return given.empty() ? backEndAddress->value() + path : given;
}

}  // namespace TandrelBackend
