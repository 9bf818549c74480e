/*
 * Declares two interchangeable forms of IUserPresenceService. One talks to the backend through its
 * own client and receives pushes through the base class; the other answers on the spot with
 * success and an empty list. Callers can therefore await either without checking which is bound.
 */
#pragma once

#include "framework/social/presence/contracts.h"
#include "framework/social/service/social_push_service.h"

namespace Veltrane {

class UserPresenceServiceClient : public SocialServiceClient {
 public:
  // The string is the service's full name in the protocol, package included, so it has to agree
  // with the backend's definition.
  explicit UserPresenceServiceClient(CallInvoker* invoker)
      : SocialServiceClient(invoker, "qv.rpc.userpresence.UserPresenceService") {}
};

class UserPresenceService final : public SocialPushService, public IUserPresenceService {
 public:
  static void Describe(Engine::TypeBuilder<UserPresenceService>& type);

  Engine::Task<> SetPresence(int state, const google::protobuf::Any* customData, Token token) override;
  Engine::Task<> SetOffline(Token token) override;
  Engine::Task<> Heartbeat(Token token) override;
  Engine::Task<Presences> GetPresence(const std::vector<std::uint64_t>& userIds, Token token) override;

  void OnPellorNotification(const Pellor::Notification& notification) override;

  /// Seconds that the offline notice may hold up a quit.
  float QuitTimeOut = 0.5f;

 private:
  // Dereferences without a check, which relies on _grpcService being listed as required in
  // Describe.
  const SocialServiceClient& Client() const override { return *_grpcService; }
  std::vector<const google::protobuf::Descriptor*> PayloadTypes() const override;

  UserPresenceServiceClient* _grpcService = nullptr;
};

/// Nobody is present.
class EmptyUserPresenceService final : public Engine::Object, public IUserPresenceService {
 public:
  EmptyUserPresenceService();

  // Already completed, so an awaiting caller goes on without a request being made.
  Engine::Task<> SetPresence(int, const google::protobuf::Any*, Token) override { return Engine::Task<>::FromResult(); }
  Engine::Task<> SetOffline(Token) override { return Engine::Task<>::FromResult(); }
  Engine::Task<> Heartbeat(Token) override { return Engine::Task<>::FromResult(); }
  // Returns a copy of the stored, finished task; the ids do not matter.
  Engine::Task<Presences> GetPresence(const std::vector<std::uint64_t>&, Token) override { return _userPresences; }

 private:
  Engine::Task<Presences> _userPresences;
};

}  // namespace Veltrane
