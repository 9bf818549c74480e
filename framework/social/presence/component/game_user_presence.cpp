/*
 * Converts presence between the game's own form and the protobuf messages. State has a field of
 * its own there, while the text travels inside the custom data under one fixed key.
 */
#include "framework/social/presence/component/game_user_presence.h"

#include "QV/Rpc/UserPresence/user_presence.pb.h"
#include "framework/data/attr/forms/attr_extensions.h"
#include "framework/social/service/social_data.h"

namespace Veltrane {

google::protobuf::Any PresenceData::AdditionalData() const {
  // State is not included, so a sender has to set it separately.
  return AttrExtensions::ToAny(AttrDic{{kPresenceDataKey, StringData}});
}

void PresenceData::Set(const PresenceRpc::PresenceData& grpcPresenceData) {
  State = grpcPresenceData.state();
  StringData = ReadSocialData(grpcPresenceData.custom_data())[kPresenceDataKey].ToString();
}

GameUserPresence::GameUserPresence(const PresenceRpc::UserPresence& message)
    : GameUserPresence(message.user_id(), message.update_ts().seconds(), PresenceData(message.presence_data()),
                       message.online()) {}

void GameUserPresence::Update(const PresenceRpc::UserPresence& userPresence) {
  // Only whole seconds are kept. The message's user id is not compared with _userId, so the caller
  // must pick the message that belongs to this user.
  Update(userPresence.update_ts().seconds(), userPresence.online());
  _data.Set(userPresence.presence_data());
}

void GameUserPresence::Update(std::int64_t updateTimestamp, bool onlineState) {
  _updateTimestamp = updateTimestamp;
  _isOnline = onlineState;
}

}  // namespace Veltrane
