#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/event.h"
#include "engine/object/type.h"
#include "framework/backend/user/user.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAttrStorage;
class ILoginDebugInfo;

/// Who the player is. The id and the token are there before the first login, and outlast the program.
class IUserService {
 public:
  virtual ~IUserService() = default;
  virtual LocalUser* User() = 0;
  /// Also when the player is another one.
  Engine::Event<> LegalStateChanged;
  /// Players known through linked accounts. The linking service changes the list itself.
  virtual std::vector<std::shared_ptr<Veltrane::User>>& Friends() = 0;
  virtual std::uint64_t UserId() = 0;
  /// 0 without a session.
  virtual std::uint64_t SessionId() = 0;
  /// False between a change of account and the restart that follows: what the former user left must not go out then.
  bool OwnsSession();
  /// A secret: it goes to the backend and into no log.
  virtual std::string SecurityToken() = 0;
  /// The backend has accepted this user.
  virtual bool UserHasRegistered() = 0;
  /// The id that this player had before the backend gave another; 0 once their saved game was taken over.
  virtual std::uint64_t FormerUserId() = 0;
  virtual void ForgetFormerUserId() = 0;

  /// Forgets the player of this session.
  virtual void ClearUser() = 0;
  /// Forgets the id as well, also on the disk: the next one to ask for it gets a new one.
  virtual void ClearStoredUser() = 0;
};

/// For the login and the linking service, which change who the player is.
class IUserServiceInternal : public virtual IUserService {
 public:
  using UserList = std::vector<std::shared_ptr<Veltrane::User>>;

  virtual void SetUser(std::shared_ptr<LocalUser> user) = 0;
  /// Stores it; any id but 0 counts as registered.
  virtual void SetUserId(std::uint64_t id) = 0;
  /// A cache of the users that were looked up.
  virtual UserList& Users() = 0;
  virtual void SetUserHasRegistered(bool registered) = 0;

  /// Once the id is set.
  virtual void LoadLocalUser(const Rpc::User_Login_GenericData_User& userData,
                             const Rpc::TermsOfService_Data& tosData) = 0;
  /// The age that the player gave and the backend has yet to answer. It outlasts the program, and until the answer no
  /// login says anything of the legal state.
  virtual std::optional<int> UnansweredAge() = 0;
  virtual void GiveAge(int age) = 0;
  virtual void OnAgeAnswered(const Rpc::LegalAgreement_Response& response) = 0;
  /// A new user, who is in none of the lists.
  virtual std::shared_ptr<Veltrane::User> LoadUser(const Rpc::User_Link_Mapping_Data& data) = 0;
  virtual void AddFriends(const UserList& friends) = 0;
  virtual void ClearUsersCache() = 0;
  /// Refreshes the equal local user, friend and cached user; one who is not cached yet is added.
  virtual void UpdateUsersCache(const UserList& users) = 0;
};

class UserService final : public Engine::Object, public IUserServiceInternal, public IDisposable {
 public:
  static constexpr const char* SecurityTokenStorageKey = "VeltraneLoginClientToken";
  static constexpr const char* UserIdStorageKey = "VeltraneLoginUserId";
  static constexpr const char* UserHasRegisteredStorageKey = "VeltraneLoginHasRegistered";
  static constexpr const char* FormerUserIdStorageKey = "VeltraneLoginFormerUserId";
  static constexpr const char* UnansweredAgeStorageKey = "VeltraneLoginUnansweredAge";  // and the user's id

  static void Describe(Engine::TypeBuilder<UserService>& type);
  UserService();

  LocalUser* User() override { return _user.get(); }
  void SetUser(std::shared_ptr<LocalUser> user) override;
  UserList& Friends() override { return _friends; }
  UserList& Users() override { return _users; }
  std::uint64_t SessionId() override;

  std::uint64_t UserId() override;
  void SetUserId(std::uint64_t id) override;
  std::string SecurityToken() override;
  /// Null removes the stored one.
  void SetSecurityToken(const std::optional<std::string>& token);
  bool UserHasRegistered() override;
  void SetUserHasRegistered(bool registered) override;
  std::uint64_t FormerUserId() override { return LoadId(FormerUserIdStorageKey); }
  void ForgetFormerUserId() override;

  void LoadLocalUser(const Rpc::User_Login_GenericData_User& userData,
                     const Rpc::TermsOfService_Data& tosData) override;
  std::optional<int> UnansweredAge() override;
  void GiveAge(int age) override;
  void OnAgeAnswered(const Rpc::LegalAgreement_Response& response) override;
  std::shared_ptr<Veltrane::User> LoadUser(const Rpc::User_Link_Mapping_Data& data) override;
  void AddFriends(const UserList& friends) override;
  void ClearUsersCache() override { _users.clear(); }
  void UpdateUsersCache(const UserList& users) override;

  void ClearUser() override;
  void ClearStoredUser() override;
  void Dispose() override;

 private:
  /// Empty for what is missing, unreadable or no plain value.
  std::string LoadText(const char* key) const;
  /// 0 for what is no id.
  std::uint64_t LoadId(const char* key) const;
  /// Before the id changes: the progress of a player whom the backend never knew lies under the first one. Who is
  /// registered changes account, and takes none along.
  void KeepFormerUserId();
  std::string UnansweredAgeKey();
  /// If it has changed since the last time.
  void NotifyLegalState();
  void StoreUserId();
  void PostUserId() const;

  IAttrStorage* _storage = nullptr;
  ILoginDebugInfo* _loginDebugInfo = nullptr;
  std::uint64_t _userId = 0;  // 0: not loaded yet
  std::optional<bool> _userHasRegistered;
  std::string _securityToken;
  UserList _users;
  UserList _friends;
  std::shared_ptr<LocalUser> _user;
  std::pair<std::uint64_t, LegalState> _notified;  // of which player
};

}  // namespace Veltrane
