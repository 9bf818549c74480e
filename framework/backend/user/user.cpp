/*
 * Holds what the client knows of a player: ids, linked accounts, names and photos, with session
 * and legal data on top for the local one. Accounts and login data arrive as protocol messages and
 * are turned into plain fields here. Users are matched by id or by a shared account, and Combine
 * lets one take over the data of another. Copying and Combine treat the names differently: a copy
 * shares the map, while Combine clones it.
 */
#include "framework/backend/user/user.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/draw/picture.h"
#include "engine/files/file.h"
#include "engine/object/text.h"
#include "framework/backend/protocol/protocol_json.h"
#include "framework/backend/protocol/timestamp_extensions.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

// An entry that is present but empty comes back as an empty string, not as null; FirstFilled
// passes over such entries.
std::optional<std::string> EntryOf(const User::ByProvider& entries, User::Provider provider) {
  const std::string* entry = entries.Find(provider);
  return entry ? std::optional(*entry) : std::nullopt;
}

std::optional<std::string> FirstFilled(const User::ByProvider& entries) {
  for (const auto& [provider, entry] : entries) {
    if (!entry.empty()) return entry;
  }
  return std::nullopt;
}

}  // namespace

UserAccount UserAccount::FromMessage(const Rpc::User_Link_Account& message) {
  return {message.provider(), message.external_id()};
}

Rpc::User_Link_Account UserAccount::ToMessage() const {
  Rpc::User_Link_Account message;
  message.set_provider(Provider);
  message.set_external_id(ExternalId);
  return message;
}

// TempId is drawn anew for each user built here, even for the same id and links. A null info
// becomes an empty message, so that ToString can dereference Info without a test.
User::User(std::uint64_t id, std::vector<UserAccount> links, std::shared_ptr<const Rpc::User_Link_Info> info)
    : Id(id),
      TempId(RandomUtils::GenerateSecurityToken()),
      Links(std::move(links)),
      Info(info ? std::move(info) : std::make_shared<const Rpc::User_Link_Info>()) {}

// The decoded photo is left out, so a copy has no picture until its own PhotoTexture call reads
// the file. TempId is taken over, so both go by the same one.
User::User(const User& other)
    : Id(other.Id),
      TempId(other.TempId),
      Links(other.Links),
      Info(other.Info),
      _names(other._names),
      _photoPaths(other._photoPaths) {}

// Gives the first account at this provider; a user may have several, and GetExternalIds returns
// them all in the order of Links.
std::optional<std::string> User::GetExternalId(Provider provider) const {
  const auto found = std::ranges::find(Links, provider, &UserAccount::Provider);
  return found == Links.end() ? std::nullopt : std::optional(found->ExternalId);
}

std::vector<std::string> User::GetExternalIds(Provider provider) const {
  std::vector<std::string> ids;
  for (const UserAccount& account : Links) {
    if (account.Provider == provider) ids.push_back(account.ExternalId);
  }
  return ids;
}

bool User::HasLink(Provider provider, const std::string& externalId) const {
  return std::ranges::find(Links, UserAccount{provider, externalId}) != Links.end();
}

bool User::AddLink(UserAccount account) {
  if (HasLink(account.Provider, account.ExternalId)) return false;
  Links.push_back(std::move(account));
  return true;
}

std::optional<std::string> User::GetName(Provider provider) const {
  return EntryOf(*_names, provider);
}
std::optional<std::string> User::Name() const {
  return FirstFilled(*_names);
}
std::optional<std::string> User::GetPhotoPath(Provider provider) const {
  return EntryOf(_photoPaths, provider);
}
std::optional<std::string> User::PhotoPath() const {
  return FirstFilled(_photoPaths);
}

std::shared_ptr<Engine::Picture> User::PhotoTexture() {
  // Without a path or a readable file the picture stays null and the next call tries again.
  if (const auto path = PhotoPath(); path && !_photoTexture) {
    if (const auto bytes = Engine::ReadFile(*path)) _photoTexture = Engine::Picture::DecodePhoto(*bytes);
  }
  return _photoTexture;
}

// Replaces rather than merges: links, names and photo paths that only this user had are lost. The
// session and legal fields of a LocalUser stay as they are.
bool User::Combine(const User& other) {
  if (this == &other) return false;
  Id = other.Id;
  TempId = other.TempId;
  Links = other.Links;
  Info = other.Info;
  _photoPaths = other._photoPaths;
  // A map of its own, so a later AddName on one user does not show in the other. Earlier copies of
  // this user keep the old map.
  _names = std::make_shared<ByProvider>(*other._names);
  return true;
}

bool User::operator==(const User& other) const {
  const auto isShared = [&](const UserAccount& account) { return other.HasLink(account.Provider, account.ExternalId); };
  // Id 0 means unknown, so two such users match only by an account. Users 7 and 9 that share one
  // account are equal. The relation is not transitive: A with account x equals B with x and y, and
  // B equals C with y, but A does not equal C.
  return (Id != 0 && Id == other.Id) || std::ranges::any_of(Links, isShared);
}

std::string User::ToString() const {
  std::vector<std::string> links;
  for (const UserAccount& account : Links) {
    links.push_back(Rpc::User_Link_Provider_Name(account.Provider) + ":" + account.ExternalId);
  }
  return Engine::Format("[User: Id={0}, Names={1}, PhotoPaths={2}, Links={3}, Info={4}, TempId={5}]", Id,
                        Name().value_or(""), PhotoPath().value_or(""), StringUtils::Join(links), ToLogText(*Info),
                        TempId);
}

void LocalUser::SetUserData(const Rpc::User_Login_GenericData_User& data) {
  // A time that is missing or out of range gives a default DateTime instead of being converted.
  const bool hasTime = data.has_registration_ts() && TimestampExtensions::IsValid(data.registration_ts());
  Id = data.user_id();
  SessionId = data.session_id();
  RegistrationTime = hasTime ? TimestampExtensions::ToDateTime(data.registration_ts()) : DateTime();
  IsNewUser = data.is_ngu();
  UserImportance = data.user_importance();
  IsCheater = data.is_cheater();
}

void LocalUser::SetTermsOfServiceData(const Rpc::TermsOfService_Data& data) {
  IsAnonymous = data.is_anonymous();
  IsFacebookEnabled = data.facebook_enabled();
  // Turned round: the message states consent and the field its absence, so a consent of true gives
  // false.
  IsVideoAdsAnonymous = !data.video_ads_gdpr_consent();
  IsUnderAgeOfConsent = data.is_under_age_of_consent();
}

std::string LocalUser::ToString() const {
  const DateTime& at = RegistrationTime;
  return Engine::Format(
      "{0} // [LocalUser: SessionId={1} RegistrationTime={2:00}/{3:00}/{4:0000} {5:00}:{6:00}:{7:00}]",
      User::ToString(), SessionId, at.Month(), at.Day(), at.Year(), at.Hour(), at.Minute(), at.Second());
}

}  // namespace Veltrane
