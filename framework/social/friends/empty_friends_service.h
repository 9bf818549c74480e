/*
 * Implements the friends interface without a server: arguments and cancellation tokens are
 * ignored, and every method returns a task made from a ready result. The tasks for lists and for
 * operations without a result are members, reused by each call; those for the user code and the
 * amounts are made on the spot. None of the methods raises the interface's events, so subscribers
 * hear nothing from here.
 */
#pragma once

#include "engine/object/object.h"
#include "framework/social/friends/contracts.h"

namespace Veltrane {

/// No friends: every operation succeeds at once.
class EmptyFriendsService final : public Engine::Object, public IFriendsService {
 public:
  EmptyFriendsService();

  Engine::Task<std::string> RetrieveUserCode(std::uint64_t, Token) override {
    return Engine::Task<std::string>::FromResult();
  }
  Engine::Task<ReplyList<FriendsRpc::Friend>> ListFriends(Token) override { return _friends; }
  Engine::Task<> InviteFriend(std::uint64_t, Token) override { return _done; }
  Engine::Task<> InviteFriend(const std::string&, Token) override { return _done; }
  Engine::Task<> AddFriend(const std::string&, Token) override { return _done; }
  // Agrees with ListFriends(), whose reply is empty.
  Engine::Task<int> AmountOfFriends(Token) override { return Engine::Task<int>::FromResult(0); }
  Engine::Task<> RemoveFriend(std::uint64_t, Token) override { return _done; }
  Engine::Task<ReplyList<FriendsRpc::FriendInvitation>> ListInvitations(Token) override { return _invitations; }
  Engine::Task<> RespondInvitation(std::uint64_t, InviteResponse, Token) override { return _done; }
  Engine::Task<int> AmountOfInvitations(Token) override { return Engine::Task<int>::FromResult(0); }
  Engine::Task<> SuggestFriend(std::uint64_t, const google::protobuf::Any*, Token) override { return _done; }
  Engine::Task<ReplyList<FriendsRpc::FriendSuggestion>> ListSuggestions(Token) override { return _suggestions; }

 private:
  // Shared by all operations that return no value.
  Engine::Task<> _done = Engine::Task<>::FromResult();
  // The constructor fills these three in the source file, which includes the message definitions
  // that they need.
  Engine::Task<ReplyList<FriendsRpc::Friend>> _friends;
  Engine::Task<ReplyList<FriendsRpc::FriendInvitation>> _invitations;
  Engine::Task<ReplyList<FriendsRpc::FriendSuggestion>> _suggestions;
};

}  // namespace Veltrane
