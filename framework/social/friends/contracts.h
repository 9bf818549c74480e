#pragma once

#include "engine/frame/task.h"
#include "engine/object/event.h"
#include "framework/backend/protocol/rpc_exception.h"
#include "framework/social/service/social_messages.h"

namespace Veltrane {

/// The player's friends, invitations and suggestions. A user code is a text by which others find a player.
///
///   try {
///     co_await _friends->AddFriend(code);
///   } catch (const FriendsListIsFullException&) {
class IFriendsService {
 public:
  using Token = Engine::CancellationToken;
  using InviteResponse = FriendsRpc::RespondInvitationRequest_InviteResponse;

  virtual ~IFriendsService() = default;

  /// Cached until the game restarts.
  virtual Engine::Task<std::string> RetrieveUserCode(std::uint64_t userId, Token token = {}) = 0;
  virtual Engine::Task<ReplyList<FriendsRpc::Friend>> ListFriends(Token token = {}) = 0;
  virtual Engine::Task<> InviteFriend(std::uint64_t userId, Token token = {}) = 0;
  virtual Engine::Task<> InviteFriend(const std::string& userCode, Token token = {}) = 0;
  virtual Engine::Task<> AddFriend(const std::string& userCode, Token token = {}) = 0;
  virtual Engine::Task<int> AmountOfFriends(Token token = {}) = 0;
  virtual Engine::Task<> RemoveFriend(std::uint64_t userId, Token token = {}) = 0;
  virtual Engine::Task<ReplyList<FriendsRpc::FriendInvitation>> ListInvitations(Token token = {}) = 0;
  virtual Engine::Task<> RespondInvitation(std::uint64_t userId, InviteResponse response, Token token = {}) = 0;
  virtual Engine::Task<int> AmountOfInvitations(Token token = {}) = 0;
  /// The data may be null.
  virtual Engine::Task<> SuggestFriend(std::uint64_t userId, const google::protobuf::Any* suggestionData,
                                       Token token = {}) = 0;
  virtual Engine::Task<ReplyList<FriendsRpc::FriendSuggestion>> ListSuggestions(Token token = {}) = 0;

  // Pushes; they arrive only while their topic is subscribed.
  Engine::Event<const FriendsRpc::Friend&> NewFriendReceived;
  Engine::Event<std::uint64_t> RemovedFriendReceived;
  Engine::Event<const FriendsRpc::FriendInvitation&> NewInvitationReceived;
};

class FriendsListIsFullException : public ServiceErrorException {
 public:
  using ServiceErrorException::ServiceErrorException;
  FriendsRpc::FriendsListIsFullError FriendsListFullError() const;
};

class InvitationsListIsFullException : public ServiceErrorException {
 public:
  using ServiceErrorException::ServiceErrorException;
  FriendsRpc::InvitationsListIsFullError InvitationsListFullError() const;
};

}  // namespace Veltrane
