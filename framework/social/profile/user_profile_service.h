/*
 * Declares two interchangeable forms of the profile service behind one interface: one calls the
 * backend through its own client, the other needs no backend and answers at once.
 */
#pragma once

#include "framework/social/profile/contracts.h"
#include "framework/social/service/social_service.h"

namespace Veltrane {

class UserProfileServiceClient : public SocialServiceClient {
 public:
  explicit UserProfileServiceClient(CallInvoker* invoker)
      : SocialServiceClient(invoker, "qv.rpc.userprofile.UserProfileService") {}
};

class UserProfileService final : public SocialService, public IUserProfileService {
 public:
  static void Describe(Engine::TypeBuilder<UserProfileService>& type);

  Engine::Task<> UpdateProfile(const ProfileRpc::UserProfile& userProfile, Token token) override;
  Engine::Task<Profile> RetrieveProfile(std::uint64_t userId, Token token) override;

 private:
  // Dereferenced without a check: the client is a required dependency, so no operation may run
  // before it is injected.
  const SocialServiceClient& Client() const override { return *_grpcService; }
  /// The game's start waits for the own profile.
  float TimeOut() const override { return 3; }

  UserProfileServiceClient* _grpcService = nullptr;
};

/// Every user has the same blank profile.
class EmptyUserProfileService final : public Engine::Object, public IUserProfileService {
 public:
  EmptyUserProfileService();

  // The update is dropped but reported as done, so a later retrieve still gives the blank profile.
  Engine::Task<> UpdateProfile(const ProfileRpc::UserProfile&, Token) override { return Engine::Task<>::FromResult(); }
  Engine::Task<Profile> RetrieveProfile(std::uint64_t, Token) override { return _profile; }

 private:
  // Completed in the constructor. Callers share the one message in it.
  Engine::Task<Profile> _profile;
};

}  // namespace Veltrane
