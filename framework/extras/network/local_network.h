#pragma once

#include "framework/extras/delegate_list.h"
#include "framework/extras/network/network_contracts.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

// A network inside the process: a message is delivered inside its Send, and nothing is lost.
//
//   auto server = std::make_shared<LocalNetworkServer>();
//   server->RegisterReceiver(this);
//   server->Start();
//   auto client = std::make_shared<LocalNetworkClient>(server, scheduler);
//   client->Connect();                                                // completes in the next frame
//   NetworkMessageSenderExtensions::SendMessage(*client, "hello");    // from then on

class LocalNetworkClient;

class ILocalNetworkMessage : public INetworkMessage {
 public:
  /// A new reader at the first byte of the body. Also sets the data's length.
  virtual std::unique_ptr<IReader> Receive() = 0;
  virtual const NetworkMessageData& Data() const = 0;
};

/// What local clients call.
class ILocalNetworkServer : public INetworkServer {
 public:
  /// Reserves the lowest free id from 1 to 254. Throws std::logic_error when all are taken.
  virtual std::uint8_t OnClientConnecting(LocalNetworkClient& client) = 0;
  virtual void OnClientConnected(LocalNetworkClient& client) = 0;
  virtual void OnClientDisconnected(LocalNetworkClient& client) = 0;
  virtual void OnLocalMessageReceived(LocalNetworkClient& origin, ILocalNetworkMessage& msg) = 0;
};

/// Connects and disconnects in its update. It waits for a server that is not running yet, and leaves one that stopped.
class LocalNetworkClient final : public Engine::Object, public INetworkClient, public IUpdateable {
 public:
  /// Without a scheduler the owner calls Update.
  explicit LocalNetworkClient(std::shared_ptr<ILocalNetworkServer> server, IUpdateScheduler* scheduler = nullptr);
  ~LocalNetworkClient() override;

  std::uint8_t ClientId = 0;  // 0: it has none

  bool Connected() const override { return _state == ConnState::Connected; }
  void Connect() override;
  void Disconnect() override;
  void AddDelegate(INetworkClientDelegate* delegate) override;
  void RemoveDelegate(INetworkClientDelegate* delegate) override { _delegates.Remove(delegate); }
  void RegisterReceiver(INetworkMessageReceiver* receiver) override { _receiver = receiver; }
  int GetDelay(int) const override { return 0; }
  bool LatencySupported() const override { return false; }
  int Latency() const override { return -1; }
  /// A message that is created while the client is not connected goes nowhere.
  std::unique_ptr<INetworkMessage> CreateMessage(const NetworkMessageData& data) override;
  /// Drops the delegates and leaves the server at once.
  void Dispose() override;
  void Update() override;

  void OnLocalMessageReceived(ILocalNetworkMessage& msg);

 private:
  enum class ConnState { Disconnected = 0, Connecting = 1, Connected = 2, Disconnecting = 3 };

  void Leave();

  std::shared_ptr<ILocalNetworkServer> _server;
  IUpdateScheduler* _scheduler;
  Engine::Ref<INetworkMessageReceiver> _receiver;
  DelegateList<INetworkClientDelegate> _delegates;
  ConnState _state = ConnState::Disconnected;
  bool _isIdReleased = false;  // ClientId is still readable by delegates, but no longer ours
};

class LocalNetworkServer final : public Engine::Object, public ILocalNetworkServer {
 public:
  LocalNetworkServer();

  bool Running() const override { return _running; }
  std::string Id() const override { return _id; }
  void Start() override;
  void Stop() override;
  void Fail(const Error& err) override;
  void AddDelegate(INetworkServerDelegate* delegate) override;
  void RemoveDelegate(INetworkServerDelegate* delegate) override { _delegates.Remove(delegate); }
  void RegisterReceiver(INetworkMessageReceiver* receiver) override { _receiver = receiver; }
  int GetTimestamp() const override;
  bool LatencySupported() const override { return false; }
  /// For the clients that it has now.
  std::unique_ptr<INetworkMessage> CreateMessage(const NetworkMessageData& data) override;
  void Dispose() override;

  std::uint8_t OnClientConnecting(LocalNetworkClient& client) override;
  void OnClientConnected(LocalNetworkClient& client) override;
  void OnClientDisconnected(LocalNetworkClient& client) override;
  void OnLocalMessageReceived(LocalNetworkClient& origin, ILocalNetworkMessage& msg) override;

 private:
  DelegateList<INetworkServerDelegate> _delegates;
  Engine::OrderedMap<std::uint8_t, Engine::Ref<LocalNetworkClient>> _clients;
  Engine::Ref<INetworkMessageReceiver> _receiver;
  std::string _id;
  bool _running = false;
};

}  // namespace Veltrane
