#pragma once

#include "engine/frame/task.h"
#include "engine/object/event.h"
#include "framework/social/presence/component/game_user_presence.h"

namespace Veltrane {

/// Follows the presence of other users, and publishes the player's own.
class IUserPresenceManager {
 public:
  using UserIds = std::vector<std::uint64_t>;
  using Presences = std::vector<std::shared_ptr<IUserPresence>>;

  virtual ~IUserPresenceManager() = default;

  /// A set, not a count: one removal ends it for all who registered the id.
  virtual void RegisterUserIds(const UserIds& newUserIds) = 0;
  virtual void UnregisterUserIds(const UserIds& userIdsToRemove) = 0;

  // A failure is only logged.
  virtual void SetPresence(const PresenceData& presenceData, Engine::CancellationToken token = {}) = 0;
  virtual void SetOffline(Engine::CancellationToken token = {}) = 0;

  /// After a poll with all that are followed; after a push with the one that changed.
  Engine::Event<const Presences&> PresenceUpdated;
};

}  // namespace Veltrane
