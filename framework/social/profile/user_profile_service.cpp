/*
 * Each call builds a request that already holds the request context and passes it to the base
 * class, which makes the call and turns a wire failure into a failed task. The empty variant
 * answers from one task made in its constructor.
 */
#include "framework/social/profile/user_profile_service.h"

#include "QV/Rpc/UserProfile/user_profile_service.pb.h"

namespace Veltrane {

void UserProfileService::Describe(Engine::TypeBuilder<UserProfileService>& type) {
  type.Base<SocialService>().Required(&UserProfileService::_grpcService);
}

Engine::Task<> UserProfileService::UpdateProfile(const ProfileRpc::UserProfile& userProfile, Token token) {
  auto request = NewRequest<ProfileRpc::UpdateProfileRequest>();
  *request.mutable_user_profile() = userProfile;
  return Send<ProfileRpc::UpdateProfileResponse>("UpdateProfile", request, token);
}

auto UserProfileService::RetrieveProfile(std::uint64_t userId, Token token) -> Engine::Task<Profile> {
  auto request = NewRequest<ProfileRpc::RetrieveProfileRequest>();
  request.set_user_id(userId);
  const auto reply = co_await Ask<ProfileRpc::RetrieveProfileResponse>("RetrieveProfile", request, token);
  // The pointer shares ownership of the whole reply, so the profile inside stays valid without a
  // copy. A reply without a profile gives null.
  co_return reply->has_user_profile() ? Profile(reply, &reply->user_profile()) : Profile();
}

EmptyUserProfileService::EmptyUserProfileService()
    : _profile(Engine::Task<Profile>::FromResult(std::make_shared<ProfileRpc::UserProfile>())) {}

}  // namespace Veltrane
