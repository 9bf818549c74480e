/*
 * Turns each call about friends into one gRPC request, and pushed notifications into events. A
 * method fills a request made by NewRequest, then either awaits Ask and hands on part of the
 * reply, or returns the task of Send when the reply holds nothing of interest. Failures that carry
 * a known payload become typed exceptions, from which the caller can unpack the details. User
 * codes are the one thing kept between calls, and a game restart drops them.
 */
#include "framework/social/friends/friends_service.h"

#include "QV/Rpc/Friends/errors.pb.h"
#include "QV/Rpc/Friends/friends_service.pb.h"
#include "QV/Rpc/Pellor/notification_service.pb.h"
#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"

namespace Veltrane {

using namespace FriendsRpc;
using Engine::Task;

// ThrowException checks the payload's type before it creates this exception, so the unpacking
// meets the message it expects. A payload of another type would leave the result at its defaults.
FriendsListIsFullError FriendsListIsFullException::FriendsListFullError() const {
  FriendsListIsFullError error;
  GrpcError().service_error().data().UnpackTo(&error);
  return error;
}

InvitationsListIsFullError InvitationsListIsFullException::InvitationsListFullError() const {
  InvitationsListIsFullError error;
  GrpcError().service_error().data().UnpackTo(&error);
  return error;
}

void FriendsService::Describe(Engine::TypeBuilder<FriendsService>& type) {
  type.Base<SocialPushService>().Required(&FriendsService::_grpcService);
}

Task<std::string> FriendsService::RetrieveUserCode(std::uint64_t userId, Token token) {
  // A known code is returned without a request. The map is filled only once a reply is in, so two
  // overlapping first calls for one id both ask the server.
  if (const auto known = _userCodes.find(userId); known != _userCodes.end()) co_return known->second;
  auto request = NewRequest<RetrieveUserCodeRequest>();
  request.set_user_id(userId);
  const auto reply = co_await Ask<RetrieveUserCodeResponse>("RetrieveUserCode", request, token);
  // Reached only after a successful reply: when Ask throws, nothing is stored and the next call
  // asks again.
  _userCodes[userId] = reply->user_code();
  co_return reply->user_code();
}

Task<ReplyList<Friend>> FriendsService::ListFriends(Token token) {
  const auto request = NewRequest<ListFriendsRequest>();
  const auto reply = co_await Ask<ListFriendsResponse>("ListFriends", request, token);
  // The second argument points into the reply, so it is good only while the reply lives. That is
  // why both go into the ReplyList together.
  co_return ReplyList<Friend>(reply, &reply->friends_list());
}

Task<> FriendsService::InviteFriend(std::uint64_t userId, Token token) {
  auto request = NewRequest<InviteFriendRequest>();
  request.set_user_id(userId);
  // This is not a coroutine: the task of Send is returned as it is, and the caller gets no reply
  // message, only completion or failure.
  return Send<InviteFriendResponse>("InviteFriend", request, token);
}

// Calls the same remote method as the overload above, but names the user by code and leaves the id
// unset.
Task<> FriendsService::InviteFriend(const std::string& userCode, Token token) {
  auto request = NewRequest<InviteFriendRequest>();
  request.set_user_code(userCode);
  return Send<InviteFriendResponse>("InviteFriend", request, token);
}

Task<> FriendsService::AddFriend(const std::string& userCode, Token token) {
  auto request = NewRequest<AddFriendRequest>();
  request.set_user_code(userCode);
  return Send<AddFriendResponse>("AddFriend", request, token);
}

Task<int> FriendsService::AmountOfFriends(Token token) {
  const auto request = NewRequest<AmountOfFriendsRequest>();
  const auto reply = co_await Ask<AmountOfFriendsResponse>("AmountOfFriends", request, token);
  co_return reply->amount();
}

Task<> FriendsService::RemoveFriend(std::uint64_t userId, Token token) {
  auto request = NewRequest<RemoveFriendRequest>();
  request.set_user_id(userId);
  return Send<RemoveFriendResponse>("RemoveFriend", request, token);
}

Task<ReplyList<FriendInvitation>> FriendsService::ListInvitations(Token token) {
  const auto request = NewRequest<ListInvitationsRequest>();
  const auto reply = co_await Ask<ListInvitationsResponse>("ListInvitations", request, token);
  co_return ReplyList<FriendInvitation>(reply, &reply->invitations_list());
}

Task<> FriendsService::RespondInvitation(std::uint64_t userId, InviteResponse response, Token token) {
  auto request = NewRequest<RespondInvitationRequest>();
  request.set_user_id(userId);
  request.set_response(response);
  return Send<RespondInvitationResponse>("RespondInvitation", request, token);
}

Task<int> FriendsService::AmountOfInvitations(Token token) {
  const auto request = NewRequest<AmountOfInvitationsRequest>();
  const auto reply = co_await Ask<AmountOfInvitationsResponse>("AmountOfInvitations", request, token);
  co_return reply->amount();
}

Task<> FriendsService::SuggestFriend(std::uint64_t userId, const google::protobuf::Any* suggestionData, Token token) {
  auto request = NewRequest<SuggestFriendRequest>();
  request.set_user_id(userId);
  // Without data the field stays unset, which differs from an empty Any, because
  // mutable_suggestion_data would create the field. The caller's message is copied into the
  // request.
  if (suggestionData) *request.mutable_suggestion_data() = *suggestionData;
  return Send<SuggestFriendResponse>("SuggestFriend", request, token);
}

Task<ReplyList<FriendSuggestion>> FriendsService::ListSuggestions(Token token) {
  const auto request = NewRequest<ListSuggestionsRequest>();
  const auto reply = co_await Ask<ListSuggestionsResponse>("ListSuggestions", request, token);
  co_return ReplyList<FriendSuggestion>(reply, &reply->friend_suggestions());
}

// Tests the typed payloads first, since the base method gets whatever is left. An error without
// service data has an empty Any, which matches neither type and so goes to the base too.
void FriendsService::ThrowException(const RpcException& failure) const {
  const Rpc::Error error = RpcExceptionExtensions::GetError(failure);
  const google::protobuf::Any& data = error.service_error().data();
  if (data.Is<FriendsListIsFullError>()) throw FriendsListIsFullException(error, failure.StatusCode);
  if (data.Is<InvitationsListIsFullError>()) throw InvitationsListIsFullException(error, failure.StatusCode);
  SocialService::ThrowException(failure);
}

// Names the same three messages that OnPellorNotification unpacks. Change both together, or a type
// is announced without being handled, or handled without being announced.
std::vector<const google::protobuf::Descriptor*> FriendsService::PayloadTypes() const {
  return {NewFriendNotification::descriptor(), RemovedFriendNotification::descriptor(),
          NewInvitationNotification::descriptor()};
}

// Tries the known payloads in turn and raises at most one event. For a removal the first Unpack
// fails, the second succeeds, and listeners get just the user id. A payload of any other type is
// ignored without an error.
void FriendsService::OnPellorNotification(const Pellor::Notification& notification) {
  const google::protobuf::Any& payload = notification.payload();
  if (NewFriendNotification added; Unpack(payload, added)) {
    // Protobuf adds the underscore because friend is a C++ keyword.
    NewFriendReceived.Raise(added.friend_());
  } else if (RemovedFriendNotification removed; Unpack(payload, removed)) {
    RemovedFriendReceived.Raise(removed.user_id());
  } else if (NewInvitationNotification invited; Unpack(payload, invited)) {
    NewInvitationReceived.Raise(invited.invitation());
  }
}

void FriendsService::OnGameWillRestart() {
  // After a restart each code is asked for anew, so none from before is handed out by the lookup.
  _userCodes.clear();
  SocialPushService::OnGameWillRestart();
}

}  // namespace Veltrane
