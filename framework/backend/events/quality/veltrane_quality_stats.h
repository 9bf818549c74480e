/*
 * Declares the collector that sums up frame times in Update and builds the report in GetStats. Its
 * setters for the app events and the scheduler also subscribe the object, so the pointers must not
 * be assigned directly, and Dispose has to run before either source goes away.
 */
#pragma once

#include <string>

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"
#include "framework/util/time/time_utils.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class IAppEvents;
class IAppInfo;
class IDeviceInfo;
class IEventTracker;
class IMemoryInfo;
class INetworkInfo;
class IStorageInfo;
class StatsGRPCInterceptor;

/// Reports how the game runs on this device, each time it goes to the background.
class VeltraneQualityStats final : public Engine::Object, public IUpdateable, public IDisposable {
 public:
  static constexpr const char* ClientPerformanceStats = "client_performance.stats";
  // Turns bytes into KiB.
  static constexpr float ByteConverter = 1.0f / 1024;

  static void Describe(Engine::TypeBuilder<VeltraneQualityStats>& type);

  IAppEvents* AppEvents() const { return _appEvents; }
  void SetAppEvents(IAppEvents* appEvents);
  IUpdateScheduler* Scheduler() const { return _scheduler; }
  void SetScheduler(IUpdateScheduler* scheduler);

  void Update() override;
  void Dispose() override;

  float GetAverageFrameTime() const { return _frameTimeSum / static_cast<float>(_numSessionSamples); }
  float GetVarianceFrameTime() const { return _frameTimeVarianceSum / static_cast<float>(_numSessionSamples); }
  /// The time that loading took is in the first report after it only.
  AttrDic GetStats();
  void SendClientPerformance(AttrDic data, const std::string& eventName);

 private:
  void Unsubscribe();
  // The report is built and handed over within the handler, so it holds the values of this very
  // moment.
  void OnWillGoBackground() { SendClientPerformance(GetStats(), ClientPerformanceStats); }
  void OnGameWasLoaded();

  AttrDic GetNetworkStats() const;
  AttrDic GetPerformance();
  AttrDic GetDeviceStats() const;
  AttrDic GetGrpcStats() const;

  DateTime _loadingStarted = DateTime::UtcNow();  // not the game clock, which the login moves
  // In seconds; 0 means that no load has been measured yet.
  double _timeToMap = 0;
  bool _timeToMapSent = false;
  float _frameTimeSum = 0;
  float _frameTimeVarianceSum = 0;
  // Starts at 1 so that both getters can divide by it before the first Update.
  int _numSessionSamples = 1;

  // The pointers from here on are borrowed: this class deletes none of them.
  IEventTracker* _eventTracker = nullptr;  // optional
  IDeviceInfo* _deviceInfo = nullptr;
  IMemoryInfo* _memoryInfo = nullptr;
  IStorageInfo* _storageInfo = nullptr;
  IAppInfo* _appInfo = nullptr;
  INetworkInfo* _networkInfo = nullptr;
  IAppEvents* _appEvents = nullptr;
  IUpdateScheduler* _scheduler = nullptr;
  StatsGRPCInterceptor* _statsGrpcInterceptor = nullptr;
};

}  // namespace Veltrane
