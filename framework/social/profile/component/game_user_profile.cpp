/*
 * Converts a profile between its backend message and the values the game works with. Id and name
 * are plain message fields, while portrait and trophies travel as a packed attribute dictionary.
 */
#include "framework/social/profile/component/game_user_profile.h"

#include "QV/Rpc/UserProfile/user_profile.pb.h"
#include "framework/data/attr/forms/attr_extensions.h"
#include "framework/social/service/social_data.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<ProfileState>& values) {
  using enum ProfileState;
  values.Value<InSync>("inSync").Value<UploadDue>("uploadDue").Value<Provisional>("provisional");
}

GameUserProfile::GameUserProfile(const ProfileRpc::UserProfile& message) : _data(message.user_id()) {
  _data.Name = message.user_name();
  // A message without data leaves the portrait unset and the trophies at 0.
  if (!message.has_data()) return;
  const Attr data = ReadSocialData(message.data());
  _data.PortraitId = data[PortraitIdJsonKey].ToString();
  _data.Trophies = data[TrophiesJsonKey].ToLong();
}

ProfileRpc::UserProfile GameUserProfile::ToGrpc() const {
  // An id of 0 is merely logged and the conversion goes on. A missing name throws, but an empty
  // one passes, since the test is for presence and not for content.
  if (UserId() == 0) LogE("Trying to convert to GRPC class a non valid user profile");
  if (!Name()) throw std::invalid_argument("A profile without a name cannot be sent");
  ProfileRpc::UserProfile message;
  message.set_user_id(UserId());
  message.set_user_name(*Name());
  *message.mutable_data() =
      AttrExtensions::ToAny(AttrDic{{PortraitIdJsonKey, PortraitId().value_or("")}, {TrophiesJsonKey, Trophies()}});
  return message;
}

}  // namespace Veltrane
