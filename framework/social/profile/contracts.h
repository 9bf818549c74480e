#pragma once

#include "engine/frame/task.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "framework/social/service/social_messages.h"

namespace Veltrane {

/// Profiles as the backend keeps them. Features use IUserProfileManager, which stands on this.
class IUserProfileService {
 public:
  using Token = Engine::CancellationToken;
  using Profile = std::shared_ptr<const ProfileRpc::UserProfile>;

  virtual ~IUserProfileService() = default;

  virtual Engine::Task<> UpdateProfile(const ProfileRpc::UserProfile& userProfile, Token token = {}) = 0;
  /// Null when the reply holds none.
  virtual Engine::Task<Profile> RetrieveProfile(std::uint64_t userId, Token token = {}) = 0;
};

enum class ProfileState {
  InSync,
  UploadDue,   // the backend has not answered the last change
  Provisional  // generated while the backend could not be asked, which may know a real one: it must not be uploaded
};
void Describe(Engine::EnumBuilder<ProfileState>& values);

/// How the own profile on this device relates to the backend's. It is stored with the profile.
struct ProfileSync {
  ProfileState State = ProfileState::InSync;
  // What the player chose in a provisional profile; it is carried over to the real one.
  bool HasChosenName = false;
  bool HasChosenPortrait = false;
};

class IUserProfile {
 public:
  virtual ~IUserProfile() = default;

  virtual std::uint64_t UserId() const = 0;
  virtual const std::optional<std::string>& Name() const = 0;
  virtual const std::optional<std::string>& PortraitId() const = 0;
  virtual std::int64_t Trophies() const = 0;
  /// A profile that does not keep it loses what the player changes while the backend cannot be asked.
  virtual const ProfileSync& Sync() const {
    static const ProfileSync none;
    return none;
  }
  /// Throws std::invalid_argument without a name; an empty one will do.
  virtual ProfileRpc::UserProfile ToGrpc() const = 0;
};

/// Bound by the game, which decides where the player's own profile is kept.
class IUserProfileProvider {
 public:
  virtual ~IUserProfileProvider() = default;

  /// Null while there is none.
  virtual std::shared_ptr<const IUserProfile> UserProfile() = 0;
  Engine::Event<> ProfileUpdated;
};

}  // namespace Veltrane
