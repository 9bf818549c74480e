/*
 * Binds crash and exception reporters that are the empty kind, and resolves both at the start. The
 * rest of the program can thus depend on the two interfaces.
 */
#include "framework/platform/crash/crash_installer.h"

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/platform/crash/crash_reporter.h"
#include "framework/platform/crash/exception_reporter.h"

namespace Veltrane {

void CrashInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("errorLogActive", &SettingsData::ErrorLogActive)
      .Field("exceptionLogActive", &SettingsData::ExceptionLogActive)
      .Field("showAlertViewInAdminPanelBuilds", &SettingsData::ShowAlertViewInAdminPanelBuilds);
}

// True on each platform that the engine names, and false only for Other.
bool CrashInstaller::UseDeviceCrashReporter() {
  return Engine::Device::Get().Platform != Engine::Platform::Other;
}

void CrashInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  Bind<ICrashReporter>(container).ToSingle<EmptyCrashReporter>();
  Bind<IExceptionReporter>(container).ToSingle<EmptyExceptionReporter>();
}

void CrashInstaller::Initialize(IResolutionContainer& container) {
  // Resolving makes both reporters exist from the start, whether or not another service asks for
  // them.
  Resolve<ICrashReporter>(container);
  Resolve<IExceptionReporter>(container);
}

}  // namespace Veltrane
