/*
 * Implements an account link whose user, friends, photo and verdict all come from a data provider,
 * so no sign-in service is needed. Login and Logout merely set the state, and that state decides
 * whether the local user receives the account. Name lookup, friends and link data go by the
 * provider's data alone.
 */
#include "framework/extras/backend/enjin_link.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/draw/picture.h"

namespace Veltrane {

DefaultEnjinLinkDataProvider::DefaultEnjinLinkDataProvider()
    : _user{"123456789", "Enjin User", "testtoken", std::make_shared<Rpc::User_Link_Info>()} {
  for (char digit = '1'; digit <= '5'; ++digit) {
    // Digit and letter advance together: '3' - '1' + 'a' is 'c', so the third friend has the id
    // "333333333" and the token "ccccccccc".
    const std::string token(9, static_cast<char>(digit - '1' + 'a'));
    _friends.push_back({std::string(9, digit), std::string("Enjin Test Friend ") + digit, token,
                        std::make_shared<Rpc::User_Link_Info>()});
  }
}

void EnjinLink::Describe(Engine::TypeBuilder<EnjinLink>& type) {
  type.Required(&EnjinLink::_enjinLinkDataProvider);
}

Rpc::User_Link_Provider EnjinLink::Provider() const {
  return Rpc::User_Link::ENJIN;
}

void EnjinLink::Login(ErrorDelegate cbk) {
  SetState(LinkState::Connected);
  cbk(nullptr);
}

const EnjinUser* EnjinLink::GetEnjinUser(const User& user) const {
  return FindAccount(user, &GetUser(), Friends());
}

void EnjinLink::UpdateUser(User& user) {
  if (const EnjinUser* account = GetEnjinUser(user)) user.AddName(Provider(), account->Name);
}

void EnjinLink::UpdateLocalUser(LocalUser& user) {
  const EnjinUser& own = GetUser();
  if (State() == LinkState::Connected) AddOwnAccount(user, own.UserId, own.Name);
}

void EnjinLink::AddLinkData(Rpc::User_Link_Request& request) {
  // Without a user id the request stays untouched, with no enjin part created in it.
  if (!HasData()) return;
  const EnjinUser& own = GetUser();
  auto& data = *request.mutable_enjin();
  data.set_external_id(own.UserId);
  data.set_user_name(own.Name);
  data.set_access_token(own.AccessToken);
  auto& response = *data.mutable_response();
  // The verdict that the backend should give travels inside the request itself, and the access
  // token is sent a second time as the one that confirms the link.
  response.set_type(_enjinLinkDataProvider->LinkType());
  response.set_confirm_link_token(own.AccessToken);
  *response.mutable_info() = own.Info ? *own.Info : Rpc::User_Link_Info();
}

void EnjinLink::GetFriendsData(std::vector<UserAccount>& accounts) {
  AppendAccounts(Friends(), accounts);
}

void EnjinLink::UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) {
  // A user without an account at this provider has no photo to update, which counts as success.
  if (user->GetExternalId(Provider()).value_or("").empty()) return cbk(nullptr);
  const Engine::Color magenta{1, 0, 1, 1};
  // A size of 0 becomes an edge of 1, so the picture has at least one pixel.
  const int edge = std::max(static_cast<int>(photoSize), 1);
  const auto original = DefaultPhoto();
  // Without a default photo, a plain magenta square of the same size takes its place.
  const auto photo = original ? original->Scaled(edge, edge) : std::make_shared<Engine::Picture>(edge, edge, magenta);
  const Error outcome = SavePhoto(*user, *photo, "EnjinLinkPhotosCacheFolder", photoSize);
  // The pointer is non-null whatever the outcome and refers to a local, so the callback must look
  // at the error's content and must not keep the pointer.
  cbk(&outcome);
}

}  // namespace Veltrane
