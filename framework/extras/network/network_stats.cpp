#include "framework/extras/network/network_stats.h"

#include <numeric>

#include "engine/object/text.h"

namespace Veltrane {

namespace {

class NetworkStatsWriter final : public UniformWriter<NetworkStatsWriter> {
 public:
  explicit NetworkStatsWriter(INetworkMessage& message) : _message(message) {}

  int DataLength = 0;

  using UniformWriter::Write;
  void Write(std::string_view buffer, int offset, int count) override {
    Wrapped().Write(buffer, offset, count);
    DataLength += std::min(static_cast<int>(buffer.size()) - offset, count) + kLengthPrefix;
  }
  void Write(std::string_view buffer, int count) override {
    Wrapped().Write(buffer, count);
    DataLength += static_cast<int>(buffer.size()) + kLengthPrefix;
  }
  void WriteShortFloat(float value) override {
    Wrapped().WriteShortFloat(value);
    DataLength += sizeof value;
  }
  template <class Value>
  void Put(Value value) {
    Wrapped().Write(value);
    DataLength += sizeof value;
  }
  void Put(std::string_view text) {
    Wrapped().Write(text);
    DataLength += 2 * static_cast<int>(Engine::Length16(text)) + kLengthPrefix;
  }

 private:
  static constexpr int kLengthPrefix = 4;

  IWriter& Wrapped() const {
    if (!_message.Writer()) throw std::logic_error("The message is sent already");
    return *_message.Writer();
  }

  INetworkMessage& _message;
};

class NetworkStatsMessage final : public INetworkMessage {
 public:
  NetworkStatsMessage(NetworkStatsBase& stats, std::unique_ptr<INetworkMessage> realMsg)
      : _stats(&stats), _realMsg(std::move(realMsg)), _writer(*_realMsg) {}

  IWriter* Writer() override { return _realMsg->Writer() ? &_writer : nullptr; }
  void Send() override {
    _realMsg->Send();
    if (_stats) _stats->OnMessageSent(_writer.DataLength);
  }

 private:
  Engine::Ref<NetworkStatsBase> _stats;
  std::unique_ptr<INetworkMessage> _realMsg;
  NetworkStatsWriter _writer;
};

}  // namespace

std::unique_ptr<INetworkMessage> NetworkStatsBase::CreateMessage(const NetworkMessageData& data) {
  return std::make_unique<NetworkStatsMessage>(*this, _sender.CreateMessage(data));
}

void NetworkStatsBase::OnMessageReceived(const NetworkMessageData& data, IReader& reader) {
  const Engine::Ref self(this);
  ReceiveMessage(data);
  if (!self) return;
  _downloadBandwidth += data.MessageLength;
  if (_receiver) _receiver->OnMessageReceived(data, reader);
}

NetworkStatsClient::NetworkStatsClient(std::shared_ptr<INetworkClient> client, IUpdateScheduler& scheduler)
    : NetworkStatsBase(*client), _client(std::move(client)), _scheduler(scheduler) {
  _client->RegisterReceiver(this);
  _client->AddDelegate(this);
  StartSampling();
}

int NetworkStatsClient::AverageLatency() const {
  if (_latencies.empty()) return -1;
  return static_cast<int>(std::accumulate(_latencies.begin(), _latencies.end(), std::int64_t{0}) /
                          std::ssize(_latencies));
}

void NetworkStatsClient::RestartStats() {
  NetworkStatsBase::RestartStats();
  _latencies.clear();
}

void NetworkStatsClient::Connect() {
  RestartStats();
  StartSampling();
  _client->Connect();
}

void NetworkStatsClient::Disconnect() {
  _scheduler.Remove(this);
  _client->Disconnect();
}

void NetworkStatsClient::AddDelegate(INetworkClientDelegate* delegate) {
  if (_delegates.Add(delegate) && Connected()) delegate->OnClientConnected();
}

void NetworkStatsClient::Dispose() {
  const std::shared_ptr<INetworkClient> client = _client;  // disposing it notifies the server, which may free us
  Disconnect();
  client->RemoveDelegate(this);
  _latencies.clear();
  _delegates.Clear();
  client->Dispose();
}

void NetworkStatsClient::OnMessageReceived(const NetworkMessageData& data, IReader& reader) {
  if (data.MessageType == LatencyMessageType) {
    NetworkLatencyMessage message;
    message.Deserialize(reader);
    AddSample(GetDelay(message.Timestamp));
  }
  NetworkStatsBase::OnMessageReceived(data, reader);
}

void NetworkStatsClient::ReceiveMessage(const NetworkMessageData& data) {
  _delegates.Notify(&INetworkClientDelegate::OnMessageReceived, data);
}

void NetworkStatsClient::StartSampling() {
  if (LatencySupported()) _scheduler.Add(this, static_cast<float>(PingInterval));
}

void NetworkStatsClient::AddSample(int latency) {
  _latencies.insert(std::ranges::lower_bound(_latencies, latency), latency);
}

NetworkStatsServer::NetworkStatsServer(std::shared_ptr<INetworkServer> server, IUpdateScheduler* scheduler)
    : NetworkStatsBase(*server), _server(std::move(server)), _scheduler(scheduler) {
  _server->RegisterReceiver(this);
  _server->AddDelegate(this);
}

void NetworkStatsServer::Start() {
  if (Running()) return;
  if (_scheduler && !LatencySupported()) _scheduler->Add(this, static_cast<float>(SendStatusMessageInterval));
  _server->Start();
}

void NetworkStatsServer::Stop() {
  if (!Running()) return;
  if (_scheduler) _scheduler->Remove(this);
  _server->Stop();
}

void NetworkStatsServer::AddDelegate(INetworkServerDelegate* delegate) {
  if (_delegates.Add(delegate) && Running()) delegate->OnServerStarted();
}

void NetworkStatsServer::Dispose() {
  const Engine::Ref self(this);
  if (_scheduler) _scheduler->Remove(this);
  Stop();
  if (!self) return;
  _server->RemoveDelegate(this);
  _delegates.Clear();
  _server->Dispose();
}

void NetworkStatsServer::OnClientConnected(std::uint8_t clientId) {
  _clients.push_back(clientId);
  _delegates.Notify(&INetworkServerDelegate::OnClientConnected, clientId);
}

void NetworkStatsServer::OnClientDisconnected(std::uint8_t clientId) {
  if (const auto found = std::ranges::find(_clients, clientId); found != _clients.end()) _clients.erase(found);
  _delegates.Notify(&INetworkServerDelegate::OnClientDisconnected, clientId);
}

void NetworkStatsServer::Update() {
  const NetworkMessageData data{.MessageType = LatencyMessageType, .ClientIds = _clients};
  NetworkMessageSenderExtensions::SendMessage(*_server, data, NetworkLatencyMessage(GetTimestamp()));  // not counted
}

void NetworkStatsServer::ReceiveMessage(const NetworkMessageData& data) {
  _delegates.Notify(&INetworkServerDelegate::OnMessageReceived, data);
}

}  // namespace Veltrane
