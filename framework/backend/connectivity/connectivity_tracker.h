/*
 * Declares the offline session log and the record it keeps. The current session is not stored
 * apart: it is the last element of the history, and a flag tells whether that element is still
 * open.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/data/attr/attr.h"
#include "framework/util/error/error.h"

namespace Veltrane {

class IAppEvents;
class IAttrStorage;
class IEventTracker;

/// Keeps a record of each offline session, and reports them once the game is online again.
class IConnectivityTracker {
 public:
  virtual ~IConnectivityTracker() = default;
  virtual void Start() = 0;
  /// `id` is the tracking id of the error that the login failed with.
  virtual void BeginOfflineSession(const std::string& id) = 0;
  // Does nothing outside an offline session, so callers need not check.
  virtual void RestartSuggested() = 0;
  virtual void ConnectivityChanged(ConnectivityStatus status) = 0;
};

class ConnectivityTracker final : public Engine::Object, public IConnectivityTracker {
 public:
  // Records from earlier runs lie under this key; with another key they would no longer be found.
  static constexpr const char* OfflineHistoryKey = "ConnectivityTrackerOfflineHistory";
  static constexpr const char* EventNameOfflineSession = "game.offline_session";
  static constexpr const char* AttrKeyOfflineReason = "reason";
  static constexpr const char* AttrKeySessionBegin = "session_begin";
  static constexpr const char* AttrKeySessionEnd = "session_end";
  static constexpr const char* AttrKeyRestartSuggested = "restart_suggested";
  static constexpr const char* AttrKeyConnectivity = "connectivity";

  struct SessionData {
    std::int64_t BeginTime = 0;  // seconds of the game clock
    // Moved forward whenever the game goes to the background during the session.
    std::int64_t EndTime = 0;
    bool RestartSuggested = false;
    // True once a ping was answered during the session, even if later ones failed.
    bool HadConnectivity = false;
    // The tracking id given to BeginOfflineSession.
    std::string Reason;

    static SessionData FromAttr(const Attr& data);
    AttrDic ToAttr() const;
  };

  static void Describe(Engine::TypeBuilder<ConnectivityTracker>& type);

  /// Null outside an offline session.
  SessionData* CurrentSessionData() { return _isInSession ? &_history.back() : nullptr; }

  void Start() override;
  void BeginOfflineSession(const std::string& id) override;
  void RestartSuggested() override;
  void ConnectivityChanged(ConnectivityStatus status) override;

 private:
  void LoadHistory();
  void SaveHistory();
  void OnWillGoBackground();
  void OnGameWillRestart();
  void OnGameWasLoaded();
  // Called per event; a null or empty error means success.
  void OnTracked(const Error* error);

  IAppEvents* _appEvents = nullptr;
  IEventTracker* _eventTracker = nullptr;
  ISessionWatcher* _sessionWatcher = nullptr;
  IAttrStorage* _storage = nullptr;
  std::vector<SessionData> _history;  // oldest first
  // While true, the history must not be empty. Loaded records leave it false, as their sessions
  // are over.
  bool _isInSession = false;
};

}  // namespace Veltrane
