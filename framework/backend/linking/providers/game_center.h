/*
 * Defines the Game Center records, the interface through which they are read and sent, and an
 * implementation that works without the service. Players, friends and achievements are read
 * directly, while updates, login and photos answer through callbacks. EmptyGameCenter calls back
 * with success before the call returns and keeps nothing of what it is sent. Its login still makes
 * it connected, although it is never available, so the two states have to be asked for separately.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/backend/linking/contracts.h"

namespace Veltrane {

/// Game Center's proof of who the player is.
struct GameCenterUserVerification {
  std::string Url;        // of the public key
  // Binary data may contain zero bytes, so the length has to come from size() and not from a
  // terminator.
  std::string Signature;  // bytes
  std::string Salt;       // bytes
  std::uint64_t Time = 0;

  /// With the lengths of signature and salt, not their contents.
  std::string ToString() const;
};

struct GameCenterUser {
  enum class AgeGroup { Unknown, Underage, Adult };

  std::string UserId;
  std::string Alias;
  std::string DisplayName;
  AgeGroup Age = AgeGroup::Unknown;
  GameCenterUserVerification Verification;

  // Only the id counts: a changed alias, age or verification still compares equal, so this cannot
  // tell whether a user's details are new.
  bool operator==(const GameCenterUser& other) const { return UserId == other.UserId; }
  std::string ToString() const;
};
void Describe(Engine::EnumBuilder<GameCenterUser::AgeGroup>& values);

struct GameCenterScore {
  std::string Category;  // the leaderboard
  std::int64_t Value = 0;

  std::string ToString() const;
};

struct GameCenterAchievement {
  std::string Id;
  // On a scale to 100, not to 1: 0.5 is half a percent, and 99.9 still counts as locked.
  float Percent = 0;
  int Points = 0;
  bool Hidden = false;
  std::string Title;
  std::string UnachievedDescription;
  std::string AchievedDescription;

  bool IsUnlocked() const { return Percent >= 100; }
  std::string ToString() const;
};

struct GameCenterErrors {
  static constexpr int LoginCancelled = 2;
};

using GameCenterScoreDelegate = Engine::Callback<void(const GameCenterScore&, const Error*)>;
using GameCenterAchievementDelegate = Engine::Callback<void(const GameCenterAchievement&, const Error*)>;
using GameCenterPhotoDelegate = Engine::Callback<void(const std::string& path, const Error*)>;

/// It has no sign-out.
class IGameCenter : public virtual ILoginStatus {
 public:
  virtual const std::vector<GameCenterAchievement>& Achievements() const = 0;
  virtual void UpdateScore(const GameCenterScore& score, GameCenterScoreDelegate cbk) = 0;
  virtual void UpdateAchievement(const GameCenterAchievement& achievement, GameCenterAchievementDelegate cbk) = 0;
  virtual void ResetAchievements(ErrorDelegate cbk) = 0;
  virtual void Login(ErrorDelegate cbk) = 0;
  virtual void LoadPhoto(const std::string& playerId, std::uint32_t size, GameCenterPhotoDelegate cbk) = 0;
  /// May be null.
  virtual const GameCenterUser* User() const = 0;
  virtual const std::vector<GameCenterUser>& Friends() const = 0;
  virtual bool IsAchievementUpdating(const std::string& achiId) const = 0;
  virtual void ShowAchievementsUI() = 0;
  virtual void ShowLeaderboardUI(const std::string& id) = 0;
};

/// Never available. Its user has a fixed id: bind no link over it.
class EmptyGameCenter : public Engine::Object, public IGameCenter {
 public:
  EmptyGameCenter() { _user.UserId = "test"; }

  bool IsAvailable() const override { return false; }
  bool IsConnected() const override { return _isConnected; }
  bool IsConnecting() const override { return false; }
  Engine::Event<>& StateChangeEvent() override { return _stateChange; }
  // Public, so the event can also be raised from outside, without a login.
  void NotifyStateChanged() { _stateChange.Raise(); }

  const std::vector<GameCenterAchievement>& Achievements() const override { return _achievements; }
  // Hands the caller's own score back as accepted, without storing it.
  void UpdateScore(const GameCenterScore& score, GameCenterScoreDelegate cbk) override { cbk(score, nullptr); }
  void UpdateAchievement(const GameCenterAchievement& achievement, GameCenterAchievementDelegate cbk) override {
    cbk(achievement, nullptr);
  }
  void ResetAchievements(ErrorDelegate cbk) override { cbk(nullptr); }
  void Login(ErrorDelegate cbk) override;
  // Success with an empty path, so a callback has to check the path as well as the error.
  void LoadPhoto(const std::string&, std::uint32_t, GameCenterPhotoDelegate cbk) override { cbk("", nullptr); }
  // Not null even before Login, so a user here does not mean that anyone is connected.
  const GameCenterUser* User() const override { return &_user; }
  const std::vector<GameCenterUser>& Friends() const override { return _friends; }
  bool IsAchievementUpdating(const std::string&) const override { return false; }
  void ShowAchievementsUI() override {}
  void ShowLeaderboardUI(const std::string&) override {}

 private:
  // Set by Login and not cleared again, as there is no sign-out.
  bool _isConnected = false;
  Engine::Event<> _stateChange;
  // Stays empty, since UpdateAchievement only echoes its argument.
  std::vector<GameCenterAchievement> _achievements;
  GameCenterUser _user;
  std::vector<GameCenterUser> _friends;
};

}  // namespace Veltrane
