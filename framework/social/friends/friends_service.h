/*
 * Declares the friends service and the gRPC client it talks through. FriendsService answers the
 * calls of IFriendsService itself, while its private overrides give the push base the client, the
 * error mapping and the payload types it needs.
 */
#pragma once

#include "framework/social/friends/contracts.h"
#include "framework/social/service/social_push_service.h"

namespace Veltrane {

class FriendsServiceClient : public SocialServiceClient {
 public:
  // The full name of the remote service. The method names that FriendsService passes, such as
  // "ListFriends", leave it out.
  explicit FriendsServiceClient(CallInvoker* invoker) : SocialServiceClient(invoker, "qv.rpc.friends.FriendsService") {}
};

class FriendsService final : public SocialPushService, public IFriendsService {
 public:
  static void Describe(Engine::TypeBuilder<FriendsService>& type);

  Engine::Task<std::string> RetrieveUserCode(std::uint64_t userId, Token token) override;
  Engine::Task<ReplyList<FriendsRpc::Friend>> ListFriends(Token token) override;
  Engine::Task<> InviteFriend(std::uint64_t userId, Token token) override;
  Engine::Task<> InviteFriend(const std::string& userCode, Token token) override;
  Engine::Task<> AddFriend(const std::string& userCode, Token token) override;
  Engine::Task<int> AmountOfFriends(Token token) override;
  Engine::Task<> RemoveFriend(std::uint64_t userId, Token token) override;
  Engine::Task<ReplyList<FriendsRpc::FriendInvitation>> ListInvitations(Token token) override;
  Engine::Task<> RespondInvitation(std::uint64_t userId, InviteResponse response, Token token) override;
  Engine::Task<int> AmountOfInvitations(Token token) override;
  Engine::Task<> SuggestFriend(std::uint64_t userId, const google::protobuf::Any* suggestionData, Token token) override;
  Engine::Task<ReplyList<FriendsRpc::FriendSuggestion>> ListSuggestions(Token token) override;

  void OnPellorNotification(const Pellor::Notification& notification) override;

 private:
  // Dereferences without a check, so no request may be made before _grpcService is filled.
  // Describe lists it as required for that reason.
  const SocialServiceClient& Client() const override { return *_grpcService; }
  void ThrowException(const RpcException& failure) const override;
  std::vector<const google::protobuf::Descriptor*> PayloadTypes() const override;
  void OnGameWillRestart() override;

  FriendsServiceClient* _grpcService = nullptr;
  // User codes by user id. RetrieveUserCode adds one entry for each new id, and OnGameWillRestart
  // is the only place that removes any.
  std::unordered_map<std::uint64_t, std::string> _userCodes;
};

}  // namespace Veltrane
