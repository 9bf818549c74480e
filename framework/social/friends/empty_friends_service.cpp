/*
 * Prepares the three empty list replies once, at construction; the list methods then return these
 * same tasks each time.
 */
#include "framework/social/friends/empty_friends_service.h"

#include "QV/Rpc/Friends/friend.pb.h"
#include "framework/social/service/empty_reply.h"

namespace Veltrane {

EmptyFriendsService::EmptyFriendsService()
    : _friends(EmptyReply<FriendsRpc::Friend>()),
      _invitations(EmptyReply<FriendsRpc::FriendInvitation>()),
      _suggestions(EmptyReply<FriendsRpc::FriendSuggestion>()) {}

}  // namespace Veltrane
