#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

/// One of gRPC's channel arguments.
struct ChannelOption {
  std::string Name;
  std::variant<int, std::string> Value;
  bool operator==(const ChannelOption&) const = default;
};

struct ChannelTarget {
  std::string Host;
  int Port = 0;
  /// The trusted roots as PEM; none for a connection without TLS.
  std::optional<std::string> RootCertificates;
  /// False: nothing connects, and every call fails as unavailable.
  bool IsPeerAllowed = true;
  std::vector<ChannelOption> Options;
};

/// The connection to one server: the end of the chain, and the only class that knows the gRPC library.
///
/// A thread of its own waits for the network. What it receives is queued until the main thread calls Deliver, so
/// hooks and callers need no locks.
class GRPCChannel : public CallInvoker {
 public:
  /// Goes through the proxy that the environment variable http_proxy names, if any.
  static std::shared_ptr<GRPCChannel> Create(const ChannelTarget& target);

  /// Begins to connect. Succeeds when the server is first reached; cancelled by Shutdown.
  virtual Engine::Task<> ConnectAsync() = 0;
  /// Completes the tasks whose outcome has arrived. While unary calls are under way, also those that these start, it
  /// waits for them up to the limit.
  virtual void Deliver(std::chrono::milliseconds limit = {}) = 0;
  /// All calls fail as cancelled before it returns, and so do later ones.
  virtual void Shutdown() = 0;
};

}  // namespace Veltrane
