#pragma once

#include "engine/frame/task.h"
#include "engine/object/event.h"
#include "framework/social/service/social_messages.h"

namespace Veltrane {

struct UserOnlineState {
  std::uint64_t UserId = 0;
  std::int64_t UpdateTimestamp = 0;  // Unix time in seconds
  bool IsOnline = false;
};

/// Who is online, and doing what. Features use IUserPresenceManager, which stands on this.
class IUserPresenceService {
 public:
  using Token = Engine::CancellationToken;
  using Presences = ReplyList<PresenceRpc::UserPresence>;

  virtual ~IUserPresenceService() = default;

  /// The data may be null.
  virtual Engine::Task<> SetPresence(int state, const google::protobuf::Any* customData, Token token = {}) = 0;
  virtual Engine::Task<> SetOffline(Token token = {}) = 0;
  /// A failure on the wire only warns: the task succeeds.
  virtual Engine::Task<> Heartbeat(Token token = {}) = 0;
  virtual Engine::Task<Presences> GetPresence(const std::vector<std::uint64_t>& userIds, Token token = {}) = 0;

  // Pushes; they arrive only while their topic is subscribed.
  Engine::Event<UserOnlineState> UserOnlineStateChanged;
  Engine::Event<const PresenceRpc::UserPresence&> UserPresenceUpdated;
};

}  // namespace Veltrane
