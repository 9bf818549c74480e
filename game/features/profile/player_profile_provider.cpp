/*
 * Holds the own profile in memory and mirrors it to one stored record. Load fills it at
 * initialization, UpdateOwnUserProfile replaces and saves it, and UserProfile hands it out while
 * its user id matches the current one.
 */
#include "game/features/profile/player_profile_provider.h"

#include "framework/backend/user/user_service.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/util/log/log.h"
#include "framework/util/types/enum_utils.h"

namespace Zelkin {

using Veltrane::EnumUtils;
using Veltrane::GameUserProfile;
using Veltrane::ProfileState;

namespace {
// Leaves out the sync state, so a change of that alone is saved without raising ProfileUpdated.
bool HasSameValues(const Veltrane::IUserProfile& one, const Veltrane::IUserProfile& other) {
  return one.UserId() == other.UserId() && one.Name() == other.Name() && one.PortraitId() == other.PortraitId() &&
         one.Trophies() == other.Trophies();
}
}  // namespace

void PlayerProfileProvider::Describe(Engine::TypeBuilder<PlayerProfileProvider>& type) {
  type.Required(&PlayerProfileProvider::_storage, Veltrane::StorageInstaller::PersistentTag)
      .Required(&PlayerProfileProvider::_userService)
      .Initializer(&PlayerProfileProvider::Load);
}

void PlayerProfileProvider::Load() {
  try {
    const Veltrane::Attr stored = _storage->Load(StorageKey);
    const auto userId = Engine::ParseNumber<std::uint64_t>(stored["userId"].ToString());
    // A record without a readable user id cannot be matched to a user, so the profile stays null.
    if (!userId) return;
    Veltrane::UserProfileData data(*userId);
    data.Name = stored["name"].ToString();
    data.PortraitId = stored[GameUserProfile::PortraitIdJsonKey].ToString();
    data.Trophies = stored[GameUserProfile::TrophiesJsonKey].ToLong();
    data.Sync = {EnumUtils::FromDescription<ProfileState>(stored["state"].ToString()), stored["chosenName"].ToBool(),
                 stored["chosenPortrait"].ToBool()};
    // Assigned as the last step, so an exception while reading leaves no half-filled profile
    // behind.
    _profile = std::make_shared<GameUserProfile>(data);
  } catch (const std::exception& failure) {
    LogW(std::string("The stored profile cannot be read: ") + failure.what());
  }
}

std::shared_ptr<const Veltrane::IUserProfile> PlayerProfileProvider::UserProfile() {
  // Compared on each call, so a change of user hides the old profile without anyone clearing it.
  return _profile && _profile->UserId() == _userService->UserId() ? _profile : nullptr;
}

void PlayerProfileProvider::UpdateOwnUserProfile(const Veltrane::UserProfileData& data) {
  // The new profile is in place before the event, so handlers that ask UserProfile do not get the
  // former one.
  const auto former = std::exchange(_profile, std::make_shared<GameUserProfile>(data));
  // The user id is written as text, which Load parses back as an unsigned 64-bit number; a missing
  // name or portrait becomes an empty text.
  _storage->Save(StorageKey, Veltrane::AttrDic{{"userId", std::to_string(data.UserId)},
                                               {"name", data.Name.value_or("")},
                                               {GameUserProfile::PortraitIdJsonKey, data.PortraitId.value_or("")},
                                               {GameUserProfile::TrophiesJsonKey, data.Trophies},
                                               {"state", EnumUtils::GetDescription(data.Sync.State)},
                                               {"chosenName", data.Sync.HasChosenName},
                                               {"chosenPortrait", data.Sync.HasChosenPortrait}});
  if (!former || !HasSameValues(*former, *_profile)) ProfileUpdated.Raise();
}

}  // namespace Zelkin
