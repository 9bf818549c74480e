/*
 * Ties the record of the running game to the list of earlier crashes that await confirmation. Game
 * state calls go to the current record, whose change event leads to a save.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/backend/crash/crash_data.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class Error;
class IAttrStorage;
class IEventTracker;

/// Sends crashed runs as tracking events. A record stays stored until the backend has confirmed it.
class CrashReporter final : public Engine::Object, public ICrashReporter, public IDisposable {
 public:
  static constexpr const char* StorageKey = "morvex_crash_reporter_data";
  static constexpr const char* EventName = "errors.mobile_crash_triggered";
  // Counts this run too, so at most nine earlier crashes are stored beside it.
  static constexpr std::size_t MaxStoredCrashes = 10;
  static void Describe(Engine::TypeBuilder<CrashReporter>& type);
  CrashReporter();

  std::string ExecutionId() const override { return _executionId; }
  // Needs Init to have run, as _current is null before that.
  void GameStateStart(CrashGameStateType state) override { _current->GameStateStart(state); }
  void GameStateEnd(CrashGameStateType state) override { _current->GameStateEnd(state); }
  void SendCrashes() override;
  void Dispose() override;

 private:
  void Init();
  void Load();
  void Save();
  void OnSent(const std::string& id, const Error* error);

  std::string _executionId;
  IAppInfo* _appInfo = nullptr;
  IDeviceInfo* _deviceInfo = nullptr;
  IAppEvents* _appEvents = nullptr;
  IAttrStorage* _storage = nullptr;
  IEventTracker* _eventTracker = nullptr;
  // May stay null; Load then takes the verdict to be CrashType::None.
  ICrashTypeSource* _crashTypeSource = nullptr;
  // The same object as the last element of _crashes, and still held after Dispose has emptied that
  // list.
  std::shared_ptr<CrashData> _current;
  std::vector<std::shared_ptr<CrashData>> _crashes;  // oldest first, this run's last
};

}  // namespace Veltrane
