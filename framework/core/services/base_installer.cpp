/*
 * Binds the services that others build on: an update runner component that is both routine runner
 * and update scheduler, the log sources and the main-thread dispatcher. Services bound as
 * updateable are handed to the scheduler when they are created. The installer also binds itself as
 * an initializable, so that its Initialize can bring the scheduler to life.
 */
#include "framework/core/services/base_installer.h"

#include "engine/device/device.h"
#include "framework/core/services/engine_bindings.h"
#include "framework/util/log/log_source.h"
#include "framework/util/update/enjin_update_runner.h"
#include "framework/util/update/main_thread_action_dispatcher.h"

namespace Veltrane {

namespace {
template <class Updateable>
void ScheduleAll(IBindingContainer& container) {
  // The scheduler is resolved inside the callback, so it need not exist yet while bindings are
  // made.
  Listen<Updateable>(container).Then(
      [](IResolutionContainer& services, Updateable& service) { Resolve<IUpdateScheduler>(services)->Add(&service); });
  CreateAtStart<Updateable>(container);
}
}  // namespace

void BaseInstaller::Describe(Engine::TypeBuilder<BaseInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Core"});
}

void BaseInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  BindEnjinComponent<EnjinUpdateRunner>(container);
  Bind<ICoroutineRunner>(container).ToLookup<EnjinUpdateRunner>();
  Bind<IUpdateScheduler>(container).ToLookup<EnjinUpdateRunner>();
  ScheduleAll<IUpdateable>(container);
  ScheduleAll<IDeltaUpdateable<>>(container);
  ScheduleAll<IDeltaUpdateable<int>>(container);
  Bind<ILogSource>(container).ToSingle<EnjinLogSource>();
  if (Engine::Device::Get().Platform == Engine::Platform::Android)
    Bind<ILogSource>(container).ToSingle<LogcatLogSource>();
  // An instance is resolved before any Initialize, which may hand over work.
  Bind<MainThreadActionDispatcher>(container).ToInstance(std::make_shared<MainThreadActionDispatcher>());
}

void BaseInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped on purpose: resolving is what creates the runner component.
  Resolve<IUpdateScheduler>(container);
}

}  // namespace Veltrane
