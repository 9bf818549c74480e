/*
 * Holds a profile in two shapes: an open struct for editing, and an object that shows the same
 * values through the read-only IUserProfile. An edit starts as a copy of a profile, and Update
 * puts the result back as a whole.
 */
#pragma once

#include "framework/social/profile/contracts.h"

namespace Veltrane {

/// The values of a profile, to change and hand to IUserProfileManager::UpdateOwnUser.
struct UserProfileData {
  explicit UserProfileData(std::uint64_t userId) : UserId(userId) {}
  // Copies the values, so later edits do not touch the source profile.
  explicit UserProfileData(const IUserProfile& profile)
      : UserId(profile.UserId()),
        Name(profile.Name()),
        PortraitId(profile.PortraitId()),
        Trophies(profile.Trophies()),
        Sync(profile.Sync()) {}

  std::uint64_t UserId;
  std::optional<std::string> Name;
  std::optional<std::string> PortraitId;
  std::int64_t Trophies = 0;
  ProfileSync Sync;  // set by the profile manager

  // Stricter than the check in ToGrpc: an empty string counts as no name here.
  bool HasName() const { return Name && !Name->empty(); }
};

class GameUserProfile final : public IUserProfile {
 public:
  // Both keys serve reading as well as writing. Renaming one would make values written under the
  // old key unreadable.
  static constexpr const char* PortraitIdJsonKey = "portraitId";
  static constexpr const char* TrophiesJsonKey = "trophies";

  explicit GameUserProfile(std::uint64_t userId) : _data(userId) {}
  explicit GameUserProfile(UserProfileData data) : _data(std::move(data)) {}
  explicit GameUserProfile(const ProfileRpc::UserProfile& message);

  // Replaces everything, including UserId and Sync. References obtained earlier from Name or
  // PortraitId show the new values afterwards.
  void Update(const UserProfileData& data) { _data = data; }

  std::uint64_t UserId() const override { return _data.UserId; }
  const std::optional<std::string>& Name() const override { return _data.Name; }
  const std::optional<std::string>& PortraitId() const override { return _data.PortraitId; }
  std::int64_t Trophies() const override { return _data.Trophies; }
  const ProfileSync& Sync() const override { return _data.Sync; }
  ProfileRpc::UserProfile ToGrpc() const override;

 private:
  UserProfileData _data;
};

}  // namespace Veltrane
