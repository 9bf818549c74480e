/*
 * Declares the tracker that the game reaches through IEventTracker. The Track methods take a name,
 * attributes and an error callback, while the private half is laid out in steps: a round, a batch,
 * a call and the request for it. One isAuthorized flag runs through the batch and call steps and
 * tells the two kinds of batch apart. The pending list, the event number and the flags at the end
 * are state that all these steps share.
 */
#pragma once

#include <optional>

#include "engine/frame/task.h"
#include "engine/object/type.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/messages.h"
#include "framework/util/time/date_time.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class AppSource;
class IAppEvents;
class ICommandQueue;
class IGRPCConnectionManager;
class IGRPCRequestContext;
class IUserService;
class TrackServiceClient;

/// The tracker with a server. Events wait in a list and go out in rounds of two calls: one for the few names that need
/// no session, one for the others, which are numbered. It tracks the application's own life as well.
class VeltraneEventTracker final : public Engine::Object, public IEventTracker, public IDeltaUpdateable<> {
 public:
  static constexpr const char* EventNameFunnel = "game.funnel";
  static constexpr const char* EventNameLevel = "game.level_up";
  static constexpr const char* EventNameGameStart = "game.start";
  static constexpr const char* EventNameGameOpen = "game.open";
  static constexpr const char* EventNameGameLoading = "game.loading";
  static constexpr const char* EventNameGameLoaded = "game.loaded";
  static constexpr const char* EventNameGameBackground = "game.background";
  static constexpr const char* EventNameGameRestart = "game.restart";
  // A pattern and not a finished name: with "gold" for {0} it becomes "economy.gold_earning".
  static constexpr const char* EventNameResourceEarning = "economy.{0}_earning";
  static constexpr const char* EventNameResourceSpending = "economy.{0}_spending";
  static constexpr const char* ParamNameForegroundTime = "foreground_time";
  static constexpr int StartEventNum = 1;
  static constexpr int DefaultSendInterval = 5;
  static constexpr float DefaultTimeout = 30;
  // The entries are whole names except the last, which is a pattern. Funnel, level and economy
  // events are absent, so by default they need a session. Each tracker copies this array into its
  // own UnauthorizedEvents, so changing one tracker's list leaves the defaults alone.
  static constexpr const char* DefaultUnauthorizedEvents[] = {
      EventNameGameStart,   EventNameGameOpen, EventNameGameBackground, EventNameGameLoading, EventNameGameLoaded,
      EventNameGameRestart, "errors.*"};

  static void Describe(Engine::TypeBuilder<VeltraneEventTracker>& type);

  int SendInterval = DefaultSendInterval;  // seconds
  float Timeout = DefaultTimeout;
  /// Patterns of the names that are sent without a session.
  std::vector<std::string> UnauthorizedEvents{std::begin(DefaultUnauthorizedEvents),
                                              std::end(DefaultUnauthorizedEvents)};

  // Handlers get the attributes by non-const reference, so they can add to them or change them in
  // place.
  Engine::Event<AttrDic&>& DataSetup() override { return _dataSetup; }
  Engine::Event<const Error&>& GeneralError() override { return _generalError; }

  bool IsRunning() const { return _isRunning; }
  void Start() override;
  void Stop() override;
  void Reset() override;
  void LeaveAccount() override;
  bool Send() override;
  void Update(float dt) override;
  void Dispose() override;

  // Default arguments follow the static type of the caller's pointer. A call through IEventTracker
  // uses the defaults of the interface and not these, so the two sets must stay equal.
  std::shared_ptr<IEvent> CreateEvent(const std::string& eventName, AttrDic data = {}, ErrorDelegate del = {}) override;
  void TrackSystemEvent(const std::string& eventName, AttrDic data = {}, ErrorDelegate del = {}) override;
  void TrackUrgentSystemEvent(const std::string& eventName, AttrDic data, ErrorDelegate del, bool force) override;
  void TrackUrgentSystemEvent(std::shared_ptr<IEvent> e, bool force) override;
  void TrackUrgentSystemEvent(const EventList& events, bool force) override;
  /// With a session the events go out twice, once by each method.
  void SendImmediate(const EventList& events) { TrackUrgentSystemEvent(events, true); }
  void TrackEvent(const std::string& eventName, AttrDic data = {}, ErrorDelegate del = {}) override;
  void TrackFunnel(const FunnelOperation& op) override;
  void TrackLevelUp(int lvl, AttrDic data = {}) override;
  void TrackResource(const ResourceOperation& op) override;
  // Once set, the value can be replaced but not unset. An empty string still counts as a value,
  // unlike the initial nullopt.
  void SetTheme(const std::string& theme) override { _theme = theme; }
  void SetGameplay(const std::string& gameplay) override { _gameplay = gameplay; }

  // Static, so callable without a tracker, but for the same reason unable to use members such as
  // _connection.
  static DateTime CurrentSyncedDateTime();
  static double CurrentSyncedOffset();

 private:
  void Init();
  void OnAppSource(AppSource source);
  void TrackBackground() { TrackSystemEvent(EventNameGameBackground); }
  void OnGameWasLoaded();
  void TrackRestart();
  void OnGameWillRestart();

  /// Completes the attributes in place.
  google::protobuf::Any Pack(AttrDic& data);
  bool IsUnauthorized(const std::string& eventName) const;

  Engine::Task<> RunRound();
  // Takes the batch by value, so the task has its own list while _pendingEvents goes on changing.
  // StartCall takes a reference instead, and its caller must keep the list alive for as long as
  // that task reads it.
  Engine::Task<> SendBatch(EventList batch, bool isAuthorized);
  Engine::Task<google::protobuf::Empty> StartCall(const EventList& batch, bool isAuthorized);
  // A template without a body here: its definition must be visible wherever it is instantiated.
  template <class Request>
  Request CreateRequest(const EventList& batch) const;
  void OnBatchFailed(const EventList& batch, std::uint64_t sessionId, const Rpc::Error& error);
  void Finish(const EventList& batch, const Error& outcome);

  // These pointers are null until they are assigned. Only the command queue is marked as optional,
  // so it needs a null check before each use.
  IGRPCRequestContext* _grpcRequestContext = nullptr;
  TrackServiceClient* _trackServiceClient = nullptr;
  IGRPCConnectionManager* _connection = nullptr;
  IUpdateScheduler* _updateScheduler = nullptr;
  ICommandQueue* _commandQueue = nullptr;  // optional
  IUserService* _userService = nullptr;
  IAppEvents* _appEvents = nullptr;

  Engine::Event<AttrDic&> _dataSetup;
  Engine::Event<const Error&> _generalError;
  std::optional<std::string> _theme;
  std::optional<std::string> _gameplay;
  EventList _pendingEvents;
  int _lastEventNum = StartEventNum;
  Engine::CancellationSource _cancellationTokenSource;
  bool _isRunning = false;
  bool _sending = false;
  bool _sendPending = false;
  bool _isDisposed = false;
  bool _hasLeftAccount = false;  // until the restart
  bool _gameStartTracked = false;
  bool _gameLoadedTracked = false;
  float _timeSinceSend = 0;
  // A double, unlike _timeSinceSend, because a long total needs the precision. Near 300000 a float
  // moves in steps of 1/32, too coarse for adding frame times of about 0.016.
  double _foregroundTime = 0;
};

}  // namespace Veltrane
