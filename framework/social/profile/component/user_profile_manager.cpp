/*
 * Keeps the player's own profile in step with the backend. At game load a due change is uploaded
 * first, then the backend's profile is fetched and merged with the local one, and a player still
 * without a name gets a generated profile. The sync state stored with the profile decides who
 * wins: UploadDue keeps the local values, Provisional keeps only what the player chose. Calls can
 * overlap while they wait, so the revision and the user id are compared afterwards and stale
 * replies are dropped.
 */
#include "framework/social/profile/component/user_profile_manager.h"

#include "QV/Rpc/UserProfile/user_profile.pb.h"
#include "framework/backend/protocol/rpc_exception.h"
#include "framework/backend/user/user_service.h"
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
      .Required(&UserProfileManager::_playerNameGenerator);
}

auto UserProfileManager::RetrieveProfile(std::uint64_t userId, Engine::CancellationToken token)
    -> Engine::Task<Profile> {
  const auto message = co_await _userProfileService->RetrieveProfile(userId, token);
  if (!message) throw std::out_of_range("The backend has no profile of this user");
  co_return std::make_shared<GameUserProfile>(*message);
}

void UserProfileManager::UpdateOwnUser(const UserProfileData& data) {
  ProfileSync sync = SyncState();
  if (sync.State != ProfileState::Provisional) return StoreAndUpload(data);

  // Not null here: without a profile SyncState gives InSync, and the method has already returned.
  const Profile own = OwnUser();
  // The flags add up over several changes. If the player renames first and picks a portrait later,
  // the second call finds the name equal, yet HasChosenName stays true.
  sync.HasChosenName |= own->Name() != data.Name;
  sync.HasChosenPortrait |= own->PortraitId() != data.PortraitId;
  Store(data, sync);
  (void)FetchOwnUser();  // the backend may be back
}

Engine::Task<> UserProfileManager::OnGameDataLoaded(std::shared_ptr<BaseGameConfig>, std::shared_ptr<BaseGameModel>) {
  if (_userService->SessionId() == 0) co_return;
  _wasRefused = false;
  // A nameless profile is not sent even when it is due; the fetch below may bring a name or lead
  // to a generated one.
  if (SyncState().State == ProfileState::UploadDue && HasNamedProfile()) {
    const Answer answer = co_await UpdateProfile();
    if (answer == Answer::None) co_return;  // a fetch would bring the old values back
  }
  co_await FetchOwnUser();
}

Engine::Task<> UserProfileManager::FetchOwnUser() {
  const std::uint64_t userId = _userService->UserId();
  // Taken before the wait. If the player changes something meanwhile, StoreAndUpload moves the
  // revision from, say, 3 to 4, and the reply to 3 is dropped instead of overwriting the change.
  const int revision = _revision;
  Profile fetched;
  bool isAnswered = true;
  try {
    fetched = co_await RetrieveProfile(userId, Engine::CancellationToken());
  } catch (const Engine::TaskCancelled&) {  // the program ends
    throw;
  } catch (const ServiceErrorException&) {  // each is how a backend may say that it has none
  } catch (const std::out_of_range&) {
  } catch (const std::exception& failure) {
    const auto* rpc = dynamic_cast<const RpcErrorException*>(&failure);
    // NotFound is an answer, with fetched left null. Other failures here say nothing about the
    // profile, so one generated now has to stay provisional.
    isAnswered = rpc && rpc->StatusCode == RpcStatusCode::NotFound;
    if (!isAnswered) LogE("Couldn't download the Player's Profile");
  }
  if (revision != _revision || userId != _userService->UserId()) co_return;

  if (isAnswered) RunGuarded([&] { OnFetched(fetched); });
  if (!HasNamedProfile()) GenerateNewUser(!isAnswered || _wasRefused);
}

void UserProfileManager::OnFetched(const Profile& fetched) {
  UserProfileData data = fetched ? UserProfileData(*fetched) : UserProfileData(0);
  data.UserId = _userService->UserId();
  const ProfileSync sync = SyncState();

  if (HasNamedProfile()) {
    // The local change has not been answered yet, so the fetched values are older than it.
    if (sync.State == ProfileState::UploadDue) return;
    const UserProfileData local(*OwnUser());
    if (!data.HasName()) {
      // A refused upload leads to a fetch, so sending the same profile again from here would go
      // round in circles. UpdateProfile has marked it InSync, and the flag is reset at the next
      // start.
      const bool waitsForNextStart = _wasRefused && sync.State == ProfileState::InSync;
      if (!waitsForNextStart) StoreAndUpload(local);
      return;
    }
    // With "Ann" and portrait 1 here, "Bob" and portrait 2 fetched, and only the name chosen,
    // "Ann" with portrait 2 is stored and uploaded.
    if (sync.HasChosenName) data.Name = local.Name;
    if (sync.HasChosenPortrait) data.PortraitId = local.PortraitId;
    if (sync.HasChosenName || sync.HasChosenPortrait) return StoreAndUpload(data);
  }
  if (fetched) Store(data, {});
}

void UserProfileManager::GenerateNewUser(bool isProvisional) {
  UserProfileData data(_userService->UserId());
  data.Name = _playerNameGenerator->Generate();
  data.PortraitId = _portraitProvider->PortraitConfig()->RandomPortraitId().value_or("");
  isProvisional ? Store(data, {ProfileState::Provisional}) : StoreAndUpload(data);
  OwnUserCreated.Raise();
}

void UserProfileManager::Store(UserProfileData data, const ProfileSync& sync) {
  data.Sync = sync;
  _userProfileUpdater->UpdateOwnUserProfile(data);
}

void UserProfileManager::StoreAndUpload(const UserProfileData& data) {
  // Stored before the call, so an upload that gets no answer is still due at the next start. The
  // upload also reads the stored profile and the revision, so both have to be new by then.
  Store(data, {ProfileState::UploadDue});
  ++_revision;
  (void)Upload();
}

Engine::Task<> UserProfileManager::Upload() {
  const Answer answer = co_await UpdateProfile();
  if (answer == Answer::Refused) co_await FetchOwnUser();
}

auto UserProfileManager::UpdateProfile() -> Engine::Task<Answer> {
  const Profile own = OwnUser();
  if (!own) co_return Answer::None;
  const int revision = _revision;
  Answer answer = Answer::Accepted;
  try {
    // ToGrpc throws for a profile without a name; the last handler turns that into None.
    const ProfileRpc::UserProfile message = own->ToGrpc();
    co_await _userProfileService->UpdateProfile(message);
  } catch (const Engine::TaskCancelled&) {  // the program ends
    throw;
  } catch (const RpcErrorException& failure) {
    answer = IsRefusal(failure.GrpcError(), failure.StatusCode) ? Answer::Refused : Answer::None;
  } catch (const std::exception& failure) {
    LogW(std::string("The Player's Profile cannot be uploaded: ") + failure.what());
    co_return Answer::None;
  }
  if (answer == Answer::None) {
    LogW("Couldn't upload the Player's Profile; the next start tries again");
    co_return answer;
  }
  _wasRefused |= answer == Answer::Refused;
  // A refusal also ends as InSync, or OnFetched would keep the refused values. After a newer
  // change the state is left alone, because that change is still due.
  if (revision == _revision && own->UserId() == _userService->UserId()) Store(UserProfileData(*own), {});
  co_return answer;
}

bool UserProfileManager::HasNamedProfile() {
  const Profile own = OwnUser();
  return own && UserProfileData(*own).HasName();
}

ProfileSync UserProfileManager::SyncState() {
  const Profile own = OwnUser();
  return own ? own->Sync() : ProfileSync();
}

}  // namespace Veltrane
