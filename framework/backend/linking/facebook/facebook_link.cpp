#include "framework/backend/linking/facebook/facebook_link.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"

namespace Veltrane {

void FacebookLink::Describe(Engine::TypeBuilder<FacebookLink>& type) {
  type.Required(&FacebookLink::_facebook).Initializer(&FacebookLink::Init);
}

Rpc::User_Link_Provider FacebookLink::Provider() const {
  return Rpc::User_Link::FACEBOOK;
}

void FacebookLink::Login(ErrorDelegate cbk) {
  _facebook->Login(
      [cbk](const Error* error) { cbk(error && error->Code == FacebookErrors::LoginNeedsUI ? nullptr : error); },
      _loginWithUi);
}

void FacebookLink::UpdateUser(User& user) {
  if (const FacebookUser* account = GetFacebookUser(user)) user.AddName(Provider(), account->Name);
}

void FacebookLink::UpdateLocalUser(LocalUser& user) {
  const FacebookUser* own = _facebook->User();
  if (_facebook->IsConnected() && own) AddOwnAccount(user, own->UserId, own->Name);
}

void FacebookLink::AddLinkData(Rpc::User_Link_Request& request) {
  if (!HasData()) return;
  request.mutable_facebook()->set_external_id(_facebook->User()->UserId);
  request.mutable_facebook()->set_access_token(_facebook->User()->AccessToken);
}

void FacebookLink::UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) {
  const std::string id = user->GetExternalId(Provider()).value_or("");
  if (id.empty()) return cbk(nullptr);
  const auto save = [this, user, photoSize, cbk](std::shared_ptr<Engine::Picture> photo, const Error* error) {
    if (!photo || !Error::IsNullOrEmpty(error)) return cbk(error);
    const Error outcome = SavePhoto(*user, *photo, "QVLoginFacebook", photoSize);
    cbk(&outcome);
  };
  _facebook->LoadPhoto(id, Engine::Tied(this, save));
}

}  // namespace Veltrane
