/*
 * Runs the crash kit from start to disposal. Init asks for the dependency check, whose answer
 * arrives in OnDependenciesChecked; that starts the kit, points the decorator at it and only then
 * adds keys and listeners. From there on the log hook turns logged errors into exceptions for the
 * kit, and the loading of the game adds the player's id and labels. Dispose takes the listeners
 * off and keeps a late answer from adding them again.
 */
#include "framework/vendors/crashlytics/firebase_crashlytics.h"

#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/environment/backend_environment.h"
#include "framework/core/settings/build_time_settings.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/util/log/log.h"
#include "framework/util/phone/main_thread_listener.h"
#include "framework/vendors/crashlytics/firebase_crashlytics_events.h"
#include "framework/vendors/crashlytics/log_exception.h"
#include "framework/vendors/user_importance.h"

namespace Veltrane {

namespace {

constexpr const char* kUnresolvedDependencies = "Could not resolve all Firebase dependencies: {0}";

}  // namespace

void FirebaseCrashlytics::Describe(Engine::TypeBuilder<FirebaseCrashlytics>& type) {
  type.Required(&FirebaseCrashlytics::_platform)  // first: the crash reporter below asks for its verdict
      .Optional(&FirebaseCrashlytics::_userService)
      .Optional(&FirebaseCrashlytics::_appEvents)
      .Optional(&FirebaseCrashlytics::_crashReporter)
      .Optional(&FirebaseCrashlytics::_deviceInfo)
      .Optional(&FirebaseCrashlytics::_backendEnvironment)
      .Required(&FirebaseCrashlytics::_events)
      .Initializer(&FirebaseCrashlytics::Init);
}

void FirebaseCrashlytics::Init() {
  // The check may take longer than loading, as when the phone has to update first.
  if (_appEvents) _appEvents->GameWasLoaded().Add(0, Engine::Tied(this, [this] { _isGameLoaded = true; }));
  const auto listener = std::make_shared<MainThreadListener>(DependencyListenerInterface);
  listener->On<int>("onComplete", Engine::Method<&FirebaseCrashlytics::OnDependenciesChecked>(this));
  // A PhoneError ends the attempt just as a nonzero status does: it is logged, and _decorator
  // stays at _noKit.
  try {
    PhoneClass(AppClassName).Call("CheckAndFixDependenciesAsync", listener);
  } catch (const PhoneError& error) {
    LogE(Engine::Format(kUnresolvedDependencies, error.what()));
  }
}

void FirebaseCrashlytics::OnDependenciesChecked(int status) {
  if (_isDisposed) return;
  if (status != 0) {
    LogE(Engine::Format(kUnresolvedDependencies, status));
    return;
  }
  PhoneClass(AppClassName).Call("DefaultInstance");  // asking for it starts the kit
  // Must come before Register and SetCustomKeys, since SetKey and Log reach _noKit until this
  // switch and the labels would be lost.
  _decorator = &_kit;
  _events->Register();
  SetCustomKeys();
  SetListeners();
  // If loading ended before the check did, the listener that SetListeners has just added came too
  // late for it, so the player's data is set here.
  if (_isGameLoaded) SetUserServiceId();
}

void FirebaseCrashlytics::Dispose() {
  _isDisposed = true;
  if (_events) _events->Unregister();
  CleanListeners();
}

void FirebaseCrashlytics::SetCustomKeys() {
  if (_crashReporter) SetKey(CrashReporterExecutionIdKey, _crashReporter->ExecutionId());
  if (_deviceInfo) SetKey(CountryKey, _deviceInfo->Country());
  if (_backendEnvironment) SetKey(BackendEnvironmentKey, _backendEnvironment->Environment().Server);
  const auto settings = BuildTimeSettings::Load<ConfigurationSettings>();
  // The key is set even when there are no settings to load, with an empty value.
  SetKey(BuildTypeKey, settings ? settings->ConfigurationType : "");
}

void FirebaseCrashlytics::SetListeners() {
  if (_appEvents) _appEvents->GameWasLoaded().Add(0, Engine::Method<&FirebaseCrashlytics::SetUserServiceId>(this));
  _logHook.emplace(Engine::Method<&FirebaseCrashlytics::OnLogMessageReceivedThreaded>(this));
}

void FirebaseCrashlytics::CleanListeners() {
  // The handler is built anew from the same method and object, so this has to stay in step with
  // SetListeners.
  if (_appEvents) _appEvents->GameWasLoaded().Remove(Engine::Method<&FirebaseCrashlytics::SetUserServiceId>(this));
  _logHook.reset();
}

void FirebaseCrashlytics::SetUserServiceId() {
  if (!_userService) return;
  // An id of 0 counts as none and is not passed on; the labels below depend on User() alone.
  if (const std::uint64_t id = _userService->UserId()) SetUserId(Engine::ToText(id));
  const LocalUser* user = _userService->User();
  if (!user) return;
  const DateTime& since = user->RegistrationTime;
  SetKey(UserImportanceKey, UserImportanceName(user->UserImportance));
  // Month first, padded with zeros: 7 March 2021, 9:05:02 becomes "03/07/2021 09:05:02".
  SetKey(UserRegistrationTimeKey,
         Engine::Format("{0:00}/{1:00}/{2:0000} {3:00}:{4:00}:{5:00}", since.Month(), since.Day(), since.Year(),
                        since.Hour(), since.Minute(), since.Second()));
  SetKey(UserCheaterKey, Engine::ToText(user->IsCheater));
}

void FirebaseCrashlytics::OnLogMessageReceivedThreaded(const std::string& message, const std::string& stackTrace,
                                                       Engine::LogType logType) {
  // Each branch names its concrete class, because make_exception_ptr stores the static type of its
  // argument and a common base would merge the groups. A type that matches no branch is not
  // reported.
  if (logType == Engine::LogType::Error) {
    LogException(std::make_exception_ptr(LogErrorException(message, stackTrace)));
  } else if (logType == Engine::LogType::Assert) {
    LogException(std::make_exception_ptr(LogAssertException(message, stackTrace)));
  } else if (logType == Engine::LogType::Exception &&
             !Engine::Console::IsMainThread()) {  // the kit sees the others itself
    LogException(std::make_exception_ptr(ThreadedException(message, stackTrace)));
  }
}

}  // namespace Veltrane
