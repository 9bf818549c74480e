#pragma once

#include "engine/object/type.h"
#include "framework/social/profile/component/contracts.h"

namespace Veltrane {
class IAttrStorage;
class IUserService;
}  // namespace Veltrane

namespace Zelkin {

/// Keeps the own profile in the persistent storage, in one record with its relation to the backend's. One of another user, or an unreadable one, counts as none.
class PlayerProfileProvider final : public Engine::Object,
                                    public Veltrane::IUserProfileProvider,
                                    public Veltrane::IUserProfileUpdater {
 public:
  static constexpr const char* StorageKey = "UserProfile";

  static void Describe(Engine::TypeBuilder<PlayerProfileProvider>& type);

  std::shared_ptr<const Veltrane::IUserProfile> UserProfile() override;
  void UpdateOwnUserProfile(const Veltrane::UserProfileData& data) override;

 private:
  void Load();

  Veltrane::IAttrStorage* _storage = nullptr;
  Veltrane::IUserService* _userService = nullptr;
  std::shared_ptr<const Veltrane::IUserProfile> _profile;
};

}  // namespace Zelkin
