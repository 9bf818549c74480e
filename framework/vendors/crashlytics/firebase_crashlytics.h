/*
 * Declares the crash service that other code labels and logs through. Its public calls go to
 * whatever _decorator points at, first the empty _noKit and, after a successful dependency check,
 * _kit, so callers need not ask whether the kit runs. The verdict on the previous run takes
 * another path, straight to _platform.
 */
#pragma once

#include <atomic>

#include "engine/object/log_hook.h"
#include "engine/object/type.h"
#include "framework/backend/crash/contracts.h"
#include "framework/util/types/disposable.h"
#include "framework/vendors/crashlytics/contracts.h"
#include "framework/vendors/crashlytics/crashlytics_kit.h"

namespace Veltrane {

class IAppEvents;
class IBackendEnvironment;
class IDeviceInfo;
class IFirebaseCrashlyticsEvents;
class IUserService;

/// Starts the crash kit, labels its reports and hands it the errors of the log. Until the kit has started, and when it
/// cannot, calls are dropped.
class FirebaseCrashlytics final : public Engine::Object,
                                  public IFirebaseCrashlytics,
                                  public ICrashTypeSource,
                                  public IDisposable {
 public:
  // Both names are looked up on the phone's side as text, so the compiler will not notice a wrong
  // one.
  static constexpr const char* AppClassName = "Firebase.FirebaseApp";
  /// Its onComplete gets the status of the kit's dependencies; 0 is available.
  static constexpr const char* DependencyListenerInterface = "Firebase.DependencyListener";

  static constexpr const char* CrashReporterExecutionIdKey = "crash_triggered_uuid";
  static constexpr const char* CountryKey = "country";
  static constexpr const char* BackendEnvironmentKey = "backend_env";
  static constexpr const char* UserImportanceKey = "user_importance";
  static constexpr const char* UserRegistrationTimeKey = "user_registration_time";
  static constexpr const char* UserCheaterKey = "user_cheater";
  static constexpr const char* BuildTypeKey = "build_type";

  static void Describe(Engine::TypeBuilder<FirebaseCrashlytics>& type);

  // Does not go through _decorator, so the answer does not wait for the dependency check or depend
  // on its result.
  bool DidCrashInPreviousExecution() const override { return _platform->DidCrashInPreviousExecution(); }
  CrashType Crash() const override { return DidCrashInPreviousExecution() ? CrashType::Crash : CrashType::None; }
  // This and the three calls below load the pointer once per call, so a call that overlaps the
  // switch goes wholly to one decorator or the other.
  void SetUserId(const std::string& id) override { _decorator.load()->SetUserId(id); }
  void SetKey(const std::string& key, const std::string& value) override { _decorator.load()->SetKey(key, value); }
  void Log(const std::string& message) override { _decorator.load()->Log(message); }
  void LogException(std::exception_ptr exception) override { _decorator.load()->LogException(exception); }
  void Dispose() override;

 private:
  void Init();
  void OnDependenciesChecked(int status);
  void SetCustomKeys();
  void SetListeners();
  void CleanListeners();
  void SetUserServiceId();
  void OnLogMessageReceivedThreaded(const std::string& message, const std::string& stackTrace, Engine::LogType logType);

  IPlatformFirebaseCrashlytics* _platform = nullptr;
  IUserService* _userService = nullptr;
  Engine::Ref<IAppEvents> _appEvents;
  ICrashReporter* _crashReporter = nullptr;
  IDeviceInfo* _deviceInfo = nullptr;
  IBackendEnvironment* _backendEnvironment = nullptr;
  Engine::Ref<IFirebaseCrashlyticsEvents> _events;
  // Read when the check answers, which can be after Dispose; the answer is then ignored.
  bool _isDisposed = false;
  // Remembers a load that ended while the check was still running.
  bool _isGameLoaded = false;

  FirebaseCrashlyticsDecorator _kit;
  EmptyFirebaseCrashlyticsDecorator _noKit;
  // Atomic because the log hook can call LogException off the main thread. It points at a member
  // of this object in either state, so nothing has to be freed on the switch.
  std::atomic<IFirebaseCrashlyticsDecorator*> _decorator = &_noKit;
  std::optional<Engine::LogHook> _logHook;  // last, so that it goes first
};

}  // namespace Veltrane
