/*
 * Looks users up in the cache, asks the backend for the rest, and lets the links add names and
 * photos. The work is done on copies, which go back through UpdateUsersCache. Other code can
 * change the cache and the links during each wait, so data is merged with the current state
 * afterwards. Reset replaces the session, and a call under way notices this through the token it
 * took at its start.
 */
#include "framework/backend/linking/user_directory.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/user/user_service.h"
#include "framework/util/update/fire_and_forget.h"

namespace Veltrane {

void UserDirectory::Describe(Engine::TypeBuilder<UserDirectory>& type) {
  type.Required(&UserDirectory::_grpcRequestContext)
      .Required(&UserDirectory::_userServiceClient)
      .Required(&UserDirectory::_userService);
}

// The accounts are taken by value, so that they live in the coroutine across its waits. The list
// belongs to the caller and must last until the task ends. The first failed block stops the work,
// and users from earlier blocks stay in the list.
Engine::Task<Error> UserDirectory::MapAccounts(Accounts accounts, UserList* users, bool logsFailure) {
  // Taken once for all blocks: after a Reset, _session would give the token of the next session.
  const CallOptions options{.Token = _session.Token()};
  // A step of 0 would never advance the loop, so 0 is turned into one block of all accounts.
  // Without accounts the loop does not run at all.
  const std::size_t block = UserMappingsBlock > 0 ? UserMappingsBlock : accounts.size();
  for (std::size_t first = 0; first < accounts.size(); first += block) {
    Rpc::User_Link_Mapping_Request request;
    *request.mutable_context() = _grpcRequestContext->Create();
    // The last block may be shorter: 120 accounts in blocks of 50 are sent as 0 to 49, 50 to 99
    // and 100 to 119.
    for (std::size_t at = first; at < std::min(first + block, accounts.size()); ++at) {
      *request.add_accounts() = accounts[at].ToMessage();
    }
    Rpc::User_Link_Mapping_Response response;
    try {
      response = co_await _userServiceClient->LinkMappingAsync(request, options);
    } catch (const RpcException& failure) {
      const Error error = ErrorExtensions::ToError(RpcExceptionExtensions::GetError(failure));
      // A call cancelled by Reset is no failure of the mapping, so it is neither logged nor
      // announced.
      if (options.Token.IsCancelled()) co_return error;
      if (logsFailure) RpcExceptionExtensions::LogAsWarning(failure, "LinkMapping");
      MappingFailed.Raise(error);
      co_return error;
    }
    for (const auto& data : response.data()) {
      const std::shared_ptr<User> user = _userService->LoadUser(data);
      for (ILink* link : _links) link->UpdateUser(*user);
      // If two accounts lead to equal users, only the later one stays, at the end of the list.
      std::erase_if(*users, [&](const auto& known) { return *known == *user; });
      users->push_back(user);
    }
  }
  co_return Error();
}

Engine::Task<> UserDirectory::LookUp(std::vector<std::uint64_t> userIds, std::uint32_t photoSize, UsersDelegate cbk) {
  UserList users;
  Accounts unknown;
  for (const std::uint64_t id : userIds) {
    if (const auto copy = CopyOfCached(&User::Id, id)) {
      users.push_back(copy);
    } else {
      // An id that is not cached is asked for as an account of our own provider, in decimal: 42
      // becomes "42".
      unknown.push_back({Rpc::User_Link::VELTRANE, std::to_string(id)});
    }
  }
  // If every id was cached, the list of unknown accounts is empty and no request is sent.
  const Error error = co_await MapAccounts(unknown, &users, false);
  // The cache takes users whole: copies from before the wait would undo what has changed since.
  for (const auto& user : users) {
    if (const auto current = CopyOfCached(&User::TempId, user->TempId)) user->Combine(*current);
  }
  _userService->UpdateUsersCache(users);
  // A size of 0 asks for no photos. After a failure the callback still gets the users found so
  // far. The error pointer is valid only during the callback and is not null on success, so look
  // at HasError.
  if (photoSize == 0 || error.HasError()) co_return cbk(users, &error);
  co_await FetchPhotos(users, photoSize, cbk);
}

void UserDirectory::GetUsersPhotosByTempId(const std::vector<std::string>& tempIds, std::uint32_t photoSize,
                                           UsersDelegate cbk) {
  UserList users;
  GetCachedUsersByTempId(tempIds, users);
  // Nobody awaits this task, so the outcome reaches the caller through the callback alone.
  FireAndForget(FetchPhotos(users, photoSize, std::move(cbk)));
}

Engine::Task<> UserDirectory::FetchPhotos(UserList users, std::uint32_t photoSize, UsersDelegate cbk) {
  const Engine::CancellationToken token = _session.Token();
  Error error;
  for (const auto& user : users) {
    // Goes by index and reads the size anew each time, because AddLink or ClearLinks during a wait
    // would invalidate an iterator.
    for (std::size_t at = 0; at < _links.size() && !token.IsCancelled(); ++at) {
      const Engine::TaskSource<Error> answer;
      // Ends the wait if the session is cancelled while a link has not answered. The source is
      // captured by value, so a late answer touches no local of this coroutine.
      const Engine::Action giveUp = [answer] { answer.SetResult("The session has ended"); };
      token.Register(giveUp);
      _links[at]->UpdateUserPhoto(user, photoSize,
                                  [answer](const Error* failure) { answer.SetResult(failure ? *failure : Error()); });
      // Each answer replaces the one before: if the first link fails and the second succeeds, the
      // error ends up empty.
      error = co_await answer.Task();
      // The token outlasts this request, so without this an action would pile up for each pair of
      // user and link.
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
  // Photos from an ended session stay out of the cache, but the callback is called all the same.
  if (!token.IsCancelled()) _userService->UpdateUsersCache(users);
  cbk(users, &error);
}

// Works for any member that identifies a user, here Id and TempId. The local user is tried first,
// then the cached list. The result is a new plain User, even for the local one, so callers can
// change it without touching the original; null means not found.
template <class Key>
std::shared_ptr<User> UserDirectory::CopyOfCached(Key User::*key, const Key& value) const {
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

void UserDirectory::GetCachedUsersById(const std::vector<std::uint64_t>& userIds, UserList& users) const {
  // The copies follow the order of the ids, and an id given twice yields two separate copies.
  for (const std::uint64_t id : userIds) {
    if (const auto copy = CopyOfCached(&User::Id, id)) users.push_back(copy);
  }
}

void UserDirectory::GetCachedUsersByTempId(const std::vector<std::string>& tempIds, UserList& users) const {
  for (const std::string& id : tempIds) {
    if (const auto copy = CopyOfCached(&User::TempId, id)) users.push_back(copy);
  }
}

}  // namespace Veltrane
