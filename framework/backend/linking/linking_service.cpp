#include "framework/backend/linking/linking_service.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/util/update/fire_and_forget.h"

namespace Veltrane {

using Engine::Tied;

namespace {

bool HoldsAny(const User& user, const std::vector<UserAccount>& accounts) {
  return std::ranges::find_first_of(user.Links, accounts) != user.Links.end();
}

bool NeedsConfirmation(Rpc::User_Link_Type type) {
  using Link = Rpc::User_Link;
  return type != Link::NONE && type != Link::LINKED_TO_SAME && type != Link::LOOSE_TO_LOOSE;
}

}  // namespace

void LinkingService::Describe(Engine::TypeBuilder<LinkingService>& type) {
  type.Required(&LinkingService::_grpcRequestContext)
      .Required(&LinkingService::_userServiceClient)
      .Required(&LinkingService::_sessionWatcher)
      .Required(&LinkingService::_userService)
      .Required(&LinkingService::_restarter)
      .Required(&LinkingService::_loginService)
      .Required(&LinkingService::_appEvents)
      .Optional(&LinkingService::_handler)
      .Initializer(&LinkingService::Init);
}

void LinkingService::Init() {
  _appEvents->GameWillRestart().Add(Engine::Method<&LinkingService::Reset>(this));
}

void LinkingService::Reset() {
  _pendingLinkConfirms.clear();
  for (const Record& info : _links) info->IsBusy = false;
  std::exchange(_session, {}).Cancel();
}

void LinkingService::Dispose() {
  Reset();
  for (const Record& info : std::exchange(_links, {})) info->Link->ClearStateChangeDelegate();
  if (_appEvents) _appEvents->GameWillRestart().Remove(Engine::Method<&LinkingService::Reset>(this));
}

void LinkingService::AddLink(ILink* link) {
  const Record info = _links.emplace_back(std::make_shared<LinkInfo>());
  info->Link = link;
  link->AddStateChangeDelegate(Tied(this, [this, info](LinkState state) { OnLinkStateChanged(info, state); }));
}

void LinkingService::OnNewLocalUser(LocalUser& user) {
  for (const Record& info : _links) info->Link->UpdateLocalUser(user);
}

Error LinkingService::NotifyError(LinkErrorType type, const RpcException& failure) {
  const Error error = ErrorExtensions::ToError(RpcExceptionExtensions::GetError(failure));
  _errorListeners.Call(&ILinkingErrorListener::OnLinkError, type, error);
  return error;
}

// ---------------------------------------------------------------- logging in

bool LinkingService::CheckAvailable(const ErrorDelegate& cbk) const {
  if (_sessionWatcher->Session() == SessionMode::Online) return true;
  const Error offline("Linking disabled in offline sessions");
  cbk(&offline);
  return false;
}

void LinkingService::LoginLinks(ErrorDelegate cbk) {
  if (CheckAvailable(cbk)) LoginFrom(0, cbk);
}

void LinkingService::LoginLink(ILink* link, ErrorDelegate cbk) {
  if (!CheckAvailable(cbk)) return;
  const auto found = std::ranges::find(_links, link, &LinkInfo::Link);
  if (found != _links.end()) return LoginFrom(found - _links.begin(), cbk);
  const Error unknown("The link was never added");
  cbk(&unknown);
}

void LinkingService::LoginFrom(std::size_t index, const ErrorDelegate& cbk) {
  if (index >= _links.size()) {
    if (AutoUpdateFriendsPhotosSize == 0 || !_userService->User()) return cbk(nullptr);
    // A copy, since a login may replace the local user meanwhile. The cache hands the photos on.
    return GetUsersPhotos({std::make_shared<User>(*_userService->User())}, AutoUpdateFriendsPhotosSize,
                          [cbk](const UserList&, const Error* error) { cbk(error); });
  }
  ILink& link = *_links[index]->Link;
  bool isAllowed = true;
  for (ILinkingRule* rule : _linkingRules) isAllowed &= rule->ValidateLink(link);
  if (!isAllowed) return LoginFrom(index + 1, cbk);

  link.Login(Tied(this, [this, index, cbk](const Error* error) {
    if (!Error::IsNullOrEmpty(error)) {
      Error reported = *error;
      reported.Context = ErrorExtensions::ToError(ErrorExtensions::CreateLinkLoginError(error->Msg)).Context;
      _errorListeners.Call(&ILinkingErrorListener::OnLinkError, LinkErrorType::Login, reported);
    }
    LoginFrom(index + 1, cbk);
  }));
}

// ---------------------------------------------------------------- linking

void LinkingService::OnLinkStateChanged(const Record& info, LinkState state) {
  if (state == LinkState::Disconnected) return RemoveFormerFriends(std::exchange(info->Friends, {}));
  if (info->IsBusy) return;  // links report Connected also when nothing has changed
  const LocalUser* user = _userService->User();
  LocalUser trial = user ? *user : LocalUser();
  info->Link->UpdateLocalUser(trial);
  FireAndForget(user && trial.Links == user->Links ? UpdateLinkData(info, false) : SendLink(info));
}

Engine::Task<> LinkingService::SendLink(Record info) {
  if (!info->Link->HasData()) co_return;
  Rpc::User_Link_Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  info->Link->AddLinkData(request);

  const CallOptions options{.Token = _session.Token()};
  Rpc::User_Link_Response response;
  info->IsBusy = true;
  try {
    response = co_await _userServiceClient->LinkAsync(request, options);
  } catch (const RpcException& failure) {
    if (options.Token.IsCancelled()) co_return;
    info->IsBusy = false;
    RpcExceptionExtensions::LogAsWarning(failure, "Link");
    NotifyError(LinkErrorType::Link, failure);
    co_return;
  }
  if (options.Token.IsCancelled()) co_return;

  if (!NeedsConfirmation(response.type())) {
    info->IsBusy = false;
    co_return co_await UpdateLinkData(info, false);
  }
  info->Token = response.confirm_link_token();
  info->ConfirmType = response.type();
  info->Data = std::make_shared<const Rpc::User_Link_Info>(response.info());
  _pendingLinkConfirms.push_back(info);
  if (_pendingLinkConfirms.size() == 1) AskNext();
}

void LinkingService::AskNext() {
  if (_pendingLinkConfirms.empty()) return;
  const Record info = _pendingLinkConfirms.front();
  if (!_handler) {
    info->Link->Logout();
    return FinishConfirmation(info);
  }
  _handler->ConfirmLink(*info->Link, info->ConfirmType, *info->Data,
                        Tied(this, [this, info, token = _session.Token()](Rpc::User_Link_Decision decision) {
                          if (!token.IsCancelled()) FireAndForget(SendLinkConfirm(info, decision));
                        }));
}

void LinkingService::FinishConfirmation(const Record& info) {
  info->IsBusy = false;
  std::erase(_pendingLinkConfirms, info);
  AskNext();
}

Engine::Task<> LinkingService::SendLinkConfirm(Record info, Rpc::User_Link_Decision decision) {
  Rpc::User_Link_Confirm_Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  request.set_confirm_link_token(info->Token);
  request.set_decision(decision);

  const CallOptions options{.Token = _session.Token()};
  Rpc::User_Link_Confirm_Response response;
  try {
    response = co_await _userServiceClient->LinkConfirmAsync(request, options);
  } catch (const RpcException& failure) {
    if (options.Token.IsCancelled()) co_return;
    RpcExceptionExtensions::LogAsWarning(failure, "LinkConfirm");
    NotifyError(LinkErrorType::LinkConfirm, failure);
    co_return FinishConfirmation(info);
  }
  if (options.Token.IsCancelled()) co_return;

  info->Token.clear();
  const Rpc::User_Link_Type type = std::exchange(info->ConfirmType, Rpc::User_Link::NONE);
  if (decision == Rpc::User_Link::CHANGE && response.user_id() != _userService->UserId()) {
    co_return ChangeUser(info, type, response.user_id());
  }
  if (decision == Rpc::User_Link::CANCEL) {
    info->Link->Logout();
  } else {
    FireAndForget(UpdateLinkData(info, false));
  }
  FinishConfirmation(info);
}

void LinkingService::ChangeUser(const Record& info, Rpc::User_Link_Type type, std::uint64_t userId) {
  // The session ends before the id changes: the restart's last send would overwrite the chosen account's game.
  Reset();
  if (LocalUser* user = _userService->User()) user->SessionId = 0;
  if (userId == 0) {
    _userService->ClearStoredUser();
  } else {
    _loginService->SetLinkState(type);
    _userService->SetUserId(userId);
  }
  FireAndForget(UpdateLinkData(info, true));
  _restarter->RestartGame();
}

// ---------------------------------------------------------------- friends

Engine::Task<> LinkingService::UpdateLinkData(Record info, bool disableUpdatingFriends) {
  if (LocalUser* user = _userService->User()) info->Link->UpdateLocalUser(*user);
  _stateListeners.Call(&ILinkingStateListener::OnNewLinkBeforeFriends, *info->Link);
  if (!disableUpdatingFriends) {
    Accounts accounts;
    info->Link->GetFriendsData(accounts);
    info->Friends = accounts;
    co_await UpdateFriends(accounts);
    RemoveFormerFriends(accounts);  // it may have disconnected meanwhile
  }
  _stateListeners.Call(&ILinkingStateListener::OnNewLinkAfterFriends, *info->Link);
}

Engine::Task<> LinkingService::UpdateFriends(Accounts accounts) {
  co_await MapAccounts(accounts, &_userService->Friends(), true);
  UserList selection;
  for (const auto& user : _userService->Friends()) {
    if (HoldsAny(*user, accounts)) selection.push_back(user);
  }
  if (AutoUpdateFriendsPhotosSize == 0) co_return _userService->UpdateUsersCache(selection);
  const UsersDelegate nobody;
  co_await FetchPhotos(selection, AutoUpdateFriendsPhotosSize, nobody);
}

void LinkingService::RemoveFormerFriends(const Accounts& accounts) {
  std::erase_if(_userService->Friends(), [&](const auto& user) {
    const auto namesThem = [&](const Record& info) { return HoldsAny(*user, info->Friends); };
    return HoldsAny(*user, accounts) && std::ranges::none_of(_links, namesThem);
  });
}

// ---------------------------------------------------------------- other users

Engine::Task<Error> LinkingService::MapAccounts(Accounts accounts, UserList* users, bool logsFailure) {
  const CallOptions options{.Token = _session.Token()};
  const std::size_t block = UserMappingsBlock > 0 ? UserMappingsBlock : accounts.size();
  for (std::size_t first = 0; first < accounts.size(); first += block) {
    Rpc::User_Link_Mapping_Request request;
    *request.mutable_context() = _grpcRequestContext->Create();
    for (std::size_t at = first; at < std::min(first + block, accounts.size()); ++at) {
      *request.add_accounts() = accounts[at].ToMessage();
    }
    Rpc::User_Link_Mapping_Response response;
    try {
      response = co_await _userServiceClient->LinkMappingAsync(request, options);
    } catch (const RpcException& failure) {
      if (options.Token.IsCancelled()) co_return ErrorExtensions::ToError(RpcExceptionExtensions::GetError(failure));
      if (logsFailure) RpcExceptionExtensions::LogAsWarning(failure, "LinkMapping");
      co_return NotifyError(LinkErrorType::LinkMapping, failure);
    }
    for (const auto& data : response.data()) {
      const std::shared_ptr<User> user = _userService->LoadUser(data);
      for (const Record& info : _links) info->Link->UpdateUser(*user);
      std::erase_if(*users, [&](const auto& known) { return *known == *user; });
      users->push_back(user);
    }
  }
  co_return Error();
}

void LinkingService::GetUsersById(const std::vector<std::uint64_t>& userIds, UsersDelegate cbk) {
  GetUsersPhotosById(userIds, 0, std::move(cbk));
}

void LinkingService::GetUsersPhotosById(const std::vector<std::uint64_t>& userIds, std::uint32_t photoSize,
                                        UsersDelegate cbk) {
  FireAndForget(LookUp(userIds, photoSize, std::move(cbk)));
}

Engine::Task<> LinkingService::LookUp(std::vector<std::uint64_t> userIds, std::uint32_t photoSize, UsersDelegate cbk) {
  UserList users;
  Accounts unknown;
  for (const std::uint64_t id : userIds) {
    if (const auto copy = CopyOfCached(&User::Id, id)) {
      users.push_back(copy);
    } else {
      unknown.push_back({Rpc::User_Link::VELTRANE, std::to_string(id)});
    }
  }
  const Error error = co_await MapAccounts(unknown, &users, false);
  _userService->UpdateUsersCache(users);
  if (photoSize == 0 || error.HasError()) co_return cbk(users, &error);
  co_await FetchPhotos(users, photoSize, cbk);
}

void LinkingService::GetUsersPhotos(const UserList& users, std::uint32_t photoSize, UsersDelegate cbk) {
  FireAndForget(FetchPhotos(users, photoSize, std::move(cbk)));
}

void LinkingService::GetUsersPhotosByTempId(const std::vector<std::string>& tempIds, std::uint32_t photoSize,
                                            UsersDelegate cbk) {
  UserList users;
  GetCachedUsersByTempId(tempIds, users);
  GetUsersPhotos(users, photoSize, std::move(cbk));
}

Engine::Task<> LinkingService::FetchPhotos(UserList users, std::uint32_t photoSize, UsersDelegate cbk) {
  const Engine::CancellationToken token = _session.Token();
  Error error;
  for (const auto& user : users) {
    for (std::size_t at = 0; at < _links.size() && !token.IsCancelled(); ++at) {
      const Engine::TaskSource<Error> answer;
      const Engine::Action giveUp = [answer] { answer.SetResult("The session has ended"); };
      token.Register(giveUp);
      _links[at]->Link->UpdateUserPhoto(
          user, photoSize, [answer](const Error* failure) { answer.SetResult(failure ? *failure : Error()); });
      error = co_await answer.Task();
      token.Unregister(giveUp);
    }
  }
  // The cache would write a copy of the local user back whole, without the accounts that were linked meanwhile.
  for (const auto& user : users) {
    const LocalUser* local = _userService->User();
    if (!local || local->TempId != user->TempId) continue;
    user->Links = local->Links;
    for (const auto& [provider, name] : User::ByProvider(local->Names())) user->AddName(provider, name);
  }
  if (!token.IsCancelled()) _userService->UpdateUsersCache(users);
  cbk(users, &error);
}

template <class Key>
std::shared_ptr<User> LinkingService::CopyOfCached(Key User::*key, const Key& value) const {
  const User* cached = _userService->User();
  if (!cached || cached->*key != value) {
    const UserList& cache = _userService->Users();
    const auto found = std::ranges::find(cache, value, key);
    if (found == cache.end()) return nullptr;
    cached = found->get();
  }
  const auto copy = std::make_shared<User>();
  copy->Combine(*cached);
  return copy;
}

void LinkingService::GetCachedUsersById(const std::vector<std::uint64_t>& userIds, UserList& users) const {
  for (const std::uint64_t id : userIds) {
    if (const auto copy = CopyOfCached(&User::Id, id)) users.push_back(copy);
  }
}

void LinkingService::GetCachedUsersByTempId(const std::vector<std::string>& tempIds, UserList& users) const {
  for (const std::string& id : tempIds) {
    if (const auto copy = CopyOfCached(&User::TempId, id)) users.push_back(copy);
  }
}

}  // namespace Veltrane
