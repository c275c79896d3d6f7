#include <csignal>
#include <cstdio>

#include "backend/server/HTTPServer.h"

using namespace TandrelBackend;

static constexpr char help[] =
    R"(Runs the back end by itself, for several copies of the app or behind a web server.

  server FOLDER [PORT]

It keeps its accounts in the folder and listens on this machine alone, on port 8090 unless another is named.
)";

int main(int count, char** arguments) {
  const std::optional<int> port = count == 3 ? ParseNumber<int>(arguments[2]) : 8090;
  if (count < 2 || count > 3 || !port) return std::fputs(help, stderr), 2;

  sigset_t endings;
  sigemptyset(&endings);
  for (const int signal : {SIGINT, SIGTERM}) sigaddset(&endings, signal);
  pthread_sigmask(SIG_BLOCK, &endings, nullptr);
  try {
    const Server::HTTPServer server({.folder = arguments[1], .port = {.number = *port}});
    std::fprintf(stderr, "Give the app the setting backend-address = %s\n", server.address().c_str());
    int signal;
    sigwait(&endings, &signal);
  } catch (const std::exception& error) {
    return std::fprintf(stderr, "%s\n", error.what()), 1;
  }
}
