/*
 * Keeps track of who the player is. The id, the token and the registration flag lie in storage and
 * are cached in members, while the session's user and the lists of friends and looked-up users are
 * only in memory. A login must set the id before it loads the local user, since an unanswered age
 * is stored under that id. Legal changes made here go through NotifyLegalState, which raises the
 * event only if the player or the state differs from the last notice.
 */
#include "framework/backend/user/user_service.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/legal_agreement_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/object/text.h"
#include "framework/backend/user/user.h"
#include "framework/core/debug/login_debug_info.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

namespace {

std::vector<UserAccount> ParseUserAccounts(const google::protobuf::RepeatedPtrField<Rpc::User_Link_Account>& messages) {
  std::vector<UserAccount> accounts;
  for (const auto& message : messages) accounts.push_back(UserAccount::FromMessage(message));
  return accounts;
}

/// False when the list has no such user.
bool CombineFirstEqual(const IUserServiceInternal::UserList& users, const User& user) {
  const auto found =
      std::ranges::find_if(users, [&](const auto& known) { return known.get() == &user || *known == user; });
  if (found != users.end()) (*found)->Combine(user);
  return found != users.end();
}

}  // namespace

bool IUserService::OwnsSession() {
  const LocalUser* sessionUser = User();
  return sessionUser && sessionUser->Id == UserId();
}

void UserService::Describe(Engine::TypeBuilder<UserService>& type) {
  type.Required(&UserService::_storage, StorageInstaller::PersistentTag).Optional(&UserService::_loginDebugInfo);
}

// Starts with a blank user instead of null, so GiveAge can use _user before a login.
UserService::UserService() : _user(std::make_shared<LocalUser>()) {}

std::uint64_t UserService::SessionId() {
  return _user ? _user->SessionId : 0;
}

std::string UserService::LoadText(const char* key) const {
  try {
    return _storage->Load(key).ToValue<std::string>();
  } catch (const std::exception&) {  // not logged: the message could quote the token
    return "";
  }
}

std::uint64_t UserService::LoadId(const char* key) const {
  return Engine::ParseNumber<std::uint64_t>(LoadText(key)).value_or(0);
}

std::uint64_t UserService::UserId() {
  if (_userId != 0) return _userId;
  _userId = LoadId(UserIdStorageKey);
  if (_userId == 0) {
    _userId = RandomUtils::GenerateUserId();
    // The flag is saved before the id: UserHasRegistered falls back on whether an id is stored, so
    // a new id without its flag would count as registered.
    SetUserHasRegistered(false);
    // StoreUserId calls UserId again, which returns at once because _userId is already set.
    StoreUserId();
  }
  PostUserId();
  return _userId;
}

void UserService::KeepFormerUserId() {
  if (_userId == 0) return;
  if (UserHasRegistered()) return ForgetFormerUserId();
  // Only the first id is kept. If unregistered player 5 is cleared, gets the new id 7 and is then
  // given 9 by the backend, the former id remains 5.
  if (FormerUserId() == 0) _storage->Save(FormerUserIdStorageKey, Engine::ToText(_userId));
}

void UserService::ForgetFormerUserId() {
  _storage->Remove(FormerUserIdStorageKey);
}

void UserService::SetUserId(std::uint64_t id) {
  // Must come before the assignments below, as it reads the old id and the old flag.
  if (id != _userId) KeepFormerUserId();
  _userId = id;
  SetUserHasRegistered(id != 0);
  StoreUserId();
  PostUserId();
}

void UserService::StoreUserId() {
  _storage->Save(UserIdStorageKey, Engine::ToText(UserId()));
}

void UserService::PostUserId() const {
  if (_loginDebugInfo) _loginDebugInfo->AddDebugInfo("UserService", Engine::Format("User ID: {0}", _userId));
}

std::string UserService::SecurityToken() {
  if (_securityToken.empty()) _securityToken = LoadText(SecurityTokenStorageKey);
  // An empty token means none, so after a removal the next call creates and stores a new one.
  if (_securityToken.empty()) SetSecurityToken(RandomUtils::GenerateSecurityToken());
  return _securityToken;
}

void UserService::SetSecurityToken(const std::optional<std::string>& token) {
  _securityToken = token.value_or("");
  if (token) {
    _storage->Save(SecurityTokenStorageKey, *token);
  } else {
    _storage->Remove(SecurityTokenStorageKey);
  }
}

bool UserService::UserHasRegistered() {
  if (!_userHasRegistered) {
    try {
      _userHasRegistered = _storage->Load(UserHasRegisteredStorageKey).ToBool();
    } catch (const std::exception&) {
      // Without a readable flag, a stored id counts as registered; the result is saved, so this is
      // decided once.
      SetUserHasRegistered(_storage->Has(UserIdStorageKey));
    }
  }
  return *_userHasRegistered;
}

void UserService::SetUserHasRegistered(bool registered) {
  _userHasRegistered = registered;
  _storage->Save(UserHasRegisteredStorageKey, registered);
}

void UserService::LoadLocalUser(const Rpc::User_Login_GenericData_User& userData,
                                const Rpc::TermsOfService_Data& tosData) {
  const auto user = std::make_shared<LocalUser>(userData.user_id(), ParseUserAccounts(userData.linked_accounts()));
  user->SetUserData(userData);
  // While an age is unanswered the login's terms are ignored, and the new user keeps the strict
  // defaults of LegalState.
  if (!UnansweredAge()) user->SetTermsOfServiceData(tosData);
  SetUser(user);
}

void UserService::SetUser(std::shared_ptr<LocalUser> user) {
  _user = std::move(user);
  NotifyLegalState();
}

void UserService::NotifyLegalState() {
  // The id is part of the state, so a change of player is told even when the flags are equal. A
  // null user counts as the strict defaults.
  const std::pair state(_userId, _user ? LegalState(*_user) : LegalState());
  // The new state is recorded before the event, so a handler that leads back here does not raise
  // it again for the same state.
  if (std::exchange(_notified, state) != state) RunGuarded([&] { LegalStateChanged.Raise(); });
}

std::string UserService::UnansweredAgeKey() {
  // For user 42 the key is VeltraneLoginUnansweredAge_42, so the age of one player does not hold
  // back the terms of another.
  return Engine::Format("{0}_{1}", UnansweredAgeStorageKey, UserId());
}

std::optional<int> UserService::UnansweredAge() {
  return Engine::ParseNumber<int>(LoadText(UnansweredAgeKey().c_str()));
}

void UserService::GiveAge(int age) {
  _user->ForgetTermsOfServiceData();
  // Listeners hear of the strict state before the age is stored, so UnansweredAge does not give
  // them this age yet.
  NotifyLegalState();
  _storage->Save(UnansweredAgeKey(), Engine::ToText(age));
}

void UserService::OnAgeAnswered(const Rpc::LegalAgreement_Response& response) {
  // Removed even if the answer has no terms, because LoadLocalUser ignores the terms of a login as
  // long as the age is there.
  _storage->Remove(UnansweredAgeKey());
  if (!response.has_terms_of_service_data()) return;  // the next login says it
  _user->SetTermsOfServiceData(response.terms_of_service_data());
  NotifyLegalState();
}

std::shared_ptr<User> UserService::LoadUser(const Rpc::User_Link_Mapping_Data& data) {
  return std::make_shared<Veltrane::User>(data.user_id(), ParseUserAccounts(data.accounts()),
                                          std::make_shared<const Rpc::User_Link_Info>(data.info()));
}

void UserService::AddFriends(const UserList& friends) {
  // Appends without looking for duplicates.
  _friends.insert(_friends.end(), friends.begin(), friends.end());
}

void UserService::UpdateUsersCache(const UserList& users) {
  for (const auto& user : UserList(users)) {  // a copy: it may be the cache itself
    // The local user and the friends are only refreshed, while an unknown user is added to the
    // cache. The cache then shares the caller's object and does not copy it.
    if (_user && *_user == *user) _user->Combine(*user);
    CombineFirstEqual(_friends, *user);
    if (!CombineFirstEqual(_users, *user)) _users.push_back(user);
  }
}

void UserService::ClearUser() {
  // Leaves a blank user, not null; the stored id and token stay.
  SetUser(std::make_shared<LocalUser>());
}

void UserService::ClearStoredUser() {
  // Comes first, since it needs the id and the flag that are reset below.
  KeepFormerUserId();
  _userId = 0;
  // Set directly, because SetUserHasRegistered would save the key that is removed below.
  _userHasRegistered = false;
  _storage->Remove(UserIdStorageKey);
  _storage->Remove(UserHasRegisteredStorageKey);
}

void UserService::Dispose() {
  _friends.clear();
  _users.clear();
}

}  // namespace Veltrane
