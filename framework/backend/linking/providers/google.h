/*
 * Describes players, achievements and leaderboards of a Google sign-in and game service, the
 * interface for using them, and an implementation that works without the service. Request results
 * arrive through callbacks that pair the data with an error pointer, while changes of connection
 * are announced by StateChangeEvent. The empty implementation answers inside the call itself, so a
 * callback may run before the calling line has finished. Its user exists even when disconnected,
 * so ask IsConnected, and not User, whether somebody is signed in.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/object/object.h"
#include "framework/backend/linking/contracts.h"

namespace Veltrane {

// Stands for the signed-in player as well as for a friend. EmptyGoogle fills one by position, so
// the order of the fields matters there.
struct GoogleUser {
  enum class AgeGroup { Unknown, Underage, Adult };

  std::string UserId;
  std::string Name;
  std::string PhotoUrl;
  AgeGroup Age = AgeGroup::Unknown;
  std::shared_ptr<Engine::Picture> Image;
};

struct GoogleAchievement {
  std::string Id;
  int CurrentSteps = 0;
  int TotalSteps = 0;
  std::string Name;
  std::string Description;
  std::shared_ptr<Engine::Picture> Image;
  bool IsIncremental = false;
  bool IsUnlocked = false;

  // Id and CurrentSteps stay as they were, since steps is the total and not the progress: with
  // CurrentSteps at 3, a call with steps 10 leaves the 3 and sets TotalSteps to 10.
  void SetInfo(std::string name, std::string description, bool unlocked, int steps, bool incremental,
               std::shared_ptr<Engine::Picture> image) {
    Name = std::move(name);
    Description = std::move(description);
    IsUnlocked = unlocked;
    TotalSteps = steps;
    IsIncremental = incremental;
    Image = std::move(image);
  }
};

struct GoogleLeaderboardScoreEntry {
  std::string Name;
  std::int64_t Rank = 0;
  std::int64_t Score = 0;
};

// Serves as both question and answer: a request takes one, and its delegate receives one with the
// result.
struct GoogleLeaderboard {
  enum class TimeScope { Today, Week, AllTime };

  std::string Id;
  std::string Title;
  std::int64_t UserScore = 0;
  bool FriendsOnly = false;
  bool PlayerCentered = false;
  TimeScope Scope = TimeScope::Today;
  std::vector<GoogleLeaderboardScoreEntry> Scores;
};

using GoogleAchievementDelegate = Engine::Callback<void(const GoogleAchievement&, const Error*)>;
using GoogleLeaderboardDelegate = Engine::Callback<void(const GoogleLeaderboard&, const Error*)>;

// The virtual base keeps a single ILoginStatus in a class that inherits it by more than one path.
class IGoogle : public virtual ILoginStatus {
 public:
  /// May be null.
  virtual const GoogleUser* User() const = 0;
  virtual bool HasCancelledLogin() const = 0;
  /// A secret: it goes to the backend and into no log.
  virtual std::string AccessToken() const = 0;
  // Returned by reference, so an implementation must keep the list in something that outlives the
  // call, as EmptyGoogle does with a member.
  virtual const std::vector<GoogleUser>& Friends() const = 0;
  /// Silent: without the provider's screens.
  virtual void Login(ErrorDelegate cbk, bool silent) = 0;
  virtual void Logout(ErrorDelegate cbk) = 0;

  virtual void UpdateAchievement(const GoogleAchievement& achievement, GoogleAchievementDelegate cbk) = 0;
  virtual void ResetAchievement(const GoogleAchievement& achi, GoogleAchievementDelegate cbk) = 0;
  virtual std::vector<GoogleAchievement> Achievements() const = 0;
  virtual void ShowAchievementsUI() = 0;
  virtual void DownloadAchievements(ErrorDelegate cbk) = 0;
  virtual void LoadLeaderboard(const GoogleLeaderboard& ldb, std::uint32_t rowCount, GoogleLeaderboardDelegate cbk) = 0;
  virtual void UpdateLeaderboard(const GoogleLeaderboard& ldb, GoogleLeaderboardDelegate cbk) = 0;
  virtual void ShowLeaderboardsUI(const std::string& id) = 0;
  virtual void IncrementEvent(const std::string& id, std::uint32_t quantity) = 0;
  /// Null without one.
  virtual std::shared_ptr<Engine::Picture> GetUserPhoto(const std::string& userID) const = 0;
};

/// Never available; every request ends with an error. Its user has a fixed id: bind no link over it.
class EmptyGoogle : public Engine::Object, public IGoogle {
 public:
  bool IsAvailable() const override { return false; }
  // Follows the last Login or Logout, so it can be true while IsAvailable is false.
  bool IsConnected() const override { return _isConnected; }
  bool IsConnecting() const override { return false; }
  Engine::Event<>& StateChangeEvent() override { return _stateChange; }

  // Never null here, and the same before a login and after a logout.
  const GoogleUser* User() const override { return &_user; }
  bool HasCancelledLogin() const override { return false; }
  std::string AccessToken() const override { return ""; }
  const std::vector<GoogleUser>& Friends() const override { return _friends; }
  // The silent flag is ignored, as there are no screens to suppress.
  void Login(ErrorDelegate cbk, bool) override { SetConnected(true, cbk); }
  void Logout(ErrorDelegate cbk) override { SetConnected(false, cbk); }

  // The achievement goes back unchanged, together with the error.
  void UpdateAchievement(const GoogleAchievement& achi, GoogleAchievementDelegate cbk) override { cbk(achi, &_error); }
  void ResetAchievement(const GoogleAchievement& achi, GoogleAchievementDelegate cbk) override { cbk(achi, &_error); }
  std::vector<GoogleAchievement> Achievements() const override { return {}; }
  void ShowAchievementsUI() override {}
  void DownloadAchievements(ErrorDelegate cbk) override { cbk(&_error); }
  void LoadLeaderboard(const GoogleLeaderboard& ldb, std::uint32_t, GoogleLeaderboardDelegate cbk) override {
    cbk(ldb, &_error);
  }
  void UpdateLeaderboard(const GoogleLeaderboard& ldb, GoogleLeaderboardDelegate cbk) override { cbk(ldb, &_error); }
  void ShowLeaderboardsUI(const std::string&) override {}
  void IncrementEvent(const std::string&, std::uint32_t) override {}
  std::shared_ptr<Engine::Picture> GetUserPhoto(const std::string&) const override { return nullptr; }

 private:
  // The flag is set first, so that the callback and then the event's handlers already read the new
  // state. The event is raised even if the flag had that value before, for example on a second
  // Login in a row.
  void SetConnected(bool isConnected, const ErrorDelegate& cbk) {
    _isConnected = isConnected;
    cbk(&_error);
    _stateChange.Raise();
  }

  // Shared by the callbacks, which get a pointer to it: whoever wants the error beyond the life of
  // this object must copy it.
  const Error _error{"Empty Google implementation"};
  const GoogleUser _user{"DebugGoogleUserID", "DebugGoogleUserName", "", GoogleUser::AgeGroup::Unknown, nullptr};
  std::vector<GoogleUser> _friends;
  bool _isConnected = false;
  Engine::Event<> _stateChange;
};

}  // namespace Veltrane
