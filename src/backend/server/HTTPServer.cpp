#include "backend/server/HTTPServer.h"

#include <filesystem>
#include <fstream>

#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"
#include "engine/web/Address.h"

namespace TandrelBackend::Server {

static constexpr char avatar[] = "anchor";
static constexpr std::string_view callsPath = "/api/";

static bool IsAboutSomebody(const std::string& field) {
  return field.starts_with("User") || field.starts_with("Team") || field.starts_with("Learner");
}

HTTPServer::HTTPServer(Options options)
    : accounts(options.store, options.passwordIterations),
      _options(std::move(options)),
      _port(_options.port, *this, _options.rooms ? _options.rooms : &_rooms) {}

Response HTTPServer::Respond(const Request& request) {
  if (request.path.starts_with(callsPath)) {
    Request call = request;
    call.path.erase(0, callsPath.size());
    try {
      const Answer answer = accounts.Serve(call);
      return {answer.status, answer.ToJSONText()};
    } catch (const FileError& error) {
      Log::Error(error.what());
      const bool isOfApp = _options.store.cipherKey.has_value();  // another may run far from the reader
      return Response::Refusal(500, isOfApp ? cantSave : "The server can't save. Is its disk full?");
    }
  }
  const std::string asked = request.method + " " + request.path;
  if (asked == "GET /ping") return {200, "ok", "text/plain"};
  if (asked == "GET /config/force-update.json") {
    const std::string file = _options.store.folder + "/force-update.json";
    return {200, FileExists(file) ? ReadFile(file) : "{}"};
  }
  if (asked == "GET /media/avatar.png") {
    const std::string file = Format("{0}pictures/{1}.png", _options.contentFolder, avatar);
    if (FileExists(file)) return {200, ReadFile(file), "image/png"};
  }
  if (asked == "POST /forms/feedback") return KeepFeedback(request.body);
  return Response::Refusal(404, "Not found.");
}

bool HTTPServer::IsSignedIn(const Request& request) { return accounts.UserOf(request).has_value(); }

std::optional<SocketService::Identity> HTTPServer::Identify(const Request& request, int team) {
  const std::optional<int> user = accounts.UserOf(request);
  if (!user || !accounts.IsInTeam(*user, team)) return std::nullopt;
  return SocketService::Identity{*user, team};
}

/// These calls hash a password.
bool HTTPServer::IsSlow(const Request& request) const { return request.path.starts_with("/api/auth/"); }

Response HTTPServer::KeepFeedback(const std::string& body) {
  JSONNode form = JSONNode::Object();
  for (const std::string& field : Split(Replace(body, "+", " "), "&")) {
    const size_t equals = field.find('=');
    if (equals == field.npos) return Response::Refusal(400, "The body is no form.");
    const std::string name = Unescape(field.substr(0, equals));
    // The feedback file is plain text, so it leaves out the names that a sealed store protects.
    if (!_options.store.cipherKey || !IsAboutSomebody(name))
      form.Set(name, Unescape(field.substr(equals + 1)));
  }
  const std::string file = _options.store.folder + "/feedback.jsonl";
  const std::lock_guard lock(_feedbackMutex);
  if (!FileExists(file)) WriteFile(file, "");  // so that nobody else may read it
  const std::string line = form.ToJSONText();
  const auto size = std::filesystem::file_size(file);
  if (size + line.size() >= longestFeedbackFile) {
    Log::Warning("Feedback is refused until this file is moved away: " + file);
    return Response::Refusal(507, "There is no room for more feedback.");
  }
  if (!(std::ofstream(file, std::ios::app) << line << std::endl)) {
    std::filesystem::resize_file(file, size);  // else the next line would join half of this one
    throw FileError("Can't write " + file);
  }
  return {200, "", "text/plain"};
}

}  // namespace TandrelBackend::Server
