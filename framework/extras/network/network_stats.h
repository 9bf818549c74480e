#pragma once

#include "framework/extras/delegate_list.h"
#include "framework/extras/network/network_contracts.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

/// Counts the bytes of a wrapped client or server without changing what it does.
///
///   auto client = std::make_shared<NetworkStatsClient>(transport, *scheduler);
///   client->Connect();
///   ShowStats(client->UploadBandwith(), client->AverageLatency());
///
/// The upload is an estimate by the kind of each write, not the size of the encoded body.
class NetworkStatsBase : public Engine::Object, public INetworkMessageReceiver, public virtual INetworkMessageSender {
 public:
  static constexpr std::uint8_t LatencyMessageType = 99;

  struct NetworkLatencyMessage final : INetworkShareable {
    explicit NetworkLatencyMessage(std::int32_t timestamp = 0) : Timestamp(timestamp) {}
    void Deserialize(IReader& reader) override { Timestamp = reader.ReadInt32(); }
    void Serialize(IWriter& writer) const override { writer.Write(Timestamp); }
    std::int32_t Timestamp;
  };

  std::unique_ptr<INetworkMessage> CreateMessage(const NetworkMessageData& data) override;
  void OnMessageReceived(const NetworkMessageData& data, IReader& reader) override;
  void OnMessageSent(int dataLength) { _uploadBandwidth += dataLength; }
  virtual void RegisterReceiver(INetworkMessageReceiver* receiver) { _receiver = receiver; }

  std::int64_t DownloadBandwith() const { return _downloadBandwidth; }
  std::int64_t UploadBandwith() const { return _uploadBandwidth; }
  virtual void RestartStats() { _uploadBandwidth = _downloadBandwidth = 0; }

 protected:
  explicit NetworkStatsBase(INetworkMessageSender& sender) : _sender(sender) {}
  /// Notifies the decorator's own delegates of a message.
  virtual void ReceiveMessage(const NetworkMessageData& data) = 0;

 private:
  INetworkMessageSender& _sender;
  Engine::Ref<INetworkMessageReceiver> _receiver;
  std::int64_t _uploadBandwidth = 0, _downloadBandwidth = 0;
};

/// Also samples the latency: the transport's own at an interval, and the delay of each latency message.
class NetworkStatsClient final : public NetworkStatsBase,
                                 public INetworkClient,
                                 public INetworkClientDelegate,
                                 public IUpdateable {
 public:
  NetworkStatsClient(std::shared_ptr<INetworkClient> client, IUpdateScheduler& scheduler);

  int PingInterval = 10;  // seconds; a change counts from the next Connect

  /// Each is -1 without a sample.
  int LowestLatency() const { return _latencies.empty() ? -1 : _latencies.front(); }
  int HighestLatency() const { return _latencies.empty() ? -1 : _latencies.back(); }
  int AverageLatency() const;
  void RestartStats() override;

  bool Connected() const override { return _client->Connected(); }
  /// Restarts the statistics.
  void Connect() override;
  void Disconnect() override;
  void AddDelegate(INetworkClientDelegate* delegate) override;
  void RemoveDelegate(INetworkClientDelegate* delegate) override { _delegates.Remove(delegate); }
  void RegisterReceiver(INetworkMessageReceiver* receiver) override { NetworkStatsBase::RegisterReceiver(receiver); }
  int GetDelay(int networkTimestamp) const override { return _client->GetDelay(networkTimestamp); }
  bool LatencySupported() const override { return _client->LatencySupported(); }
  int Latency() const override { return _client->Latency(); }
  void Dispose() override;

  void OnClientConnected() override { _delegates.Notify(&INetworkClientDelegate::OnClientConnected); }
  void OnClientDisconnected() override { _delegates.Notify(&INetworkClientDelegate::OnClientDisconnected); }
  void OnNetworkError(const Error& err) override { _delegates.Notify(&INetworkClientDelegate::OnNetworkError, err); }
  void OnMessageReceived(const NetworkMessageData&) override {}  // the receiver's form notifies
  void OnMessageReceived(const NetworkMessageData& data, IReader& reader) override;
  void Update() override { AddSample(Latency()); }

 private:
  void ReceiveMessage(const NetworkMessageData& data) override;
  void StartSampling();
  void AddSample(int latency);

  std::shared_ptr<INetworkClient> _client;
  IUpdateScheduler& _scheduler;
  DelegateList<INetworkClientDelegate> _delegates;
  std::vector<int> _latencies;  // ascending
};

/// Also sends latency messages, if its transport measures none and it has a scheduler.
class NetworkStatsServer final : public NetworkStatsBase,
                                 public INetworkServer,
                                 public INetworkServerDelegate,
                                 public IUpdateable {
 public:
  static constexpr int DefaultSendStatusMessageInterval = 10;

  NetworkStatsServer(std::shared_ptr<INetworkServer> server, IUpdateScheduler* scheduler);

  int SendStatusMessageInterval = DefaultSendStatusMessageInterval;  // seconds
  INetworkServer& Server() const { return *_server; }

  bool Running() const override { return _server->Running(); }
  std::string Id() const override { return _server->Id(); }
  void Start() override;
  void Stop() override;
  void Fail(const Error& err) override { _server->Fail(err); }
  void AddDelegate(INetworkServerDelegate* delegate) override;
  void RemoveDelegate(INetworkServerDelegate* delegate) override { _delegates.Remove(delegate); }
  void RegisterReceiver(INetworkMessageReceiver* receiver) override { NetworkStatsBase::RegisterReceiver(receiver); }
  int GetTimestamp() const override { return _server->GetTimestamp(); }
  bool LatencySupported() const override { return _server->LatencySupported(); }
  void Dispose() override;

  void OnServerStarted() override { _delegates.Notify(&INetworkServerDelegate::OnServerStarted); }
  void OnServerStopped() override { _delegates.Notify(&INetworkServerDelegate::OnServerStopped); }
  void OnClientConnected(std::uint8_t clientId) override;
  void OnClientDisconnected(std::uint8_t clientId) override;
  void OnNetworkError(const Error& err) override { _delegates.Notify(&INetworkServerDelegate::OnNetworkError, err); }
  using NetworkStatsBase::OnMessageReceived;
  void OnMessageReceived(const NetworkMessageData&) override {}  // the receiver's form notifies
  void Update() override;

 private:
  void ReceiveMessage(const NetworkMessageData& data) override;

  std::shared_ptr<INetworkServer> _server;
  IUpdateScheduler* _scheduler;
  DelegateList<INetworkServerDelegate> _delegates;
  std::vector<std::uint8_t> _clients;
};

}  // namespace Veltrane
