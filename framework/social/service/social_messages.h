#pragma once

#include <memory>

#include "framework/backend/protocol/messages.h"

// Declares the messages of the social packages, so that headers can name them without protobuf's own.

namespace google::protobuf {
template <class Element>
class RepeatedPtrField;
}

namespace qv::rpc::friends {
class Friend;
class FriendInvitation;
class FriendSuggestion;
class FriendsListIsFullError;
class InvitationsListIsFullError;
enum RespondInvitationRequest_InviteResponse : int;
}  // namespace qv::rpc::friends

namespace qv::rpc::leaderboard {
class LeaderboardRequest;
class RankingEntry;
enum GetRankingRequest_Ordering : int;
enum UpdateScoreRequest_Policy : int;
}  // namespace qv::rpc::leaderboard

namespace qv::rpc::userpresence {
class PresenceData;
class UserPresence;
}  // namespace qv::rpc::userpresence

namespace qv::rpc::userprofile {
class UserProfile;
}

namespace Veltrane {

namespace FriendsRpc = qv::rpc::friends;
namespace LeaderboardRpc = qv::rpc::leaderboard;
namespace PresenceRpc = qv::rpc::userpresence;
namespace ProfileRpc = qv::rpc::userprofile;

/// A list of a reply, which it keeps alive: nothing is copied on the way to the caller. Never null.
template <class Message>
using ReplyList = std::shared_ptr<const google::protobuf::RepeatedPtrField<Message>>;

}  // namespace Veltrane
