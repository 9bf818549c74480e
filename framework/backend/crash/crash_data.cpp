/*
 * Follows one run through the application's events and works out at the next start whether it
 * ended in a crash. Create makes the record of the running game, ToAttr gives its stored form, and
 * Load reads that back and settles the type through Update and FixCrashType. Changed is raised
 * when the state changes, so that the owner can store the record at once. Create and Dispose have
 * to name the same handlers, and ToAttr and Load the same keys.
 */
#include "framework/backend/crash/crash_data.h"

#include "engine/object/text.h"
#include "framework/core/appevents/app_events.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

namespace {

// Records written by an earlier build are read with these names too, so a renamed key would lose
// its stored value.
constexpr const char* IdKey = "id";
constexpr const char* TypeKey = "type";
constexpr const char* BuildIdKey = "build_id";
constexpr const char* PlatformVersionKey = "platform_version";
constexpr const char* TimestampKey = "timestamp";
constexpr const char* GameStateKey = "game_state";
constexpr const char* BackgroundKey = "background";
constexpr const char* MemoryWarningKey = "memory_warning";
constexpr const char* ApplicationQuitKey = "application_quit";

// Version "1.2" with build "34" gives "1.2-34". The dash is left out when either part is empty.
std::string BuildIdOf(const IAppInfo& appInfo) {
  const std::string version = appInfo.ShortVersion(), build = appInfo.Version();
  return version + (version.empty() || build.empty() ? "" : "-") + build;
}

}  // namespace

void Describe(Engine::EnumBuilder<CrashType>& values) {
  values.Values<CrashType::None, CrashType::Crash, CrashType::OutOfMemory>();
}

void Describe(Engine::EnumBuilder<CrashGameStateType>& values) {
  values.Values<CrashGameStateType::None, CrashGameStateType::AdRunning>();
}

// The type stays None while the run lasts, since only the next start can judge it.
std::shared_ptr<CrashData> CrashData::Create(std::string id, const IDeviceInfo& deviceInfo, const IAppInfo& appInfo,
                                             IAppEvents& appEvents) {
  const auto data = std::make_shared<CrashData>();
  data->_id = std::move(id);
  data->_buildId = BuildIdOf(appInfo);
  data->_platformVersion = deviceInfo.PlatformVersion();
  data->_timestamp = TimeUtils::Timestamp();
  data->_appEvents = &appEvents;
  appEvents.WillGoBackground().Add(0, Engine::Method<&CrashData::OnWillGoBackground>(data.get()));
  appEvents.WasOnBackground().Add(0, Engine::Method<&CrashData::OnWasOnBackground>(data.get()));
  appEvents.ReceivedMemoryWarning().Add(0, Engine::Method<&CrashData::OnMemoryWarning>(data.get()));
  appEvents.ApplicationQuit().Add(0, Engine::Method<&CrashData::OnApplicationQuit>(data.get()));
  return data;
}

void CrashData::Dispose() {
  // Taking the pointer out first makes a second call do nothing. Records from Load never had one,
  // so disposing of them has no effect.
  const Engine::Ref<IAppEvents> appEvents = std::exchange(_appEvents, nullptr);
  if (!appEvents) return;
  appEvents->WillGoBackground().Remove(Engine::Method<&CrashData::OnWillGoBackground>(this));
  appEvents->WasOnBackground().Remove(Engine::Method<&CrashData::OnWasOnBackground>(this));
  appEvents->ReceivedMemoryWarning().Remove(Engine::Method<&CrashData::OnMemoryWarning>(this));
  appEvents->ApplicationQuit().Remove(Engine::Method<&CrashData::OnApplicationQuit>(this));
}

std::shared_ptr<CrashData> CrashData::Load(const AttrDic& stored, CrashType lastCrash, const IDeviceInfo& deviceInfo,
                                           const IAppInfo& appInfo) {
  const auto data = std::make_shared<CrashData>();
  data->_id = stored[IdKey].ToValue<std::string>();
  data->_type = static_cast<CrashType>(stored[TypeKey].ToInt());
  data->_buildId = stored[BuildIdKey].ToValue<std::string>();
  data->_platformVersion = stored[PlatformVersionKey].ToValue<std::string>();
  data->_timestamp = stored[TimestampKey].ToLong();
  data->_gameState = static_cast<CrashGameStateType>(stored[GameStateKey].ToInt());
  data->_background = stored[BackgroundKey].ToBool();
  data->_memoryWarning = stored[MemoryWarningKey].ToBool();
  data->_applicationQuit = stored[ApplicationQuitKey].ToBool();
  return data->Update(lastCrash, deviceInfo, appInfo) ? data : nullptr;
}

bool CrashData::Update(CrashType lastCrash, const IDeviceInfo& deviceInfo, const IAppInfo& appInfo) {
  // A type settled at an earlier start is kept. A crash still waiting to be sent thus outlives an
  // app update, for which FixCrashType would answer None.
  if (_type == CrashType::None) _type = FixCrashType(lastCrash, deviceInfo, appInfo);
  return _type != CrashType::None;
}

CrashType CrashData::FixCrashType(CrashType lastCrash, const IDeviceInfo& deviceInfo, const IAppInfo& appInfo) const {
  // An update of the app or of the system ends a run without notice.
  const bool wasUpdated = _buildId != BuildIdOf(appInfo) || _platformVersion != deviceInfo.PlatformVersion();
  // These checks come before lastCrash: a recorded quit or a changed build wins even over a
  // reported crash.
  if (_applicationQuit || wasUpdated) return CrashType::None;
  if (lastCrash != CrashType::None) return lastCrash;
  // With no verdict the flags decide: a memory warning counts as out of memory if the run was last
  // seen in the foreground, and as no crash if it was in the background.
  return _memoryWarning && !_background ? CrashType::OutOfMemory : CrashType::None;
}

void CrashData::OnWillGoBackground() {
  // Raised only on a real change, since each raise makes the reporter write to storage and wait.
  if (!std::exchange(_background, true)) Changed.Raise(*this);
}

void CrashData::OnWasOnBackground() {
  if (std::exchange(_background, false)) Changed.Raise(*this);
}

void CrashData::OnMemoryWarning() {
  // Later warnings are ignored, so _timestamp keeps the time of the first one.
  if (std::exchange(_memoryWarning, true)) return;
  _timestamp = TimeUtils::Timestamp();
  Changed.Raise(*this);
}

void CrashData::OnApplicationQuit() {
  // A repeated quit changes nothing unless a memory warning has come in between, which is then
  // cleared.
  if (_applicationQuit && !_memoryWarning) return;
  _memoryWarning = false;
  _applicationQuit = true;
  Changed.Raise(*this);
}

// There is one slot and no stack: starting AdRunning twice and ending it once leaves None.
void CrashData::GameStateStart(CrashGameStateType state) {
  if (std::exchange(_gameState, state) != state) Changed.Raise(*this);
}

void CrashData::GameStateEnd(CrashGameStateType state) {
  if (_gameState == state) GameStateStart(CrashGameStateType::None);
}

AttrDic CrashData::ToAttr() const {
  return {{IdKey, _id},
          {TypeKey, static_cast<int>(_type)},
          {BuildIdKey, _buildId},
          {PlatformVersionKey, _platformVersion},
          {TimestampKey, _timestamp},
          {GameStateKey, static_cast<int>(_gameState)},
          {BackgroundKey, _background},
          {MemoryWarningKey, _memoryWarning},
          {ApplicationQuitKey, _applicationQuit}};
}

std::optional<AttrDic> CrashData::ToEventData() const {
  if (_type == CrashType::None) return std::nullopt;
  // The type sent is not the enum's number: Crash is stored as 1 but sent as 0, and OutOfMemory is
  // stored as 2 but sent as 1. The subtype is the enum's own number, so AdRunning goes out as 1.
  const AttrDic mobile{{"uuid", _id},
                       {"crash_timestamp", _timestamp},
                       {"type", _type == CrashType::OutOfMemory ? 1 : 0},
                       {"subtype", static_cast<int>(_gameState)},
                       {"crash_build_id", _buildId}};
  return AttrDic{{"error", AttrDic{{"mobile", mobile}}}};
}

std::string CrashData::ToString() const {
  return Engine::Format(
      "[Id={0} Type={1} BuildId={2} PlatformVersion={3} Timestamp={4} GameState={5} Background={6} MemoryWarning={7} "
      "ApplicationQuit={8}]",
      _id, Engine::ToText(_type), _buildId, _platformVersion, _timestamp, Engine::ToText(_gameState), _background,
      _memoryWarning, _applicationQuit);
}

}  // namespace Veltrane
