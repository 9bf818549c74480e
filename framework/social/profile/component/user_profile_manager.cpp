#include "framework/social/profile/component/user_profile_manager.h"

#include "QV/Rpc/UserProfile/user_profile.pb.h"
#include "framework/backend/protocol/rpc_exception.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/social/names/string_generator.h"
#include "framework/social/profile/portrait_config.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void UserProfileManager::Describe(Engine::TypeBuilder<UserProfileManager>& type) {
  type.Required(&UserProfileManager::_userProfileProvider)
      .Required(&UserProfileManager::_userProfileUpdater)
      .Required(&UserProfileManager::_userProfileService)
      .Required(&UserProfileManager::_userService)
      .Required(&UserProfileManager::_portraitProvider)
      .Required(&UserProfileManager::_playerNameGenerator)
      .Required(&UserProfileManager::_storage, StorageInstaller::PersistentTag);
}

auto UserProfileManager::RetrieveProfile(std::uint64_t userId, Engine::CancellationToken token)
    -> Engine::Task<Profile> {
  const auto message = co_await _userProfileService->RetrieveProfile(userId, token);
  if (!message) throw std::out_of_range("The backend has no profile of this user");
  co_return std::make_shared<GameUserProfile>(*message);
}

void UserProfileManager::UpdateOwnUser(const UserProfileData& data) {
  ProfileSyncState state = SyncState();
  if (!state.IsProvisional) return StoreAndUpload(data);

  const Profile own = OwnUser();
  state.HasChosenName |= !own || own->Name() != data.Name;
  state.HasChosenPortrait |= !own || own->PortraitId() != data.PortraitId;
  SetSyncState(state);
  _userProfileUpdater->UpdateOwnUserProfile(data);
  (void)FetchOwnUser();  // the backend may be back
}

Engine::Task<> UserProfileManager::OnGameDataLoaded(std::shared_ptr<BaseGameConfig>, std::shared_ptr<BaseGameModel>) {
  if (_userService->SessionId() == 0) co_return;
  if (SyncState().IsUploadDue && HasNamedProfile()) {
    const bool isSent = co_await UpdateProfile();
    if (!isSent) co_return;  // a fetch would bring the old values back
  }
  co_await FetchOwnUser();
}

Engine::Task<> UserProfileManager::FetchOwnUser() {
  const std::uint64_t userId = _userService->UserId();
  const int revision = _revision;
  Profile fetched;
  bool isAnswered = true;
  try {
    fetched = co_await RetrieveProfile(userId, Engine::CancellationToken());
  } catch (const Engine::TaskCancelled&) {  // the program ends
    throw;
  } catch (const ServiceErrorException&) {  // both are how the backend says that it has none
  } catch (const std::out_of_range&) {
  } catch (const std::exception&) {
    isAnswered = false;
  }
  if (!fetched) LogE("Couldn't download the Player's Profile");
  if (revision != _revision || userId != _userService->UserId()) co_return;

  if (isAnswered) RunGuarded([&] { OnFetched(fetched); });
  if (!HasNamedProfile()) GenerateNewUser(!isAnswered);
}

void UserProfileManager::OnFetched(const Profile& fetched) {
  UserProfileData data = fetched ? UserProfileData(*fetched) : UserProfileData(0);
  data.UserId = _userService->UserId();
  const ProfileSyncState state = SyncState();

  if (state.IsProvisional && HasNamedProfile()) {
    const UserProfileData local(*OwnUser());
    if (!data.HasName()) return StoreAndUpload(local);
    if (state.HasChosenName) data.Name = local.Name;
    if (state.HasChosenPortrait) data.PortraitId = local.PortraitId;
    if (state.HasChosenName || state.HasChosenPortrait) return StoreAndUpload(data);
  }
  if (fetched) _userProfileUpdater->UpdateOwnUserProfile(data);
  SetSyncState({});
}

void UserProfileManager::GenerateNewUser(bool isProvisional) {
  UserProfileData data(_userService->UserId());
  data.Name = _playerNameGenerator->Generate();
  data.PortraitId = _portraitProvider->PortraitConfig()->RandomPortraitId().value_or("");
  if (isProvisional) {
    SetSyncState({.IsProvisional = true});
    _userProfileUpdater->UpdateOwnUserProfile(data);
  } else {
    StoreAndUpload(data);
  }
  OwnUserCreated.Raise();
}

void UserProfileManager::StoreAndUpload(const UserProfileData& data) {
  // In the order in which a kill between the two does no harm: it must never leave a provisional profile due.
  if (!SyncState().IsProvisional) SetSyncState({.IsUploadDue = true});
  _userProfileUpdater->UpdateOwnUserProfile(data);
  if (SyncState().IsProvisional) SetSyncState({.IsUploadDue = true});
  ++_revision;
  (void)UpdateProfile();
}

Engine::Task<bool> UserProfileManager::UpdateProfile() {
  const Profile own = OwnUser();
  if (!own) co_return false;
  const int revision = _revision;
  try {
    const ProfileRpc::UserProfile message = own->ToGrpc();
    co_await _userProfileService->UpdateProfile(message);
  } catch (const Engine::TaskCancelled&) {  // the program ends
    throw;
  } catch (const std::exception& failure) {
    LogW(std::string("Couldn't upload the Player's Profile; the next start tries again: ") + failure.what());
    co_return false;
  }
  if (revision == _revision && own->UserId() == _userService->UserId()) SetSyncState({});
  co_return true;
}

bool UserProfileManager::HasNamedProfile() {
  const Profile own = OwnUser();
  return own && UserProfileData(*own).HasName();
}

ProfileSyncState UserProfileManager::SyncState() const {
  return ProfileSyncState::Load(*_storage, _userService->UserId());
}

void UserProfileManager::SetSyncState(const ProfileSyncState& state) {
  state.Save(*_storage, _userService->UserId());
}

}  // namespace Veltrane
