/*
 * Translates between Game Center and the game's account links. The service does the sign-in, holds
 * the player and friends and loads photos, while the code here turns them into names, the local
 * user's account and the link request for the backend. Login and photo loading report through
 * callbacks, and the other methods use whatever the service holds at that moment.
 */
#include "framework/extras/backend/game_center_link.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/util/text/base64.h"

namespace Veltrane {

void GameCenterLink::Describe(Engine::TypeBuilder<GameCenterLink>& type) {
  type.Required(&GameCenterLink::_gameCenter).Initializer(&GameCenterLink::Init);
}

Rpc::User_AgeGroup GameCenterLink::GetUserAgeGroup(const GameCenterUser& user) {
  using enum GameCenterUser::AgeGroup;
  // Any age group other than the two named ones becomes UNKNOWN.
  return user.Age == Adult ? Rpc::User::ADULT : user.Age == Underage ? Rpc::User::UNDER_AGE : Rpc::User::UNKNOWN;
}

std::string GameCenterLink::GetUserAgeGroupString(const GameCenterUser& user) {
  using enum GameCenterUser::AgeGroup;
  return user.Age == Adult ? "adult" : user.Age == Underage ? "underage" : "unknown";
}

Rpc::User_Link_Provider GameCenterLink::Provider() const {
  return Rpc::User_Link::GAME_CENTER;
}

void GameCenterLink::Login(ErrorDelegate cbk) {
  // Only the cancellation code is turned into null; success and other errors pass through as they
  // are. The callback is captured by copy because the answer may come after this method has
  // returned.
  _gameCenter->Login(
      [cbk](const Error* error) { cbk(error && error->Code == GameCenterErrors::LoginCancelled ? nullptr : error); });
}

void GameCenterLink::UpdateUser(User& user) {
  if (const GameCenterUser* player = GetPlayer(user)) user.AddName(Provider(), player->Alias);
}

void GameCenterLink::UpdateLocalUser(LocalUser& user) {
  const GameCenterUser* own = _gameCenter->User();
  // User() can be null, so being connected is not taken as proof that there is a player.
  if (_gameCenter->IsConnected() && own) AddOwnAccount(user, own->UserId, own->Alias);
}

void GameCenterLink::AddLinkData(Rpc::User_Link_Request& request) {
  // HasData also ensures that User() is not null, which the dereference below relies on.
  if (!HasData()) return;
  const GameCenterUser& own = *_gameCenter->User();
  auto& data = *request.mutable_game_center();
  data.set_external_id(own.UserId);
  data.set_user_name(own.Alias);
  data.set_age_group(GetUserAgeGroup(own));
  auto& verification = *data.mutable_verification();  // present even when empty
  // The URL alone decides, so the four verification fields are filled together or not at all.
  if (own.Verification.Url.empty()) return;
  verification.set_url(own.Verification.Url);
  // Signature and salt are encoded as Base64 text, while the URL and the time are passed on
  // unchanged.
  verification.set_signature(ToBase64(own.Verification.Signature));
  verification.set_salt(ToBase64(own.Verification.Salt));
  verification.set_time(own.Verification.Time);
}

void GameCenterLink::UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) {
  const std::string id = user->GetExternalId(Provider()).value_or("");
  if (id.empty()) return cbk(nullptr);
  // The captured shared pointer keeps the user alive until the photo arrives, and the provider is
  // computed up front so that the callback does not touch this link.
  _gameCenter->LoadPhoto(id, photoSize,
                         [user, cbk, provider = Provider()](const std::string& path, const Error* error) {
                           // A path is recorded only if there is no error and the path is not
                           // empty, but the callback runs in either case.
                           if (Error::IsNullOrEmpty(error) && !path.empty()) user->AddPhotoPath(provider, path);
                           cbk(error);
                         });
}

}  // namespace Veltrane
