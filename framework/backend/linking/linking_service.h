#pragma once

#include <deque>
#include <string>

#include "engine/frame/task.h"
#include "engine/object/type.h"
#include "framework/backend/linking/contracts.h"
#include "framework/backend/login/contracts.h"
#include "framework/core/container/unique_list.h"

namespace Veltrane {

class IAppEvents;
class IEventTracker;
class IGRPCRequestContext;
class IRestarter;
class ISessionWatcher;
class IUserServiceInternal;
class RpcException;
class UserDirectory;
class UserServiceClient;

/// When a link connects an account that the player does not have yet, the backend is told. If that account belongs to
/// another user, the handler asks which of the two to play as, one question at a time; a change restarts the game.
/// Then the provider's friends are mapped to users of the game.
class LinkingService final : public Engine::Object,
                             public ILinkingService,
                             public ILoginUserListener,
                             public IDisposable {
 public:
  static constexpr std::uint32_t DefaultAutoUpdateFriendsPhotoSize = 0;

  static void Describe(Engine::TypeBuilder<LinkingService>& type);

  /// In pixels; at 0 no photos are fetched unasked.
  std::uint32_t AutoUpdateFriendsPhotosSize = DefaultAutoUpdateFriendsPhotoSize;

  void AddLink(ILink* link) override;
  void AddLinkingRule(ILinkingRule* rule) override { _linkingRules.push_back(rule); }
  void AddStateListener(ILinkingStateListener* listener) { _stateListeners.Add(listener); }
  void AddErrorListener(ILinkingErrorListener* listener) { _errorListeners.Add(listener); }

  /// A link that fails is reported to the error listeners, not to the callback.
  void LoginLinks(ErrorDelegate cbk) override;
  void LoginLink(ILink* link, ErrorDelegate cbk) override;

  void GetUsersById(const std::vector<std::uint64_t>& userIds, UsersDelegate cbk) override;
  void GetUsersPhotos(const UserList& users, std::uint32_t photoSize, UsersDelegate cbk) override;
  void GetUsersPhotosById(const std::vector<std::uint64_t>& userIds, std::uint32_t photoSize,
                          UsersDelegate cbk) override;

  void OnNewLocalUser(LocalUser& user) override;
  void Dispose() override;

 private:
  using Accounts = std::vector<UserAccount>;
  struct LinkInfo {
    ILink* Link = nullptr;
    Accounts Pending;  // being linked: a request or a confirmation is under way
    Accounts Friends;  // kept, since a link forgets them before it reports Disconnected
    // Of the confirmation
    std::string Token;
    Rpc::User_Link_Type ConfirmType{};
    std::shared_ptr<const Rpc::User_Link_Info> Data;
  };
  using Record = std::shared_ptr<LinkInfo>;

  void Init();
  /// Cancels the calls under way and drops the questions: they belong to a session that ends.
  void Reset();

  bool CheckAvailable(const ErrorDelegate& cbk) const;
  void LoginFrom(std::size_t index, const ErrorDelegate& cbk);

  void OnLinkStateChanged(const Record& info, LinkState state);
  Engine::Task<> SendLink(Record info, bool isRetry = false);
  /// The pending account is the player's now, or it is not.
  void EndLinking(const Record& info, bool isLinked);
  void AskNext();
  Engine::Task<> SendLinkConfirm(Record info, Rpc::User_Link_Decision decision);
  void FinishConfirmation(const Record& info, bool isLinked);
  /// Tells the player that their decision has failed.
  void OfferRetry(const Record& info);
  /// Unless another account has signed in since.
  static void LogOut(const Record& info);
  void ChangeUser(const Record& info, Rpc::User_Link_Type type, std::uint64_t userId);

  Engine::Task<> UpdateLinkData(Record info, bool disableUpdatingFriends);
  Engine::Task<> UpdateFriends(Accounts accounts);
  /// Those with one of these accounts, unless a link still names them as friends.
  void RemoveFormerFriends(const Accounts& accounts);

  void NotifyError(LinkErrorType type, const char* call, const RpcException& failure);

  IGRPCRequestContext* _grpcRequestContext = nullptr;
  UserServiceClient* _userServiceClient = nullptr;
  ISessionWatcher* _sessionWatcher = nullptr;
  IUserServiceInternal* _userService = nullptr;
  IRestarter* _restarter = nullptr;
  ILoginServiceInternal* _loginService = nullptr;
  IAppEvents* _appEvents = nullptr;
  UserDirectory* _directory = nullptr;
  // Optional
  IEventTracker* _eventTracker = nullptr;
  ILinkingHandler* _handler = nullptr;

  std::vector<ILinkingRule*> _linkingRules;
  std::vector<Record> _links;
  std::deque<Record> _pendingLinkConfirms;  // the first is being asked
  UniqueList<ILinkingStateListener> _stateListeners;
  UniqueList<ILinkingErrorListener> _errorListeners;
  Engine::CancellationSource _session;
};

}  // namespace Veltrane
