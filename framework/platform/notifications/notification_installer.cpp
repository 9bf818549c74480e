/*
 * Wires local notifications into the container in two phases. InstallBindings picks the services
 * by platform and binds the manager; Initialize then passes the configured channels to the
 * services and the bound providers to the manager. A provider bound after that is not picked up
 * here.
 */
#include "framework/platform/notifications/notification_installer.h"

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/platform/notifications/notification_manager.h"

namespace Veltrane {

void NotificationInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("autoRequestPermissions", &SettingsData::AutoRequestPermissions)
      .Field("channels", &SettingsData::Channels);
}

void NotificationInstaller::Describe(Engine::TypeBuilder<NotificationInstaller>& type) {
  type.Base<Installer>().Field("settings", &NotificationInstaller::Settings);
}

void NotificationInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  if (Engine::Device::Get().Platform == Engine::Platform::Android) {
    Bind<INotificationServicesInternal>(container).ToSingle<AndroidNotificationServices>();
  } else {
    BindDefault<INotificationServicesInternal>(container).ToSingle<EmptyNotificationServices>();
  }
  // The public interface leads to whichever implementation was bound above, so its users and the
  // manager go through the same binding.
  Bind<INotificationServices>(container).ToLookup<INotificationServicesInternal>();
  Bind<NotificationManager>(container).ToSingle<NotificationManager>();
}

void NotificationInstaller::Initialize(IResolutionContainer& container) {
  auto* services = Resolve<INotificationServicesInternal>(container);
  services->SetupChannels(Settings.Channels);
  if (Settings.AutoRequestPermissions) services->RequestPermissions();
  auto* manager = Resolve<NotificationManager>(container);
  // The manager appends, so the order of this list is also the order of scheduling.
  for (INotificationProvider* provider : ResolveList<INotificationProvider>(container)) manager->AddProvider(provider);
}

}  // namespace Veltrane
