#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string_view>

#include "backend/server/port/Port.h"
#include "backend/server/port/Workers.h"
#include "foundation/Names.h"

struct lws;

namespace TandrelBackend::Server {

class Caller;

/// What the peers of a port share.
struct PeerContext {
  /// The callers of one sender that hold long bodies or responses in memory, in the order in which they
  /// began.
  struct Holders {
    std::list<Caller*> callers;
    size_t bytes = 0;
  };

  const Port::Options options;
  Site& site;
  /// Runs a step on the port's thread. Any thread may call it.
  std::function<void(std::function<void()>)> post;
  Workers workers, slowWorkers;
  std::map<std::string, Holders> holders;  ///< By sender. For the port's thread only.
};

/// The other end of one connection, from the end of its request's head until it closes.
class Peer : public std::enable_shared_from_this<Peer> {
 public:
  Peer(lws* connection, PeerContext& context);
  virtual ~Peer() = default;

  virtual void OnOpened() = 0;
  virtual void OnReceived(std::string_view bytes) = 0;
  /// Answers whether the connection stays open.
  virtual bool OnWritable() = 0;
  virtual void OnClosed() {}

 protected:
  /// A value of the request's head, by the library's token for it. The head is there during `OnOpened` only.
  std::string Header(int token) const;
  void SetReading(bool isReading);
  /// Closes the connection after that time, unless a later call or the library's own reading moves the limit.
  /// 0 lifts the limit.
  void CloseAfter(int seconds);
  /// Reads nothing more while a worker runs the job, and then goes on with the step that the job answers.
  /// A job must not touch its peer, which may go meanwhile; the step then doesn't run.
  void Await(Workers& workers, std::function<std::function<void()>(Site&, const Request&)> job);
  /// Comes in place of the step when the job has thrown.
  virtual void OnFailed() = 0;

  lws* const _connection;
  PeerContext& _context;
  Request _request;

 private:
  std::string Sender() const;
  bool IsSecure() const;
};

}  // namespace TandrelBackend::Server
