/*
 * Answers the game's RPC calls from state held in memory. The constructor registers the handlers;
 * Login opens a session, and packets, authorized tracking and subscriptions are checked against it
 * before they have an effect. Tests steer the answers through the configuration, pushed or refused
 * commands and published messages, and take the events that the handlers recorded. Both sides
 * share the same fields, so the public methods that touch them hold Lock().
 */
#include "tests/support/framework/backend_server.h"

#include "QV/Rpc/Pellor/notification_service.pb.h"
#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "QV/Rpc/Tarquil/ping_service.pb.h"
#include "QV/Rpc/Tarquil/track_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/object/text.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/protocol/timestamp_extensions.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/data/attr/forms/attr_extensions.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/util/crypto/cryptography_utils.h"

namespace Testing {

using namespace Veltrane;
using google::protobuf::Empty;

namespace {

// Rebuilds dictionaries and lists recursively, so that numbers at any depth are treated.
Attr WithRoundedNumbers(const Attr& node) {
  if (node.IsDic()) {
    AttrDic rounded;
    for (const auto& [key, value] : node.AsDic()) rounded.Set(key, WithRoundedNumbers(value));
    return rounded;
  }
  if (node.IsList()) {
    AttrList rounded;
    for (const Attr& value : node.AsList()) rounded.Add(WithRoundedNumbers(value));
    return rounded;
  }
  // Only LONG values take the trip through double and back. Up to 2^53 they survive it;
  // 9007199254740993 comes back as 9007199254740992.
  return node.AsValue().AttrValueType() == AttrValueType::LONG ? Attr(Attr(node.ToDouble()).ToLong()) : node;
}

}  // namespace

// The domain is what follows the first dot of the host: "api.test:80" gives "test:80". Without a
// dot, find returns npos, adding 1 wraps to 0, and the whole host is taken.
BackendServer::BackendServer() : Domain(Host().substr(Host().find('.') + 1)) {
  // Even a test that sets no configuration gets the "game" document that SetConfiguration adds.
  SetConfiguration("{}");
  // Generic, because the authorized and unauthorized requests are different types with the same
  // event list.
  const auto track = [this](const auto& request) {
    for (const auto& event : request.events())
      _events.push_back({event.type(), AnyExtensions::ToAttr(&event.data()), event.num()});
  };
  Answer<Rpc::User_Login_Request, Rpc::User_Login_Response>("/qv.rpc.tarquil.UserService/Login",
                                                            std::bind_front(&BackendServer::Login, this));
  Answer<Rpc::Packet_Request, Rpc::Packet_Response>("/qv.rpc.tarquil.PacketService/Packet",
                                                    std::bind_front(&BackendServer::Packet, this));
  Answer<Rpc::Ping_Request, Empty>("/qv.rpc.tarquil.PingService/Ping", [](auto&, auto&) {});
  // Needs no session, so events can arrive before a login.
  Answer<Rpc::Track_UnauthorizedRequest, Empty>("/qv.rpc.tarquil.TrackService/UnauthorizedTrack",
                                                [track](auto& request, auto&) { track(request); });
  Answer<Rpc::Track_AuthorizedRequest, Empty>(
      "/qv.rpc.tarquil.TrackService/Track", [this, track](auto& request, auto&) {
        // Throws before anything is recorded, so the events of a lost session leave no trace.
        CheckSession(request.context().user_id(), request.context().session_id());
        track(request);
      });
  Stream("/qv.rpc.pellor.Subscriber/Subscribe", std::bind_front(&BackendServer::Subscribe, this));
  AnswerLinkCalls();
  AnswerLegalCalls();
}

BackendServer::~BackendServer() {
  Stop();  // while the handlers' data is still there
}

std::string BackendServer::WriteSettings(const Engine::Path& folder, const std::string& services,
                                         const std::string& extensions) const {
  // The same text goes into the file and into the hash below, so the two agree even when there is
  // no certificate. TLS follows from RootCertificate too, so it has to be set before this call.
  const std::string root = RootCertificate.empty() ? "not used without TLS" : RootCertificate;
  AttrDic settings{{"login", AttrDic{{"timeout", 15}}},
                   {"sync", AttrDic{{"maxOutOfSyncInterval", 60}}},
                   {"crashes", AttrDic{{"useEmpty", true}}},
                   {"adTrackingService", AttrDic{{"useEmpty", true}}},
                   {"sessionConnectivity", AttrDic{{"allowOfflineSessions", true}}}};
  // An override replaces its whole section and is not merged into it: {"sync": {"a": 1}} also
  // removes maxOutOfSyncInterval.
  for (const auto& [section, changed] : JsonAttrParser::SimpleParse(services).AsDic()) settings.Set(section, changed);

  const AttrDic environment{
      {"name", "Test"}, {"type", "Localhost"}, {"server", Host()}, {"useTLS", !RootCertificate.empty()}};
  const AttrDic defaults{{"commonProductionEnvironment", "Test"}, {"defaultEnvironment", "Test"}};
  const AttrDic channel{{"rootCertificate", "backend_root.pem"},
                        {"rootCertificateSHA256", CryptographyUtils::SHA256(root)},
                        {"domain", Domain}};
  const AttrDic file{{"environments", AttrDic{{"settings", AttrDic{{"environments", AttrList::Of(environment)}}},
                                              {"defaults", defaults}}},
                     {"channel", AttrDic{{"settings", channel}}},
                     {"services", AttrDic{{"settings", settings}}},
                     {"extensions", JsonAttrParser::SimpleParse(extensions)}};
  Engine::WriteFile(folder / "backend_root.pem", root);
  Engine::WriteFile(folder / "backend.json", JsonAttrSerializer().Serialize(file));
  return folder / "backend.json";
}

void BackendServer::SetConfiguration(const std::string& document) {
  const auto guard = Lock();
  _configuration = JsonAttrParser::SimpleParse(document).AsDic();
  AttrDic documents = _configuration["config"].AsDic();
  // "{}" becomes {"config": {"game": {"References": []}}}; a "game" document that the caller
  // supplies is left alone.
  if (!documents.ContainsKey("game")) documents.Set("game", AttrDic{{"References", AttrList()}});
  _configuration.Set("config", documents);
}

void BackendServer::OnLogin(std::function<void(Rpc::User_Login_Response&)> change) {
  const auto guard = Lock();
  _onLogin = std::move(change);
}

void BackendServer::Login(const Rpc::User_Login_Request& request, Rpc::User_Login_Response& response) {
  // An unknown id gets its account here. The first token to log in claims it; other tokens are
  // refused until a link confirmation adds them.
  Account& account = _accounts[request.user_id()];
  // Judged by tokens and not by the model, so a user whom a test prepared with SetModel still
  // counts as new at the first login.
  const bool isNew = account.Tokens.empty();
  if (isNew) account.Tokens.insert(request.security_token());
  if (!account.Tokens.contains(request.security_token())) {
    throw RpcExceptionExtensions::CreateInvalidSecurityTokenErrorRpcException("Another device has this id");
  }
  // Ids start at 1 and are not reused. Earlier sessions of the same user stay valid beside the new
  // one.
  _usersBySession[++_lastSessionId] = request.user_id();

  auto& data = *response.mutable_generic_data();
  *data.mutable_server_ts() = TimestampExtensions::ToTimestamp(DateTime::UtcNow());
  data.mutable_user()->set_user_id(request.user_id());
  data.mutable_user()->set_session_id(_lastSessionId);
  data.mutable_user()->set_is_ngu(isNew);
  ListAccounts(request.user_id(), *data.mutable_user()->mutable_linked_accounts());
  // As a real server might, it hands the model back in a spelling of its own.
  const Attr model = JsonAttrParser::SimpleParse(account.Model.empty() ? "{}" : account.Model);
  // The configuration is shared by all users, so each login has to overwrite the "user" entry that
  // the previous one left.
  _configuration.Set("user", KeepsNumbersAsDoubles ? WithRoundedNumbers(model) : model);
  *response.mutable_game_data()->mutable_data() = AttrExtensions::ToAny(_configuration);
  // Runs last, so that the test can change anything filled in above.
  if (_onLogin) _onLogin(response);
}

void BackendServer::Packet(const Rpc::Packet_Request& request, Rpc::Packet_Response& response) {
  CheckSession(request.context().user_id(), request.context().session_id());
  auto& answers = *response.add_data();
  answers.set_pid(request.data().pid());
  for (const auto& command : request.data().commands()) {
    auto& answer = *answers.add_commands();
    // Each command gets an answer under its own id, also when it is refused or was handled before.
    answer.set_id(command.common_data().id());
    // Takes out one entry, so each RefuseCommand spoils one command. A refused command is not
    // marked as handled, so sending it again under the same id can still take effect.
    if (_refusedCommands.extract(command.common_data().name())) {
      Rpc::Packet_Command_Error refusal;
      refusal.set_code(403);
      refusal.set_message("refused");
      answer.mutable_response()->PackFrom(refusal);
    } else if (_handledCommands.insert(Engine::Format("{0} {1}", request.context().session_id(), answer.id())).second) {
      // Reached the first time this session sends this id. The key joins both, as in "7 12", so a
      // resent packet is answered without a second effect, while a new session may use the same
      // ids again.
      const auto& event = command.event_command();
      if (command.has_event_command()) _events.push_back({event.type(), AnyExtensions::ToAttr(&event.data())});
      if (command.has_sync_command())
        SetModel(request.context().user_id(), AnyExtensions::ToJson(&command.sync_command().data()));
    }
  }
  // Acknowledged commands go first, or this very response would send them once more. The rest are
  // repeated in each response, to whichever user sent the packet.
  for (const std::string& id : request.acks()) _pushedCommands.erase(id);
  for (const auto& [id, command] : _pushedCommands) {
    auto& pushed = *response.mutable_push()->add_commands();
    pushed.set_id(id);
    pushed.set_name(command.first);
    *pushed.mutable_data() = AnyExtensions::FromJson(command.second);
  }
}

void BackendServer::Subscribe(Call& call) {
  std::string bytes;
  if (!call.Read(bytes)) return;
  const auto request = Parse<Pellor::SubscribeRequest>(bytes);
  // Throws before the subscriber is added, so a refused stream leaves nothing to remove.
  CheckSession(request.request_context().user_id(), request.request_context().session_id());
  auto guard = Lock();
  // A list keeps this iterator valid while other streams come and go. Only the first topic of the
  // request counts, and there must be one.
  const auto self = _subscribers.insert(_subscribers.end(), {request.topics(0)});
  // The lock is held to take the queue and released to write and wait, so that Publish can add
  // messages meanwhile. The loop's last step locks again, which also covers the erase after it.
  for (bool isOpen = true; isOpen; guard.lock()) {
    const std::vector<std::string> unsent = std::exchange(self->Unsent, {});
    guard.unlock();
    for (const std::string& message : unsent) call.Write(message);
    isOpen = call.Wait(0.005);
  }
  _subscribers.erase(self);
}

std::string BackendServer::Model(std::uint64_t userId) const {
  const auto guard = Lock();
  // Looks the user up without operator[], which would create an account and cannot be used in a
  // const method.
  return _accounts.contains(userId) ? _accounts.at(userId).Model : "";
}

void BackendServer::SetModel(std::uint64_t userId, std::string json) {
  const auto guard = Lock();
  _accounts[userId].Model = std::move(json);
}

void BackendServer::DropSessions() {
  const auto guard = Lock();
  // Accounts and the session counter stay, so a dropped id is not given out again and the user can
  // log in anew.
  _usersBySession.clear();
}

void BackendServer::CheckSession(std::uint64_t userId, std::uint64_t sessionId) const {
  const auto guard = Lock();
  const auto session = _usersBySession.find(sessionId);
  // A session that exists but belongs to someone else fails in the same way as an unknown one.
  if (session == _usersBySession.end() || session->second != userId) {
    throw RpcExceptionExtensions::CreateSessionLostErrorRpcException("There is no such session");
  }
}

std::vector<BackendServer::TrackedEvent> BackendServer::TakeEvents() {
  const auto guard = Lock();
  return std::exchange(_events, {});
}

std::string BackendServer::TakeEventNames() {
  std::string names;
  for (const TrackedEvent& event : TakeEvents()) names += (names.empty() ? "" : " ") + event.Name;
  return names;
}

std::string BackendServer::PushCommand(const std::string& name, const std::string& json) {
  const auto guard = Lock();
  // The zeros keep the map's text order equal to the order of pushing: "push-000002" sorts before
  // "push-000010".
  const std::string id = Engine::Format("push-{0:000000}", ++_lastPushId);
  _pushedCommands[id] = {name, json};
  return id;
}

void BackendServer::RefuseCommand(const std::string& name) {
  const auto guard = Lock();
  _refusedCommands.insert(name);
}

void BackendServer::Publish(const std::string& topic, const google::protobuf::Message& payload) {
  Pellor::SubscribeResponse response;
  response.mutable_notification()->set_topic(topic);
  response.mutable_notification()->mutable_payload()->PackFrom(payload);
  const auto guard = Lock();
  for (Subscriber& subscriber : _subscribers) {
    // Only queues the message; the stream's own loop in Subscribe writes it. Nothing is kept for
    // later subscribers, so a test should see SubscriberCount rise before it publishes.
    if (subscriber.Topic == topic) subscriber.Unsent.push_back(response.SerializeAsString());
  }
}

int BackendServer::SubscriberCount(const std::string& topic) const {
  const auto guard = Lock();
  return static_cast<int>(std::ranges::count(_subscribers, topic, &Subscriber::Topic));
}

}  // namespace Testing
