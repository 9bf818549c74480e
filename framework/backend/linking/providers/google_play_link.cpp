/*
 * Carries what the Google service knows of its player and friends into users, the local user and
 * link requests. It asks the service anew on each call and keeps no copy, so the outcome depends
 * on the connection at that moment.
 */
#include "framework/backend/linking/providers/google_play_link.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void GooglePlayLink::Describe(Engine::TypeBuilder<GooglePlayLink>& type) {
  // Init dereferences _googlePlay, so the service must be filled in before it runs.
  type.Required(&GooglePlayLink::_googlePlay).Initializer(&GooglePlayLink::Init);
}

Rpc::User_Link_Provider GooglePlayLink::Provider() const {
  return Rpc::User_Link::GOOGLE;
}

void GooglePlayLink::UpdateUser(User& user) {
  if (!SignedIn()) return;
  // The own account and the friends are both searched; a user found in neither is left as it is.
  if (const auto* player = FindAccount(user, SignedIn(), _googlePlay->Friends()))
    user.AddName(Provider(), player->Name);
}

void GooglePlayLink::UpdateLocalUser(LocalUser& user) {
  if (const GoogleUser* own = SignedIn()) AddOwnAccount(user, own->UserId, own->Name);
}

void GooglePlayLink::AddLinkData(Rpc::User_Link_Request& request) {
  // The lines below dereference User without a check of their own and rely on this one.
  if (!HasData()) return;
  auto& data = *request.mutable_google();
  data.set_external_id(_googlePlay->User()->UserId);
  data.set_user_name(_googlePlay->User()->Name);
  data.set_access_token(_googlePlay->AccessToken());
}

void GooglePlayLink::UpdateUserPhoto(std::shared_ptr<User>, std::uint32_t, ErrorDelegate cbk) {
  LogW("Not Implementing Update User Photo Yet");
  // The callback must run even though nothing was fetched, since UserDirectory::FetchPhotos waits
  // for each link's answer. Null tells it that there was no error.
  cbk(nullptr);
}

bool GooglePlayLink::IsFriend(const User&) const {
  LogW("Not Implementing Is Friend Yet");
  return false;
}

}  // namespace Veltrane
