/*
 * Wires the tutorial services into the container: one TutorialManager, also reachable as
 * ITutorialManager and IDisposable, and the factory it requires. The installer binds itself as
 * IInitializable too, so that Initialize can bring the manager to life.
 */
#include "framework/tutorial/manager/tutorial_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/tutorial/manager/tutorial_manager.h"

namespace Veltrane {

void TutorialInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("autoStart", &SettingsData::AutoStart)
      .Field("gameWasLoadedPriority", &SettingsData::GameWasLoadedPriority);
}

void TutorialInstaller::Describe(Engine::TypeBuilder<TutorialInstaller>& type) {
  type.Base<Installer>().Field("settings", &TutorialInstaller::Settings);
}

void TutorialInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  Bind<ITutorialFactory>(container).ToSingle<TutorialFactory>();
  // The lambda holds its own copy of Settings, so a later change to the installer's Settings does
  // not reach the manager.
  Bind<TutorialManager>(container).ToSingle<TutorialManager>(
      [settings = Settings](IResolutionContainer&, TutorialManager& manager) {
        manager.AutoStart = settings.AutoStart;
        manager.GameWasLoadedPriority = settings.GameWasLoadedPriority;
      });
  Bind<IDisposable>(container).ToLookup<TutorialManager>();
  Bind<ITutorialManager>(container).ToLookup<TutorialManager>();
}

void TutorialInstaller::Initialize(IResolutionContainer& container) {
  // Resolved for its effect: the manager has to exist to hear GameWasLoaded, even if nobody else
  // asks for it.
  Resolve<ITutorialManager>(container);
}

}  // namespace Veltrane
