#pragma once

#include <string>

#include "engine/frame/task.h"
#include "engine/object/type.h"
#include "framework/backend/linking/contracts.h"

namespace Veltrane {

class IGRPCRequestContext;
class IUserServiceInternal;
class UserServiceClient;

/// Finds users by id or by an outside account: in the cache of the user service, or else at the backend. The links add
/// what their providers know of them.
class UserDirectory final : public Engine::Object {
 public:
  using Accounts = std::vector<UserAccount>;
  using UserList = ILinkingService::UserList;
  using UsersDelegate = ILinkingService::UsersDelegate;
  static constexpr std::uint32_t DefaultUserMappingsBlock = 50;

  static void Describe(Engine::TypeBuilder<UserDirectory>& type);

  /// Accounts in one mapping request; 0 for all.
  std::uint32_t UserMappingsBlock = DefaultUserMappingsBlock;
  Engine::Event<const Error&> MappingFailed;

  void AddLink(ILink* link) { _links.push_back(link); }
  void ClearLinks() { _links.clear(); }
  /// Cancels the calls under way.
  void Reset() { std::exchange(_session, {}).Cancel(); }

  /// Merges the accounts' users into the list, block by block.
  Engine::Task<Error> MapAccounts(Accounts accounts, UserList* users, bool logsFailure);
  Engine::Task<> LookUp(std::vector<std::uint64_t> userIds, std::uint32_t photoSize, UsersDelegate cbk);
  /// One request at a time; the error is that of the last.
  Engine::Task<> FetchPhotos(UserList users, std::uint32_t photoSize, UsersDelegate cbk);
  void GetUsersPhotosByTempId(const std::vector<std::string>& tempIds, std::uint32_t photoSize, UsersDelegate cbk);

  /// These append copies, and skip whoever is not cached.
  void GetCachedUsersById(const std::vector<std::uint64_t>& userIds, UserList& users) const;
  void GetCachedUsersByTempId(const std::vector<std::string>& tempIds, UserList& users) const;

 private:
  template <class Key>
  std::shared_ptr<User> CopyOfCached(Key User::*key, const Key& value) const;

  IGRPCRequestContext* _grpcRequestContext = nullptr;
  UserServiceClient* _userServiceClient = nullptr;
  IUserServiceInternal* _userService = nullptr;
  std::vector<ILink*> _links;
  Engine::CancellationSource _session;
};

}  // namespace Veltrane
