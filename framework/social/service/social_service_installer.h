/*
 * Chooses by a setting which implementation stands behind a social interface. BindService makes
 * the bindings, among them this installer as an initializable, and Initialize later resolves the
 * interface so that the instance exists from start-up on.
 */
#pragma once

#include "framework/backend/rpc/grpc_bindings.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

struct SocialServiceSettings {
  static void Describe(Engine::TypeBuilder<SocialServiceSettings>& type) {
    type.Field("useEmpty", &SocialServiceSettings::UseEmpty);
  }
  bool UseEmpty = false;  // for a build without a backend
};

/// Binds a social service or its empty variant, and creates it at start-up.
template <class Interface, class SettingsType = SocialServiceSettings>
class SocialServiceInstaller : public Installer, public IInitializable {
 public:
  using SettingsData = SettingsType;
  SettingsData Settings;

  // The result is dropped on purpose: resolving is what creates the single instance.
  void Initialize(IResolutionContainer& container) override { Resolve<Interface>(container); }

 protected:
  // For the Describe of a derived installer, which gets the base, the marks and the settings field
  // from here.
  template <class Derived>
  static void DescribeInstaller(Engine::TypeBuilder<Derived>& type) {
    type.template Base<Installer>()
        .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
        .Mark(InstallerCategory{"Extension"})
        .Field("settings", &SocialServiceInstaller::Settings);
  }

  template <class Client, class Service, class Empty>
  void BindService(IBindingContainer& container) {
    // Stands before the early return, so the empty variant is created at start-up too.
    Bind<IInitializable>(container).ToInstance(this);
    // The empty variant gets neither a client nor a disposal binding, so it need not be an
    // IDisposable.
    if (Settings.UseEmpty) return BindDefault<Interface>(container).template ToSingle<Empty>();
    BindGrpcClient<Client>(container);
    Bind<Interface>(container).template ToSingle<Service>();
    BindDisposable(container, 0).template ToLookup<Interface>();  // before the channel closes
  }
};

}  // namespace Veltrane
