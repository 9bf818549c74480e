#pragma once

#include "engine/object/object.h"
#include "engine/object/ordered_map.h"
#include "framework/extras/network/network_message.h"
#include "framework/util/error/error.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IUpdateScheduler;

// Delegates and receivers derive from Engine::Object and are held weakly. What they throw reaches the caller.

class INetworkClientDelegate {
 public:
  virtual ~INetworkClientDelegate() = default;
  virtual void OnClientConnected() = 0;
  virtual void OnClientDisconnected() = 0;
  virtual void OnMessageReceived(const NetworkMessageData& data) = 0;
  virtual void OnNetworkError(const Error& err) = 0;
};

class INetworkClient : public virtual INetworkMessageSender, public IDisposable {
 public:
  virtual bool Connected() const = 0;
  virtual void Connect() = 0;
  virtual void Disconnect() = 0;
  /// A delegate that is added to a connected client is notified at once.
  virtual void AddDelegate(INetworkClientDelegate* delegate) = 0;
  virtual void RemoveDelegate(INetworkClientDelegate* delegate) = 0;
  /// Replaces the one receiver, which gets each message after the delegates.
  virtual void RegisterReceiver(INetworkMessageReceiver* receiver) = 0;
  /// Milliseconds since a timestamp of the server.
  virtual int GetDelay(int networkTimestamp) const = 0;
  virtual bool LatencySupported() const = 0;
  virtual int Latency() const = 0;
};

class INetworkServerDelegate {
 public:
  virtual ~INetworkServerDelegate() = default;
  virtual void OnServerStarted() = 0;
  virtual void OnServerStopped() = 0;
  virtual void OnClientConnected(std::uint8_t clientId) = 0;
  virtual void OnClientDisconnected(std::uint8_t clientId) = 0;
  virtual void OnMessageReceived(const NetworkMessageData& data) = 0;
  virtual void OnNetworkError(const Error& err) = 0;
};

class INetworkServer : public virtual INetworkMessageSender, public IDisposable {
 public:
  virtual bool Running() const = 0;
  virtual std::string Id() const = 0;
  virtual void Start() = 0;
  virtual void Stop() = 0;
  /// Notifies the delegates, then stops.
  virtual void Fail(const Error& err) = 0;
  /// A delegate that is added to a running server is notified at once.
  virtual void AddDelegate(INetworkServerDelegate* delegate) = 0;
  virtual void RemoveDelegate(INetworkServerDelegate* delegate) = 0;
  virtual void RegisterReceiver(INetworkMessageReceiver* receiver) = 0;
  /// In milliseconds; it wraps.
  virtual int GetTimestamp() const = 0;
  virtual bool LatencySupported() const = 0;
};

/// For a game to implement: creates whatever plays over a client.
class INetworkClientGameFactory {
 public:
  virtual ~INetworkClientGameFactory() = default;
  virtual std::shared_ptr<Engine::Object> Create(INetworkClient& client, IUpdateScheduler& scheduler,
                                                 const Engine::OrderedMap<std::string, std::string>& config) = 0;
};

/// For a transport over web sockets to implement; the framework has none.
class IWebSocketClient : public INetworkClient {
 public:
  virtual std::string ConnectedUrl() const = 0;
  virtual bool Connecting() const = 0;
  virtual bool InStandby() const = 0;
  virtual std::vector<std::string> Urls() const = 0;
  virtual void SetUrls(std::vector<std::string> urls) = 0;
  virtual std::string Proxy() const = 0;
  virtual void SetProxy(std::string proxy) = 0;
  virtual void Ping() = 0;
  virtual void OnWillGoBackground() = 0;
  virtual void OnWasOnBackground() = 0;
};

}  // namespace Veltrane
