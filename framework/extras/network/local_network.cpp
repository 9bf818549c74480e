/*
 * Carries messages between clients and a server by direct calls. A client reserves an id in
 * Connect, but its state moves on in Update, which compares it with the server's running flag and
 * notifies both sides. CreateMessage fixes the possible recipients, the caller fills the writer,
 * and Send hands the message to each recipient, which opens its own reader. Delegates are told of
 * a message before the receiver gets it.
 */
#include "framework/extras/network/local_network.h"

#include <sstream>

#include "engine/object/console.h"
#include "framework/extras/io/system_binary.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

using Engine::Ref;

namespace {

// Serves both directions: a client's message has an origin and a server, a server's message has a
// list of clients. The part that is not set stays empty, and Send skips it.
class LocalNetworkMessage final : public ILocalNetworkMessage {
 public:
  using Clients = std::vector<Ref<LocalNetworkClient>>;

  LocalNetworkMessage(NetworkMessageData data, Ref<LocalNetworkClient> origin, Ref<ILocalNetworkServer> server)
      : _data(std::move(data)), _origin(std::move(origin)), _server(std::move(server)) {}
  LocalNetworkMessage(NetworkMessageData data, Clients clients) : _data(std::move(data)), _clients(std::move(clients)) {
    // The addressees move out of the data, so the receiving clients do not see them.
    _targets.ClientIds = std::exchange(_data.ClientIds, std::nullopt);
  }

  IWriter* Writer() override { return _isSent ? nullptr : &_writer; }
  const NetworkMessageData& Data() const override { return _data; }

  void Send() override {
    // Set before delivery, so handlers already get no writer and cannot extend the body while it
    // is handed out.
    _isSent = true;
    if (_server && _origin) _server->OnLocalMessageReceived(*_origin, *this);
    // A missing list and an empty one both address all clients.
    const bool isForAll = !_targets.ClientIds || _targets.ClientIds->empty();
    for (const Ref<LocalNetworkClient>& client : _clients) {
      if (client && (isForAll || _targets.HasClientId(client->ClientId))) client->OnLocalMessageReceived(*this);
    }
  }

  std::unique_ptr<IReader> Receive() override {
    // The length is known only here, so call Receive before reading it from Data.
    _data.MessageLength = static_cast<std::int32_t>(_stream.view().size());
    return std::make_unique<BytesReader>(_stream.str());
  }

 private:
  NetworkMessageData _data, _targets;
  Ref<LocalNetworkClient> _origin;
  Ref<ILocalNetworkServer> _server;
  Clients _clients;
  // Must stay above _writer, which is built on it: members are initialized in the order of their
  // declaration.
  std::ostringstream _stream;
  SystemBinaryWriter _writer{_stream};
  bool _isSent = false;
};

}  // namespace

// A delegate may destroy the client or the server, so `self` is checked after each notification.

LocalNetworkClient::LocalNetworkClient(std::shared_ptr<ILocalNetworkServer> server, IUpdateScheduler* scheduler)
    : _server(std::move(server)), _scheduler(scheduler) {}

LocalNetworkClient::~LocalNetworkClient() {
  MarkDestroyed();
  if (std::exchange(_state, ConnState::Disconnected) == ConnState::Disconnected) return;
  // An exception that left the destructor would end the program, so it is logged instead.
  try {
    _server->OnClientDisconnected(*this);
  } catch (...) {
    Engine::Console::Exception(std::current_exception());
  }
}

void LocalNetworkClient::Connect() {
  if (_state != ConnState::Disconnected) return;
  // May throw when no id is free; the state is still Disconnected then. During Leave the old id is
  // readable but already given back, so a new one is reserved.
  if (ClientId == 0 || _isIdReleased) ClientId = _server->OnClientConnecting(*this);
  _isIdReleased = false;
  _state = ConnState::Connecting;
  if (_scheduler) _scheduler->Add(this);
}

void LocalNetworkClient::Disconnect() {
  // Only marks the wish; the next Update does the leaving.
  if (_state != ConnState::Disconnected) _state = ConnState::Disconnecting;
}

void LocalNetworkClient::AddDelegate(INetworkClientDelegate* delegate) {
  // A delegate that comes late is told of the existing connection at once.
  if (_delegates.Add(delegate) && Connected()) delegate->OnClientConnected();
}

std::unique_ptr<INetworkMessage> LocalNetworkClient::CreateMessage(const NetworkMessageData& data) {
  return std::make_unique<LocalNetworkMessage>(data, this, Connected() ? _server.get() : nullptr);
}

void LocalNetworkClient::Dispose() {
  _delegates.Clear();
  if (_state != ConnState::Disconnected) Leave();
}

void LocalNetworkClient::Update() {
  const Ref self(this);
  // Keeps the server alive through the calls below, even if a delegate destroys this client.
  const std::shared_ptr<ILocalNetworkServer> server = _server;
  if (Connected() && !server->Running()) _state = ConnState::Disconnecting;
  if (_state == ConnState::Connecting && server->Running()) {
    _state = ConnState::Connected;
    server->OnClientConnected(*this);
    if (self) _delegates.Notify(&INetworkClientDelegate::OnClientConnected);
  }
  // Checked last, so a stopped server or a delegate that disconnects during the notification takes
  // effect in this same update.
  if (self && _state == ConnState::Disconnecting) Leave();
}

void LocalNetworkClient::Leave() {
  const Ref self(this);
  const std::shared_ptr<ILocalNetworkServer> server = _server;
  // Scheduler and state are settled before anyone is notified, so a delegate may call Connect
  // right away; removing later would undo its new registration. Connect also clears _isIdReleased,
  // and the last line then keeps the new id.
  if (_scheduler) _scheduler->Remove(this);
  _state = ConnState::Disconnected;
  _isIdReleased = true;
  server->OnClientDisconnected(*this);
  if (self) _delegates.Notify(&INetworkClientDelegate::OnClientDisconnected);
  if (self && std::exchange(_isIdReleased, false)) ClientId = 0;  // unless a delegate has connected again
}

void LocalNetworkClient::OnLocalMessageReceived(ILocalNetworkMessage& msg) {
  if (!Connected()) return;
  const Ref self(this);
  const auto reader = msg.Receive();
  _delegates.Notify(&INetworkClientDelegate::OnMessageReceived, msg.Data());
  if (self && _receiver) _receiver->OnMessageReceived(msg.Data(), *reader);
}

LocalNetworkServer::LocalNetworkServer() : _id(RandomUtils::GetUuid()) {}

void LocalNetworkServer::Start() {
  // The flag changes before the notification, so delegates see the server running; a second Start
  // notifies nobody.
  if (!std::exchange(_running, true)) _delegates.Notify(&INetworkServerDelegate::OnServerStarted);
}

void LocalNetworkServer::Stop() {
  if (std::exchange(_running, false)) _delegates.Notify(&INetworkServerDelegate::OnServerStopped);
}

void LocalNetworkServer::Fail(const Error& err) {
  // Delegates hear the error before the stop, and one of them may destroy the server in between.
  const Ref self(this);
  _delegates.Notify(&INetworkServerDelegate::OnNetworkError, err);
  if (self) Stop();
}

void LocalNetworkServer::AddDelegate(INetworkServerDelegate* delegate) {
  if (_delegates.Add(delegate) && _running) delegate->OnServerStarted();
}

int LocalNetworkServer::GetTimestamp() const {
  return static_cast<std::int32_t>(TimeUtils::TimestampMilliseconds());
}

std::unique_ptr<INetworkMessage> LocalNetworkServer::CreateMessage(const NetworkMessageData& data) {
  LocalNetworkMessage::Clients clients;
  if (_running) {
    // Includes clients that are still connecting; they ignore a message that arrives before they
    // are connected.
    for (const auto& [id, client] : _clients) clients.push_back(client);
  }
  return std::make_unique<LocalNetworkMessage>(data, std::move(clients));
}

void LocalNetworkServer::Dispose() {
  const Ref self(this);
  // Comes before the delegates are cleared, so they still hear of the stop.
  Stop();
  if (!self) return;
  _delegates.Clear();
  _clients.clear();
  _receiver = nullptr;
}

std::uint8_t LocalNetworkServer::OnClientConnecting(LocalNetworkClient& client) {
  for (std::uint8_t id = 1; id < 255; ++id) {
    if (_clients.contains(id)) continue;
    // Entered while the client is still connecting, so no other client gets this id. With 1 and 3
    // taken, the next one gets 2.
    _clients.Set(id, &client);
    return id;
  }
  throw std::logic_error("Too many clients.");
}

void LocalNetworkServer::OnClientConnected(LocalNetworkClient& client) {
  const std::uint8_t id = client.ClientId;
  _clients.Set(id, &client);
  if (_running) _delegates.Notify(&INetworkServerDelegate::OnClientConnected, id);
}

void LocalNetworkServer::OnClientDisconnected(LocalNetworkClient& client) {
  const std::uint8_t id = client.ClientId;
  // Removed before the notification, so messages that delegates create from then on leave this
  // client out and its id is free again.
  _clients.erase(id);
  _delegates.Notify(&INetworkServerDelegate::OnClientDisconnected, id);
}

void LocalNetworkServer::OnLocalMessageReceived(LocalNetworkClient& origin, ILocalNetworkMessage& msg) {
  const Ref self(this);
  const auto reader = msg.Receive();
  NetworkMessageData data = msg.Data();
  // On a copy of the data, ClientIds now names the sender; the message itself stays unchanged.
  data.ClientIds = std::vector{origin.ClientId};
  _delegates.Notify(&INetworkServerDelegate::OnMessageReceived, data);
  if (self && _receiver) _receiver->OnMessageReceived(data, *reader);
}

}  // namespace Veltrane
