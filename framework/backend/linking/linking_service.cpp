/*
 * Keeps the player's provider accounts, the backend's record of them and the friends list in step.
 * When a link reports Connected, OnLinkStateChanged calls SendLink if the local user lacks its
 * account. EndLinking closes the attempt, either at once or after a question from the queue that
 * AskNext works through, and UpdateLinkData then maps the friends. A filled Pending marks an
 * attempt under way and holds back a second one for that link. Link and confirm calls carry the
 * token of _session, so those that resume after Reset leave without touching the state.
 */
#include "framework/backend/linking/linking_service.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/linking/user_directory.h"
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

/// The accounts that are signed in: one at most with the providers of today.
std::vector<UserAccount> AccountsOf(ILink& link) {
  // The link writes its accounts into a blank user, so they can be read without changing the real
  // one.
  LocalUser nobody;
  link.UpdateLocalUser(nobody);
  return nobody.Links;
}

// True for an empty list, so a link that holds no account counts as already linked.
bool HoldsAll(const User& user, const std::vector<UserAccount>& accounts) {
  return std::ranges::all_of(
      accounts, [&](const UserAccount& account) { return user.HasLink(account.Provider, account.ExternalId); });
}

// False for an empty list, unlike HoldsAll: no accounts match nobody.
bool HoldsAny(const User& user, const std::vector<UserAccount>& accounts) {
  return std::ranges::find_first_of(user.Links, accounts) != user.Links.end();
}

bool NeedsConfirmation(Rpc::User_Link_Type type) {
  using Link = Rpc::User_Link;
  // With these three types the linking ends at once as a success. Any other type waits in the
  // queue for a decision.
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
      .Required(&LinkingService::_directory)
      .Optional(&LinkingService::_eventTracker)
      .Optional(&LinkingService::_handler)
      .Initializer(&LinkingService::Init);
}

void LinkingService::Init() {
  _appEvents->GameWillRestart().Add(Engine::Method<&LinkingService::Reset>(this));
  for (const Record& info : _links) _directory->AddLink(info->Link);  // they come before the dependencies
  _directory->MappingFailed += Tied(this, [this](const Error& error) {
    _errorListeners.Call(&ILinkingErrorListener::OnLinkError, LinkErrorType::LinkMapping, error);
  });
}

void LinkingService::Reset() {
  _pendingLinkConfirms.clear();
  for (const Record& info : _links) info->Pending.clear();
  // A fresh source is in place before the old one is cancelled, so later calls get a live token
  // while those under way see theirs cancelled.
  std::exchange(_session, {}).Cancel();
  if (_directory) _directory->Reset();
}

void LinkingService::Dispose() {
  Reset();
  for (const Record& info : std::exchange(_links, {})) info->Link->ClearStateChangeDelegate();
  if (_directory) _directory->ClearLinks();
  if (_appEvents) _appEvents->GameWillRestart().Remove(Engine::Method<&LinkingService::Reset>(this));
}

void LinkingService::AddLink(ILink* link) {
  const Record info = _links.emplace_back(std::make_shared<LinkInfo>());
  info->Link = link;
  if (_directory) _directory->AddLink(link);
  // The delegate shares ownership of the record, which therefore stays valid for it even after
  // Dispose has emptied _links.
  link->AddStateChangeDelegate(Tied(this, [this, info](LinkState state) { OnLinkStateChanged(info, state); }));
}

void LinkingService::OnNewLocalUser(LocalUser& user) {
  for (const Record& info : _links) {
    // One that connected while offline is still to be linked: its login, which follows, reports it again.
    if (HoldsAll(user, AccountsOf(*info->Link))) info->Link->UpdateLocalUser(user);
  }
}

void LinkingService::NotifyError(LinkErrorType type, const char* call, const RpcException& failure) {
  RpcExceptionExtensions::LogAsWarning(failure, call);
  const Error error = ErrorExtensions::ToError(RpcExceptionExtensions::GetError(failure));
  _errorListeners.Call(&ILinkingErrorListener::OnLinkError, type, error);
}

// ---------------------------------------------------------------- logging in

bool LinkingService::CheckAvailable(const ErrorDelegate& cbk) const {
  // When this returns false, cbk has already had its error and the caller must not call it again.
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

// Works through the links one at a time: the callback of one login starts the next index. With two
// links, 0 and 1 are tried and index 2 finishes.
void LinkingService::LoginFrom(std::size_t index, const ErrorDelegate& cbk) {
  if (index >= _links.size()) {
    if (AutoUpdateFriendsPhotosSize == 0 || !_userService->User()) return cbk(nullptr);
    // A copy, since a login may replace the local user meanwhile. The cache hands the photos on.
    return GetUsersPhotos({std::make_shared<User>(*_userService->User())}, AutoUpdateFriendsPhotosSize,
                          [cbk](const UserList&, const Error* error) { cbk(error); });
  }
  ILink& link = *_links[index]->Link;
  bool isAllowed = true;
  // The &= does not short-circuit, so every rule is asked even after one has refused.
  for (ILinkingRule* rule : _linkingRules) isAllowed &= rule->ValidateLink(link);
  // A refused link is passed over without an error.
  if (!isAllowed) return LoginFrom(index + 1, cbk);

  link.Login(Tied(this, [this, index, cbk](const Error* error) {
    if (!Error::IsNullOrEmpty(error)) {
      // The provider's error is const, so a copy takes the linking context; the rest of it stays
      // as the provider gave it.
      Error reported = *error;
      reported.Context = ErrorExtensions::ToError(ErrorExtensions::CreateLinkLoginError(error->Msg)).Context;
      _errorListeners.Call(&ILinkingErrorListener::OnLinkError, LinkErrorType::Login, reported);
    }
    LoginFrom(index + 1, cbk);
  }));
}

// ---------------------------------------------------------------- linking

void LinkingService::OnLinkStateChanged(const Record& info, LinkState state) {
  // The record's list is emptied first, because RemoveFormerFriends spares users whom any link
  // still names, this one included.
  if (state == LinkState::Disconnected) return RemoveFormerFriends(std::exchange(info->Friends, {}));
  if (!info->Pending.empty()) return;  // links report Connected also when nothing has changed
  const LocalUser* user = _userService->User();
  const bool isLinked = user && HoldsAll(*user, AccountsOf(*info->Link));
  FireAndForget(isLinked ? UpdateLinkData(info, false) : SendLink(info));
}

// The record is taken by value, since the coroutine needs its own share of it across the await.
Engine::Task<> LinkingService::SendLink(Record info, bool isRetry) {
  if (!info->Link->HasData()) co_return;
  Rpc::User_Link_Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  info->Link->AddLinkData(request);

  const CallOptions options{.Token = _session.Token()};
  Rpc::User_Link_Response response;
  // Set before the await, so that Connected reports arriving in the meantime are ignored.
  // EndLinking later compares these accounts with the current ones.
  info->Pending = AccountsOf(*info->Link);
  try {
    response = co_await _userServiceClient->LinkAsync(request, options);
  } catch (const RpcException& failure) {
    // Reset has already cleared Pending, and a newer attempt may have filled it again, so nothing
    // of the record may be changed here.
    if (options.Token.IsCancelled()) co_return;
    NotifyError(LinkErrorType::Link, "Link", failure);
    EndLinking(info, false);
    // A first attempt that fails only reaches the error listeners. The handler hears of it when
    // the attempt was itself a retry.
    if (isRetry) OfferRetry(info);
    co_return;
  }
  if (options.Token.IsCancelled()) co_return;

  if (!NeedsConfirmation(response.type())) co_return EndLinking(info, true);
  info->Token = response.confirm_link_token();
  info->ConfirmType = response.type();
  info->Data = std::make_shared<const Rpc::User_Link_Info>(response.info());
  // Pending stays filled while the question waits, which keeps the link from starting another
  // attempt.
  _pendingLinkConfirms.push_back(info);
  // A longer queue means that a question is already open; FinishConfirmation moves on to this one
  // later.
  if (_pendingLinkConfirms.size() == 1) AskNext();
}

void LinkingService::EndLinking(const Record& info, bool isLinked) {
  // Emptied before anything else, or the call to OnLinkStateChanged below would return at once.
  const Accounts sent = std::exchange(info->Pending, {});
  if (LocalUser* user = _userService->User(); user && isLinked) {
    for (const UserAccount& account : sent) user->AddLink(account);
  }
  // The player may have signed in with another account meanwhile. One that failed is not tried again.
  const Accounts current = AccountsOf(*info->Link);  // empty after a logout that is not reported yet
  const bool isConnected = info->Link->State() == LinkState::Connected;
  // If account A was sent and the player is now signed in with B, B goes through the whole
  // linking. If it is still A, nothing is sent again.
  if (isConnected && !current.empty() && current != sent) return OnLinkStateChanged(info, LinkState::Connected);
  // After a success whose link is no longer connected, the friends are left out.
  if (isLinked) FireAndForget(UpdateLinkData(info, !isConnected));
}

void LinkingService::AskNext() {
  if (_pendingLinkConfirms.empty()) return;
  const Record info = _pendingLinkConfirms.front();
  // Without a handler the question counts as refused. FinishConfirmation calls back into AskNext,
  // so the whole queue drains this way.
  if (!_handler) {
    LogOut(info);
    return FinishConfirmation(info, false);
  }
  _handler->ConfirmLink(*info->Link, info->ConfirmType, *info->Data,
                        Tied(this, [this, info, token = _session.Token()](Rpc::User_Link_Decision decision) {
                          if (!token.IsCancelled()) FireAndForget(SendLinkConfirm(info, decision));
                        }));
}

// Compares with Pending, so it has to run before EndLinking empties that.
void LinkingService::LogOut(const Record& info) {
  if (AccountsOf(*info->Link) == info->Pending) info->Link->Logout();
}

void LinkingService::OfferRetry(const Record& info) {
  if (!_handler) return;
  _handler->OnDecisionFailed(Tied(this, [this, info, token = _session.Token()] {
    // Pending is checked when the player answers, because another attempt may have begun since the
    // offer.
    if (!token.IsCancelled() && info->Pending.empty()) FireAndForget(SendLink(info, true));
  }));
}

void LinkingService::FinishConfirmation(const Record& info, bool isLinked) {
  // The record must leave the queue before AskNext, which would otherwise ask the same question
  // again.
  std::erase(_pendingLinkConfirms, info);
  EndLinking(info, isLinked);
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
    NotifyError(LinkErrorType::LinkConfirm, "LinkConfirm", failure);
    // This comes before the offer, since it clears Pending and a retry needs that empty. The retry
    // starts over with SendLink and does not repeat this confirmation.
    FinishConfirmation(info, false);
    if (decision != Rpc::User_Link::CANCEL) OfferRetry(info);
    co_return;
  }
  if (options.Token.IsCancelled()) co_return;

  info->Token.clear();
  const Rpc::User_Link_Type type = std::exchange(info->ConfirmType, Rpc::User_Link::NONE);
  // A CHANGE that yields the id already in use needs no restart and ends below like an ordinary
  // link.
  if (decision == Rpc::User_Link::CHANGE && response.user_id() != _userService->UserId()) {
    co_return ChangeUser(info, type, response.user_id());
  }
  if (decision == Rpc::User_Link::CANCEL) LogOut(info);
  FinishConfirmation(info, decision != Rpc::User_Link::CANCEL);
}

void LinkingService::ChangeUser(const Record& info, Rpc::User_Link_Type type, std::uint64_t userId) {
  if (_eventTracker) _eventTracker->LeaveAccount();
  // The session ends before the id changes: the restart's last send would overwrite the chosen account's game.
  Reset();
  if (LocalUser* user = _userService->User()) user->SessionId = 0;
  // With no user id to switch to, the stored user is cleared and the game restarts without one.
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
    // The new list is stored before the old one is cleaned up. If it goes from {A, B} to {B, C}, a
    // user with B is still named and stays, while one with only A goes.
    RemoveFormerFriends(std::exchange(info->Friends, accounts));  // of another account, if the provider has changed it
    co_await UpdateFriends(accounts);
    // If the link still names these accounts, nothing is removed. If Disconnected emptied its list
    // during the await, the users just mapped go again.
    RemoveFormerFriends(accounts);  // it may have disconnected meanwhile
  }
  _stateListeners.Call(&ILinkingStateListener::OnNewLinkAfterFriends, *info->Link);
}

Engine::Task<> LinkingService::UpdateFriends(Accounts accounts) {
  co_await _directory->MapAccounts(accounts, &_userService->Friends(), true);
  UserList selection;
  // Friends holds the users of all links, so those of this link are picked out by account.
  for (const auto& user : _userService->Friends()) {
    if (HoldsAny(*user, accounts)) selection.push_back(user);
  }
  if (AutoUpdateFriendsPhotosSize == 0) co_return _userService->UpdateUsersCache(selection);
  const UsersDelegate nobody;
  co_await _directory->FetchPhotos(selection, AutoUpdateFriendsPhotosSize, nobody);
}

void LinkingService::RemoveFormerFriends(const Accounts& accounts) {
  std::erase_if(_userService->Friends(), [&](const auto& user) {
    const auto namesThem = [&](const Record& info) { return HoldsAny(*user, info->Friends); };
    // A friend known through two links stays when one disconnects and goes with the second.
    return HoldsAny(*user, accounts) && std::ranges::none_of(_links, namesThem);
  });
}

// ---------------------------------------------------------------- other users

void LinkingService::GetUsersById(const std::vector<std::uint64_t>& userIds, UsersDelegate cbk) {
  GetUsersPhotosById(userIds, 0, std::move(cbk));
}

void LinkingService::GetUsersPhotosById(const std::vector<std::uint64_t>& userIds, std::uint32_t photoSize,
                                        UsersDelegate cbk) {
  FireAndForget(_directory->LookUp(userIds, photoSize, std::move(cbk)));
}

void LinkingService::GetUsersPhotos(const UserList& users, std::uint32_t photoSize, UsersDelegate cbk) {
  FireAndForget(_directory->FetchPhotos(users, photoSize, std::move(cbk)));
}

}  // namespace Veltrane
