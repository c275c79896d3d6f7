#pragma once

#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Engine {

/// A web server on this machine that gives the answers a test has written for it.
class TestServer {
 public:
  struct Answer {
    std::string body;
    int status = 200;
    double delay = 0;   ///< Seconds before it is sent.
    int heldUntil = 0;  ///< It waits until so many requests have been under way together, or the server ends.
    bool breaksOff = false;  ///< The connection ends halfway through the body.
    double pause = 0;        ///< Seconds halfway through the body.
    bool staysOpen =
        false;  ///< The connection may be used again, but nobody hears what comes through it then.
    std::string headers{};  ///< Further lines of the head, each with its line break.
  };

  TestServer();
  ~TestServer();

  /// "http://127.0.0.1:PORT" and the path.
  std::string Address(const std::string& path) const;
  /// What to answer from now on; any other path is not found.
  void Serve(const std::string& path, Answer answer);
  /// The requests that have come, whole and in order.
  std::vector<std::string> requests();
  /// The largest number of requests that were under way together.
  int mostAtOnce();

 private:
  void Listen();
  void Talk(int connection);

  int _listening, _port;
  std::mutex _mutex;  // guards all below
  std::map<std::string, Answer> _answers;
  std::vector<std::string> _requests;
  int _atOnce = 0, _mostAtOnce = 0;
  bool _isEnding = false;
  std::condition_variable _changed;
  std::vector<std::thread> _talking;

  std::thread _thread;
};

}  // namespace Engine
