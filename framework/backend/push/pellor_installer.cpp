/*
 * Binds the push service that the settings choose, the empty one or the one that streams over
 * gRPC, and resolves it on initialization.
 */
#include "framework/backend/push/pellor_installer.h"

#include "framework/backend/push/empty_pellor_notification_service.h"
#include "framework/backend/push/pellor_notification_service.h"
#include "framework/backend/rpc/grpc_bindings.h"

namespace Veltrane {

void PellorInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty);
}

void PellorInstaller::Describe(Engine::TypeBuilder<PellorInstaller>& type) {
  type.Base<Installer>().Field("settings", &PellorInstaller::Settings);
}

void PellorInstaller::InstallBindings(IBindingContainer& container) {
  // Bound before the choice below, so that initialization covers both services.
  Bind<IInitializable>(container).ToInstance(this);
  if (Settings.UseEmpty)
    return BindDefault<IPellorNotificationService>(container).ToSingle<EmptyPellorNotificationService>();
  BindGrpcClient<SubscriberClient>(container);
  // The service is bound once under its own type, and both interfaces look it up there. With
  // bindings of their own, Dispose could reach another object than the one that holds the
  // subscriptions.
  Bind<PellorNotificationService>(container).ToSingle<PellorNotificationService>();
  Bind<IPellorNotificationService>(container).ToLookup<PellorNotificationService>();
  Bind<IDisposable>(container).ToLookup<PellorNotificationService>();
}

void PellorInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped: the call is there to have the service resolved now and not at its first
  // use.
  Resolve<IPellorNotificationService>(container);
}

}  // namespace Veltrane
