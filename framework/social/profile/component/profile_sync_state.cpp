/*
 * Reads and writes the sync state of the player's own profile as one stored record. The record
 * carries the user's id, and Load accepts it for that user alone.
 */
#include "framework/social/profile/component/profile_sync_state.h"

#include "framework/data/storage/attr_storage.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
constexpr const char* kSyncStateKey = "UserProfileSyncState";
}

ProfileSyncState ProfileSyncState::Load(IAttrStorage& storage, std::uint64_t userId) {
  try {
    const Attr stored = storage.Load(kSyncStateKey);
    // Save writes the id as text, so it is compared as text.
    if (stored["userId"].ToString() != std::to_string(userId)) return {};
    // The values fill the fields by position. All four are bool, so reordering the fields in the
    // struct would swap meanings without a compile error.
    return {stored["uploadDue"].ToBool(), stored["provisional"].ToBool(), stored["chosenName"].ToBool(),
            stored["chosenPortrait"].ToBool()};
  } catch (const std::exception& failure) {
    LogW(std::string("The profile's sync state cannot be read: ") + failure.what());
    return {};
  }
}

// There is a single key for all users: saving for one overwrites the state of another.
void ProfileSyncState::Save(IAttrStorage& storage, std::uint64_t userId) const {
  storage.Save(kSyncStateKey, AttrDic{{"userId", std::to_string(userId)},
                                      {"uploadDue", IsUploadDue},
                                      {"provisional", IsProvisional},
                                      {"chosenName", HasChosenName},
                                      {"chosenPortrait", HasChosenPortrait}});
}

}  // namespace Veltrane
