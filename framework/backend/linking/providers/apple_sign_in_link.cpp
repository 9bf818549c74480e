/*
 * Translates the current Apple user into an account of the local user and into the credential of a
 * link request. The user is read anew on each call, so nothing is cached here.
 */
#include "framework/backend/linking/providers/apple_sign_in_link.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"

namespace Veltrane {

void AppleSignInLink::Describe(Engine::TypeBuilder<AppleSignInLink>& type) {
  type.Required(&AppleSignInLink::_appleSignIn).Initializer(&AppleSignInLink::Init);
}

Rpc::User_Link_Provider AppleSignInLink::Provider() const {
  return Rpc::User_Link::APPLE;
}

void AppleSignInLink::UpdateLocalUser(LocalUser& user) {
  const AppleSignInUser own = _appleSignIn->User();
  // An account is added only while connected, whereas AddLinkData goes by the user id alone.
  if (_appleSignIn->IsConnected()) AddOwnAccount(user, own.UserId, own.FullName);
}

void AppleSignInLink::AddLinkData(Rpc::User_Link_Request& request) {
  const AppleSignInUser own = _appleSignIn->User();
  // Checked first, because mutable_apple would create the message in the request even if nothing
  // were set.
  if (own.UserId.empty()) return;
  auto& data = *request.mutable_apple();
  data.set_external_id(own.UserId);
  data.set_state(own.State);
  data.set_auth_code(own.AuthCode);
  data.set_identity_token(own.IdentityToken);
  data.set_real_user_status(own.RealUserStatus);
}

void AppleSignInLink::UpdateUserPhoto(std::shared_ptr<User>, std::uint32_t, ErrorDelegate cbk) {
  const Error error(AppleSignInErrorCode::kUnavailable, "Apple ID does not provide user photos");
  cbk(&error);
}

}  // namespace Veltrane
