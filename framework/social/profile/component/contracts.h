#pragma once

#include "framework/social/profile/component/game_user_profile.h"

namespace Veltrane {

/// The player's own profile, and those of others.
///
///   UserProfileData data(*_profiles->OwnUser());
///   data.Name = "Anna";
///   _profiles->UpdateOwnUser(data);
class IUserProfileManager {
 public:
  using Profile = std::shared_ptr<const IUserProfile>;

  virtual ~IUserProfileManager() = default;

  virtual Engine::Task<Profile> RetrieveProfile(std::uint64_t userId, Engine::CancellationToken token = {}) = 0;
  /// Null while there is none.
  virtual Profile OwnUser() = 0;
  /// Stores at once, and uploads in the background.
  virtual void UpdateOwnUser(const UserProfileData& data) = 0;

  Engine::Event<> OwnUserCreated;  // a first-run profile was generated
  virtual Engine::Event<>& OwnUserUpdated() = 0;
};

/// Bound by the game. IUserProfileProvider returns the new values as soon as this returns.
class IUserProfileUpdater {
 public:
  virtual ~IUserProfileUpdater() = default;
  virtual void UpdateOwnUserProfile(const UserProfileData& data) = 0;
};

}  // namespace Veltrane
