#pragma once

#include <cstdint>
#include <list>
#include <set>

#include "engine/files/file.h"
#include "framework/data/attr/attr.h"
#include "tests/support/framework/rpc_server.h"

namespace Testing {

/// A fake backend for login, linking, legal terms, sync, tracking and push. It keeps users, sessions and each user's
/// last synced model. Add further services with Answer and Stream.
class BackendServer : public RpcServer {
 public:
  struct TrackedEvent {
    std::string Name;
    Veltrane::Attr Data;
    int Number = 0;  // 0 for one that came in a packet
  };

  using ExternalAccount = std::pair<Veltrane::Rpc::User_Link_Provider, std::string>;

  BackendServer();
  ~BackendServer() override;

  /// Writes --backend settings that point to this server, and returns their path. `services` is JSON that overrides the
  /// game's BackendServicesInstaller settings; `extensions` lists further installers.
  std::string WriteSettings(const Engine::Path& folder, const std::string& services = "{}",
                            const std::string& extensions = "[]") const;
  /// Channel options for those settings; TLS is on when RootCertificate is set.
  std::string RootCertificate;
  std::string Domain;

  /// The document that logins return, without the player: {"config": {...}}.
  void SetConfiguration(const std::string& document);
  /// Modifies every login response.
  void OnLogin(std::function<void(Veltrane::Rpc::User_Login_Response&)> change);

  /// Empty for a user who never synced.
  std::string Model(std::uint64_t userId) const;
  void SetModel(std::uint64_t userId, std::string json);
  /// Many backends keep the numbers of a model as doubles, and so round large ones.
  bool KeepsNumbersAsDoubles = false;
  /// Makes later calls of the current sessions fail with the session-lost error.
  void DropSessions();
  /// For handlers: throws the session-lost error unless the session belongs to that user.
  void CheckSession(std::uint64_t userId, std::uint64_t sessionId) const;

  /// The user that an account is linked to; 0 for none.
  std::uint64_t Owner(const ExternalAccount& account) const;
  void SetOwner(const ExternalAccount& account, std::uint64_t userId);

  /// The events received since the last call, through all three methods, in arrival order.
  std::vector<TrackedEvent> TakeEvents();
  /// The same as space-separated names.
  std::string TakeEventNames();

  /// Sends a command with every packet response until the client acknowledges it. Returns its id.
  std::string PushCommand(const std::string& name, const std::string& json = "{}");
  /// The next command of that name is answered with an error.
  void RefuseCommand(const std::string& name);
  /// Sends to the topic's open streams.
  void Publish(const std::string& topic, const google::protobuf::Message& payload);
  int SubscriberCount(const std::string& topic) const;

 private:
  struct Account {
    std::set<std::string> Tokens;  // of the devices that may log in
    std::string Model;
  };
  struct Subscriber {
    std::string Topic;
    std::vector<std::string> Unsent;
  };

  void Login(const Veltrane::Rpc::User_Login_Request& request, Veltrane::Rpc::User_Login_Response& response);
  void Packet(const Veltrane::Rpc::Packet_Request& request, Veltrane::Rpc::Packet_Response& response);
  void Subscribe(Call& call);
  void AnswerLinkCalls();
  void AnswerLegalCalls();
  void ListAccounts(std::uint64_t userId,
                    google::protobuf::RepeatedPtrField<Veltrane::Rpc::User_Link_Account>& accounts) const;

  Veltrane::AttrDic _configuration;
  std::function<void(Veltrane::Rpc::User_Login_Response&)> _onLogin;
  std::map<std::uint64_t, Account> _accounts;
  std::map<std::uint64_t, std::uint64_t> _usersBySession;
  std::map<ExternalAccount, std::uint64_t> _owners;
  std::map<std::string, ExternalAccount> _disputed;  // by confirmation token
  std::uint64_t _lastSessionId = 0;
  std::set<std::string> _handledCommands;  // so that a resent packet takes effect once
  std::multiset<std::string> _refusedCommands;
  std::vector<TrackedEvent> _events;
  std::map<std::string, std::pair<std::string, std::string>> _pushedCommands;  // by id: name and data
  int _lastPushId = 0;
  std::list<Subscriber> _subscribers;
};

}  // namespace Testing
