#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/object/event.h"
#include "framework/backend/user/user.h"
#include "framework/util/error/error_delegate.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

enum class LinkState { Connected = 0, Disconnected = 1 };
using StateChangeDelegate = Engine::Callback<void(LinkState)>;

/// One provider of external accounts, as the linking service sees it.
class ILink : public virtual IDisposable {
 public:
  virtual Rpc::User_Link_Provider Provider() const = 0;
  virtual LinkState State() const = 0;
  virtual void AddStateChangeDelegate(StateChangeDelegate cbk) = 0;
  virtual void ClearStateChangeDelegate() = 0;

  /// Signs in with the provider; calls back exactly once.
  virtual void Login(ErrorDelegate cbk) = 0;
  virtual void Logout() = 0;

  /// Names a user whom the provider knows.
  virtual void UpdateUser(User& user) = 0;
  /// Adds the signed-in account and its name.
  virtual void UpdateLocalUser(LocalUser& user) = 0;
  /// Whether there is an account for AddLinkData to describe.
  virtual bool HasData() const = 0;
  virtual void AddLinkData(Rpc::User_Link_Request& request) = 0;
  /// Appends an account for each friend.
  virtual void GetFriendsData(std::vector<UserAccount>& accounts) = 0;
  /// Stores a square photo and its path; calls back exactly once, also when it has none.
  virtual void UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) = 0;
  virtual bool IsFriend(const User& user) const = 0;
};

/// The state of a provider's own service.
class ILoginStatus {
 public:
  virtual ~ILoginStatus() = default;
  virtual bool IsAvailable() const = 0;
  virtual bool IsConnected() const = 0;
  virtual bool IsConnecting() const = 0;
  virtual Engine::Event<>& StateChangeEvent() = 0;
};

class ILinkingRule {
 public:
  virtual ~ILinkingRule() = default;
  /// False keeps the link from logging in.
  virtual bool ValidateLink(ILink& link) = 0;
};

/// Asks the player what to do when an account belongs to another user.
class ILinkingHandler {
 public:
  using DecisionDelegate = Engine::Callback<void(Rpc::User_Link_Decision)>;
  virtual ~ILinkingHandler() = default;
  /// Must call back once.
  virtual void ConfirmLink(ILink& link, Rpc::User_Link_Type type, const Rpc::User_Link_Info& data,
                           DecisionDelegate cbk) = 0;
  /// The backend did not carry the decision out. `retry` links again, and so may lead to the question again.
  virtual void OnDecisionFailed(const Engine::Action& retry) { (void)retry; }
};

class ILinkingStateListener {
 public:
  virtual ~ILinkingStateListener() = default;
  virtual void OnNewLinkBeforeFriends(ILink& link) = 0;
  virtual void OnNewLinkAfterFriends(ILink& link) = 0;
};

enum class LinkErrorType { Login = 0, Link = 1, LinkConfirm = 2, LinkMapping = 3 };

class ILinkingErrorListener {
 public:
  virtual ~ILinkingErrorListener() = default;
  virtual void OnLinkError(LinkErrorType type, const Error& error) = 0;
};

/// Attaches the player's account to those of outside providers, and looks other players up.
class ILinkingService {
 public:
  using UserList = std::vector<std::shared_ptr<User>>;
  using UsersDelegate = Engine::Callback<void(const UserList& users, const Error* error)>;

  virtual ~ILinkingService() = default;
  virtual void AddLink(ILink* link) = 0;
  virtual void AddLinkingRule(ILinkingRule* rule) = 0;
  /// Logs every link in, one after another.
  virtual void LoginLinks(ErrorDelegate cbk) = 0;
  /// The same from this link on.
  virtual void LoginLink(ILink* link, ErrorDelegate cbk) = 0;
  virtual void GetUsersById(const std::vector<std::uint64_t>& userIds, UsersDelegate cbk) = 0;
  virtual void GetUsersPhotos(const UserList& users, std::uint32_t photoSize, UsersDelegate cbk) = 0;
  virtual void GetUsersPhotosById(const std::vector<std::uint64_t>& userIds, std::uint32_t photoSize,
                                  UsersDelegate cbk) = 0;
};

}  // namespace Veltrane
