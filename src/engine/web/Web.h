#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Task.h"

namespace Engine {

struct WebRequest {
  std::string method = "GET";
  std::string address;  ///< http, https or file
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;
  /// Seconds until the answer has begun, or the request is given up. Then the answer has an hour to arrive;
  /// with 0, the request has that hour for all.
  double timeOut = 0;
  /// Where the answer's body goes; empty means into memory. The file is there once it is complete.
  std::string toFile;
};

struct WebResponse {
  enum class Outcome { Success, NoConnection, HTTPError, UnusableData };

  Outcome outcome = Outcome::NoConnection;
  int status = 0;
  std::string body;
  std::string error;  ///< What went wrong, for a log or a developer.

  bool isSuccess() const { return outcome == Outcome::Success; }
};

/// The way to servers and to files by their address.
struct Web {
  /// Two PATCH requests to one address go one after the other, so that the later one has the last word, and
  /// so do two requests that fill one file. A header with a line break fails with an ArgumentError. An answer
  /// from the network that is longer than 32 MB is unusable.
  static Task<WebResponse> Send(WebRequest request);
  /// Takes in what has arrived since the last call, and answers whether any request has ended.
  static bool Receive();
  /// Waits until every request has its answer, for programs whose clock runs faster than the real one.
  /// Answers whether there was any.
  static bool ReceiveAll();
  /// Breaks off what is under way, without an answer; for the end of the run.
  static void DropAll();
};

}  // namespace Engine
