/*
 * Binds either the working crash and exception reporters or their empty versions, as
 * Settings.UseEmpty says. Each working reporter is bound once under its own class, and its
 * interface and IDisposable look that binding up, so that callers and disposal meet the same
 * object. Initialize then resolves both interfaces.
 */
#include "framework/backend/crash/crash_installer.h"

#include "engine/device/device.h"
#include "framework/backend/crash/crash_reporter.h"
#include "framework/backend/crash/exception_reporter.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void CrashInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("errorLogActive", &SettingsData::ErrorLogActive)
      .Field("exceptionLogActive", &SettingsData::ExceptionLogActive)
      .Field("showAlertViewInAdminPanelBuilds", &SettingsData::ShowAlertViewInAdminPanelBuilds);
}

bool CrashInstaller::UseDeviceCrashReporter() {
  return Engine::Device::Get().Platform != Engine::Platform::Other;
}

void CrashInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  if (Settings.UseEmpty) {
    BindDefault<ICrashReporter>(container).ToSingle<EmptyCrashReporter>();
    BindDefault<IExceptionReporter>(container).ToSingle<EmptyExceptionReporter>();
    return;
  }
  Bind<CrashReporter>(container).ToSingle<CrashReporter>();
  Bind<ICrashReporter>(container).ToLookup<CrashReporter>();
  Bind<IDisposable>(container).ToLookup<CrashReporter>();
  // The callback holds a copy of the settings, so a change to Settings after this point does not
  // reach the reporter.
  Bind<ExceptionReporter>(container).ToSingle<ExceptionReporter>(
      [settings = Settings](IResolutionContainer&, ExceptionReporter& reporter) {
        reporter.SetErrorLogActive(settings.ErrorLogActive);
        reporter.SetExceptionLogActive(settings.ExceptionLogActive);
        reporter.ShowAlertViewInAdminPanelBuilds = settings.ShowAlertViewInAdminPanelBuilds;
      });
  Bind<IExceptionReporter>(container).ToLookup<ExceptionReporter>();
  Bind<IDisposable>(container).ToLookup<ExceptionReporter>();
}

void CrashInstaller::Initialize(IResolutionContainer& container) {
  // Resolving creates the reporters at start, so that recording and listening to the console do
  // not wait for a first caller.
  Resolve<ICrashReporter>(container);
  Resolve<IExceptionReporter>(container);
}

}  // namespace Veltrane
