#pragma once

#include "framework/social/service/social_messages.h"
#include "tests/support/framework/rpc_server.h"

namespace Testing {

/// Adds in-memory fakes of the four social services to a server: `SocialServer Social{Server};`
///
/// A user's code is "code-<id>". There is one leaderboard for each id, and its positions count from 1.
class SocialServer {
 public:
  /// For the "extensions" of backend settings.
  static constexpr const char* Installers =
      R"({ "class": "UserProfileInstaller" }, { "class": "FriendsExtensionInstaller" },
      { "class": "UserPresenceExtensionInstaller" }, { "class": "LeaderboardsExtensionInstaller" })";

  explicit SocialServer(RpcServer& server);

  /// `json` is the free-form data, and may be malformed.
  void SetProfile(std::uint64_t userId, const std::string& name, const std::string& json = "{}");
  void SetPresence(std::uint64_t userId, int state, const std::string& json);
  /// The name, a space and the data; empty for a user without a profile.
  std::string Profile(std::uint64_t userId) const;
  bool IsOnline(std::uint64_t userId) const;
  void Invite(std::uint64_t from, std::uint64_t to);

 private:
  struct Memory;

  void TeachProfiles();
  void TeachFriends();
  void TeachPresence();
  void TeachLeaderboards();

  RpcServer& _server;
  std::shared_ptr<Memory> _memory;  // shared with the handlers, which may outlive this
};

}  // namespace Testing
