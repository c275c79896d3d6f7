#include "engine/web/Web.h"

#include <curl/curl.h>

#include <algorithm>
#include <memory>
#include <optional>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/web/Address.h"
#include "engine/web/Mail.h"

namespace Engine {

namespace {

constexpr long connectLimit = 15, stallLimit = 30;  // seconds
// What an answer from the network may have. A child's record has some hundred KB, which the slowest
// connection carries in some minutes.
constexpr size_t sizeLimit = 32 << 20;
constexpr double answerLimit = 3600;             // seconds
constexpr int64_t reuseLimit = 60 * 10'000'000;  // ticks of the wall clock

/// Whether the address is this machine's own. A proxy couldn't reach it, and would read the passwords.
bool IsOnThisMachine(const std::string& address) {
  const std::string site = ToLower(Address::Parse(address).value_or(Address()).site);
  const auto isAt = [&](const char* host) { return site.find(host) != site.npos; };
  return isAt("//127.") || isAt("//localhost") || isAt("//[::1]");
}

/// A request on its way, with all that the library needs of it until the answer is complete.
class Transfer {
 public:
  Transfer(WebRequest request, std::optional<Mail> mail)
      : request(std::move(request)), handle(curl_easy_init()), _mail(std::move(mail)) {}
  ~Transfer() {
    curl_easy_cleanup(handle);
    curl_slist_free_all(_headers);
  }
  Transfer(const Transfer&) = delete;

  void Start() {
    isStarted = true;
    Set(CURLOPT_URL, request.address.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    if (IsOnThisMachine(request.address)) Set(CURLOPT_NOPROXY, "*");
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // else a frame would wait for a name server that is silent
    Set(CURLOPT_ACCEPT_ENCODING, "");
    SetTimeLimits();
    Set(CURLOPT_ERRORBUFFER, _error);
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::Take);
    if (_mail) return StartMail();
    if (const std::string trusted = Settings::Get("backend-certificates"); !trusted.empty())
      Set(CURLOPT_CAINFO, trusted.c_str());  // the system's folder of authorities counts as well
    if (request.method == "GET") {
      Set(CURLOPT_FOLLOWLOCATION, 1L);
      Set(CURLOPT_MAXREDIRS, 5L);
    } else {
      Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
      Set(CURLOPT_POSTFIELDS, request.body.data());
      Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
      AddHeader("Expect:");  // the server needn't be asked before each body
      // On a used connection, the library repeats what gets no answer, and so would add it twice.
      if (request.method == "POST") Set(CURLOPT_FRESH_CONNECT, 1L);
    }
    for (const auto& [name, value] : request.headers) {
      AddHeader(IsBlank(value) ? name + ";" : name + ": " + value);  // with a colon the library leaves it out
    }
    Set(CURLOPT_HTTPHEADER, _headers);
  }

  void End(CURLcode result) {
    _response.status = status();
    _response.outcome = Judge(result);
    if (_response.isSuccess() && !request.toFile.empty()) KeepFile();
    if (!_response.isSuccess()) {
      if (_response.error.empty()) _response.error = *_error ? _error : curl_easy_strerror(result);
      const std::optional<Address> address = Address::Parse(request.address);
      Log::Warning(Format("{0} {1}: {2}", request.method, address ? address->withoutQuery() : "nowhere",
                          _response.error));
    }
    source.End(std::move(_response));
  }

  const WebRequest request;
  CURL* const handle;
  const TaskSource<WebResponse> source;
  bool isStarted = false;

 private:
  template <class Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(handle, option, value);
  }
  void AddHeader(const std::string& line) { _headers = curl_slist_append(_headers, line.c_str()); }

  void SetTimeLimits() {
    _timeFactor = std::max(1, ParseNumber<int>(Settings::Get("time-limit-factor")).value_or(1));
    Set(CURLOPT_CONNECTTIMEOUT, connectLimit * _timeFactor);
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, stallLimit * _timeFactor);
    EndWithin(request.timeOut > 0 ? request.timeOut : answerLimit);
  }
  /// Counts from the request's start.
  void EndWithin(double seconds) { Set(CURLOPT_TIMEOUT_MS, long(seconds * 1000) * _timeFactor); }

  void StartMail() {
    Set(CURLOPT_PROTOCOLS_STR, "smtp");
    Set(CURLOPT_USE_SSL, long(CURLUSESSL_ALL));
    if (!_mail->certificates.empty()) Set(CURLOPT_CAINFO, _mail->certificates.c_str());
    Set(CURLOPT_USERNAME, _mail->from.address.c_str());
    Set(CURLOPT_PASSWORD, _mail->password.c_str());
    Set(CURLOPT_MAIL_FROM, _mail->from.address.c_str());
    AddHeader(_mail->to.address);
    Set(CURLOPT_MAIL_RCPT, _headers);
    Set(CURLOPT_UPLOAD, 1L);
    Set(CURLOPT_READDATA, this);
    Set(CURLOPT_READFUNCTION, &Transfer::Give);
  }

  static size_t Give(char* bytes, size_t size, size_t count, Transfer* transfer) {
    const size_t given = transfer->request.body.copy(bytes, size * count, transfer->_given);
    transfer->_given += given;
    return given;
  }

  int status() const {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
  }
  /// Whether the status means success; a `file:` address has the status 0.
  bool isWelcome() const { return status() == 0 || status() / 100 == 2; }

  WebResponse::Outcome Judge(CURLcode result) {
    using enum WebResponse::Outcome;
    if (result == CURLE_WRITE_ERROR || result == CURLE_BAD_CONTENT_ENCODING) return UnusableData;
    if (result != CURLE_OK) return NoConnection;
    if (isWelcome()) return Success;
    _response.error = Format("HTTP status {0}", status());
    return HTTPError;
  }

  FileWriter& File() { return _file ? *_file : _file.emplace(request.toFile); }

  void KeepFile() {
    try {
      File().Keep();
    } catch (const FileError& error) {
      _response.outcome = WebResponse::Outcome::UnusableData;
      _response.error = error.what();
    }
  }

  static size_t Take(const char* bytes, size_t, size_t count, Transfer* transfer) {
    transfer->EndWithin(transfer->request.timeOut + answerLimit);
    try {
      transfer->_taken += count;
      const bool isFile = transfer->status() == 0;
      if (transfer->_taken > sizeLimit && !isFile) throw InvalidDataError("The answer is too long");
      if (!transfer->request.toFile.empty() && transfer->isWelcome()) {
        transfer->File().Write({bytes, count});
      } else {
        transfer->_response.body.append(bytes, count);
      }
      return count;
    } catch (const std::exception& error) {
      transfer->_response.error = error.what();
      return CURL_WRITEFUNC_ERROR;
    }
  }

  const std::optional<Mail> _mail;
  size_t _given = 0, _taken = 0;
  long _timeFactor = 1;
  // For a mail, this list holds the recipients.
  curl_slist* _headers = nullptr;
  std::optional<FileWriter> _file;
  WebResponse _response;
  char _error[CURL_ERROR_SIZE]{};
};

/// Every transfer of the run, in the order in which they were asked for.
class Transfers {
 public:
  Transfers() : _multi(curl_multi_init()) {}
  ~Transfers() {
    DropAll();
    curl_multi_cleanup(_multi);
  }
  Transfers(const Transfers&) = delete;

  Task<WebResponse> Add(WebRequest request, std::optional<Mail> mail = {}) {
    ForgetOldConnections();
    const auto& transfer = _all.emplace_back(std::make_unique<Transfer>(std::move(request), std::move(mail)));
    const Task<WebResponse> task = transfer->source.task();
    StartDue();
    return task;
  }

  bool Receive() {
    if (_all.empty()) return false;
    bool hasEnded = false;
    int count;
    curl_multi_perform(_multi, &count);
    while (const CURLMsg* message = curl_multi_info_read(_multi, &count)) {
      const CURLcode result = message->data.result;
      Transfer* transfer;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      Take(transfer)->End(result);
      hasEnded = true;
    }
    StartDue();
    return hasEnded;
  }

  void DropAll() {
    while (!_all.empty()) Take(_all.back().get());
  }

  bool ReceiveAll() {
    if (_all.empty()) return false;
    for (Receive(); !_all.empty(); Receive()) curl_multi_poll(_multi, nullptr, 0, 100, nullptr);
    return true;
  }

 private:
  std::unique_ptr<Transfer> Take(Transfer* transfer) {
    const auto place = std::ranges::find(_all, transfer, &std::unique_ptr<Transfer>::get);
    std::unique_ptr<Transfer> taken = std::move(*place);
    _all.erase(place);
    curl_multi_remove_handle(_multi, taken->handle);
    return taken;
  }

  /// After a night, a router may have dropped them without a word. The library wouldn't know, since its clock
  /// sleeps with the device. And while a connection is in use, nobody looks where a server has moved to.
  void ForgetOldConnections() {
    const int64_t now = WallClock::utcTicks();
    if (!_all.empty() || std::abs(now - _connectedSince) < reuseLimit) return;
    curl_multi_cleanup(_multi);
    _multi = curl_multi_init();
    _connectedSince = now;
  }

  void StartDue() {
    for (const auto& transfer : _all) {
      if (transfer->isStarted || IsBehindAnother(*transfer)) continue;
      transfer->Start();
      curl_multi_add_handle(_multi, transfer->handle);
    }
  }

  /// The address or file that the request changes. Requests with the same target run one after the other.
  static std::string TargetOf(const WebRequest& request) {
    return request.method == "PATCH" ? request.address : request.toFile;
  }

  bool IsBehindAnother(const Transfer& transfer) const {
    const std::string target = TargetOf(transfer.request);
    const auto first =
        std::ranges::find_if(_all, [&](const auto& other) { return TargetOf(other->request) == target; });
    return !target.empty() && first->get() != &transfer;
  }

  CURLM* _multi;
  std::vector<std::unique_ptr<Transfer>> _all;
  int64_t _connectedSince = 0;
};

}  // namespace

Task<WebResponse> Web::Send(WebRequest request) {
  for (const auto& [name, value] : request.headers) {
    if ((name + value).find_first_of("\r\n") != std::string::npos) {
      throw ArgumentError("A header holds a line break", "request");
    }
  }
  return RunState<Transfers>().Add(std::move(request));
}

static Task<bool> IsSuccess(Task<WebResponse> sending) { co_return (co_await sending).isSuccess(); }

Task<bool> Mail::Send() const {
  const std::string address = "smtp://" + host + (host.find(':') == std::string::npos ? ":587" : "");
  return IsSuccess(RunState<Transfers>().Add({.method = "MAIL", .address = address, .body = Text()}, *this));
}

bool Web::Receive() { return RunState<Transfers>().Receive(); }
bool Web::ReceiveAll() { return RunState<Transfers>().ReceiveAll(); }
void Web::DropAll() { RunState<Transfers>().DropAll(); }

}  // namespace Engine
