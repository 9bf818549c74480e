/*
 * Measures frame times and the loading time, and gathers them with figures on memory, storage,
 * device, network and gRPC calls into one report. The scheduler drives Update, which adds up the
 * frame times; the app events trigger the loading measurement and, before the app goes to the
 * background, the report, which leaves as a system event. The setters of these two sources also
 * subscribe, so they detach from the former source first, and Dispose undoes both.
 */
#include "framework/backend/events/quality/veltrane_quality_stats.h"

#include "engine/files/download_cache.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/rpc/interceptors/stats_grpc_interceptor.h"
#include "framework/core/appevents/app_events.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/platform/hardware/memory_info.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/platform/hardware/storage_info.h"
#include "framework/platform/network/uri.h"

namespace Veltrane {

using Engine::Method;

void VeltraneQualityStats::Describe(Engine::TypeBuilder<VeltraneQualityStats>& type) {
  // The first two go through setters because assigning them must also subscribe. The tracker alone
  // is optional, so it is the one dependency that is checked before use.
  type.Required(&VeltraneQualityStats::AppEvents, &VeltraneQualityStats::SetAppEvents)
      .Required(&VeltraneQualityStats::Scheduler, &VeltraneQualityStats::SetScheduler)
      .Optional(&VeltraneQualityStats::_eventTracker)
      .Required(&VeltraneQualityStats::_deviceInfo)
      .Required(&VeltraneQualityStats::_memoryInfo)
      .Required(&VeltraneQualityStats::_storageInfo)
      .Required(&VeltraneQualityStats::_appInfo)
      .Required(&VeltraneQualityStats::_networkInfo)
      .Required(&VeltraneQualityStats::_statsGrpcInterceptor);
}

void VeltraneQualityStats::SetAppEvents(IAppEvents* appEvents) {
  // Checked before Unsubscribe, so a rejected null leaves the present subscriptions as they were.
  if (!appEvents) throw std::invalid_argument("_appEvents cannot be null or empty!");
  Unsubscribe();
  _appEvents = appEvents;
  _appEvents->WillGoBackground().Add(AppMoment::MeasureQuality,
                                     Method<&VeltraneQualityStats::OnWillGoBackground>(this));
  _appEvents->GameWasLoaded().Add(Method<&VeltraneQualityStats::OnGameWasLoaded>(this));
}

void VeltraneQualityStats::Unsubscribe() {
  // Null until the first SetAppEvents, which calls this method before it has anything to detach
  // from.
  if (!_appEvents) return;
  _appEvents->WillGoBackground().Remove(Method<&VeltraneQualityStats::OnWillGoBackground>(this));
  _appEvents->GameWasLoaded().Remove(Method<&VeltraneQualityStats::OnGameWasLoaded>(this));
}

void VeltraneQualityStats::SetScheduler(IUpdateScheduler* scheduler) {
  // Passing null only detaches, which is how Dispose uses this method. Removing first also keeps
  // the object from being added twice when the same scheduler is set again.
  if (_scheduler) _scheduler->Remove(this);
  _scheduler = scheduler;
  if (_scheduler) _scheduler->Add(this);
}

void VeltraneQualityStats::Dispose() {
  Unsubscribe();
  SetScheduler(nullptr);
}

void VeltraneQualityStats::Update() {
  const float dt = Engine::Time::Delta();
  _frameTimeSum += dt;
  // The deviation is taken from the running mean, which already includes this frame. The first
  // frame divides by 1, so with 0.02 s the mean is 0.02 and the deviation 0. The increment comes
  // after the division.
  const float deviation = dt - _frameTimeSum / static_cast<float>(_numSessionSamples++);
  _frameTimeVarianceSum += deviation * deviation;
}

void VeltraneQualityStats::OnGameWasLoaded() {
  // Counts from the construction of this object, when _loadingStarted was set.
  _timeToMap = (DateTime::UtcNow() - _loadingStarted).TotalSeconds();
  // Only the first load is measured; a later restart of the game would otherwise overwrite the
  // value with the time since construction.
  _appEvents->GameWasLoaded().Remove(Method<&VeltraneQualityStats::OnGameWasLoaded>(this));
}

void VeltraneQualityStats::SendClientPerformance(AttrDic data, const std::string& eventName) {
  // Without a tracker the report is dropped, though GetStats has by then marked the loading time
  // as sent.
  if (_eventTracker) _eventTracker->TrackSystemEvent(eventName, std::move(data));
}

AttrDic VeltraneQualityStats::GetStats() {
  // 2048 bytes become 2.0. The factor is a power of two, so float holds it exactly and the
  // conversion adds no rounding error of its own.
  const auto kiB = [](std::uint64_t bytes) { return static_cast<double>(bytes) * ByteConverter; };
  const AttrDic memory{{"active_memory", kiB(_memoryInfo->ActiveMemory())},
                       {"free_memory", kiB(_memoryInfo->FreeMemory())},
                       {"total_memory", kiB(_memoryInfo->TotalMemory())},
                       {"user_memory", kiB(_memoryInfo->UsedMemory())}};
  const AttrDic storage{{"free_storage", kiB(_storageInfo->FreeStorage())},
                        {"total_storage", kiB(_storageInfo->TotalStorage())},
                        {"used_storage", kiB(_storageInfo->UsedStorage())}};
  const AttrDic app{{"seed_id", _appInfo->SeedId()},       {"id", _appInfo->Id()},
                    {"version", _appInfo->Version()},      {"short_version", _appInfo->ShortVersion()},
                    {"language", _deviceInfo->Language()}, {"country", _deviceInfo->Country()},
                    {"stored_id", _appInfo->StoreId()}};
  const AttrDic client{{"memory_stats", memory},
                       {"storage_stats", storage},
                       {"app_info", app},
                       {"mobile", AttrDic{{"arch_info", _deviceInfo->Architecture()}}},
                       {"network_stats", GetNetworkStats()},
                       {"performance", GetPerformance()},
                       {"device_stats", GetDeviceStats()},
                       {"grpc_stats", GetGrpcStats()}};
  return {{"client", client}};
}

AttrDic VeltraneQualityStats::GetNetworkStats() const {
  // A missing proxy and one that can't be parsed give the same result: an empty host and port -1.
  const std::optional<Uri> proxy = Uri::TryParse(_networkInfo->Proxy().value_or(""));
  return {{"connectivity", Engine::ToText(_networkInfo->Connectivity())},
          {"proxy_host", proxy ? proxy->Host() : ""},
          {"port_proxy", proxy ? proxy->Port() : -1}};
}

AttrDic VeltraneQualityStats::GetPerformance() {
  AttrDic performance{{"size_cache_dir", static_cast<std::int64_t>(Engine::DownloadCache::Get().Size())}};
  // The order of the two conditions matters: while no load has been measured, the first one fails
  // and the flag stays unset. A report before the load therefore doesn't use up the one chance to
  // send the time.
  if (_timeToMap > 0 && !std::exchange(_timeToMapSent, true)) performance.Set("time_to_map", _timeToMap);
  performance.Set("avg_frame", GetAverageFrameTime());
  performance.Set("variance_frame", GetVarianceFrameTime());
  performance.Set("target_frame_rate", Engine::Time::TargetFrameRate());
  return performance;
}

AttrDic VeltraneQualityStats::GetDeviceStats() const {
  const IDeviceInfo& device = *_deviceInfo;
  return {{"max_texture_size", device.MaxTextureSize()},
          {"screen_width", static_cast<int>(device.ScreenSize().X)},
          {"screen_height", static_cast<int>(device.ScreenSize().Y)},
          {"screen_dpi", static_cast<int>(device.ScreenDpi())},
          {"cpu_cores", device.CpuCores()},
          {"cpu_freq", device.CpuFreq()},
          {"cpu_model", device.CpuModel()},
          {"cpu_arch", device.CpuArchitecture()},
          {"opengl_vendor", device.OpenglVendor()},
          {"opengl_renderer", device.OpenglRenderer()},
          {"opengl_shading", device.OpenglShadingVersion()},
          {"opengl_version", device.OpenglVersion()},
          {"opengl_memory", device.OpenglMemorySize()}};
}

AttrDic VeltraneQualityStats::GetGrpcStats() const {
  AttrDic services;
  for (const auto& [name, stats] : _statsGrpcInterceptor->Stats()) {
    // Services without calls are left out, which also keeps the average from dividing by zero.
    if (stats.Amount > 0)
      services.Set(name, AttrDic{{"num_calls", stats.Amount}, {"avg_time", stats.SumTimes / stats.Amount}});
  }
  return {{"services", services}};
}

}  // namespace Veltrane
