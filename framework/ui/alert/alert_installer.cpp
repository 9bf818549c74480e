/*
 * Decides which kinds of alert the container offers and which one callers get by default. The
 * engine-drawn view is bound on every platform, the native one on Android and iPhone. The binding
 * without a tag is a lookup of one of the two tags, chosen from the settings and the platform.
 */
#include "framework/ui/alert/alert_installer.h"

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/ui/alert/android_alert_view.h"
#include "framework/ui/alert/enjin_alert_view.h"
#include "framework/ui/alert/ios_alert_view.h"

namespace Veltrane {

namespace {
// Both interfaces are looked up through the binding of View itself, so the factory is given in one
// place.
template <class View, class Factory>
void BindAlertView(IBindingContainer& container, const char* tag, Factory create) {
  Bind<View>(container).ToMethod(create);
  Bind<IDisposable>(container).ToLookup<View>();
  Bind<IAlertView>(container, tag).ToLookup<View>();
}
}  // namespace

void AlertInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useNativeAlert", &SettingsData::UseNativeAlert)
      .Field("enjinAlertViewPrefab", &SettingsData::EnjinAlertViewPrefab);
}

void AlertInstaller::Describe(Engine::TypeBuilder<AlertInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::ForceGlobal})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &AlertInstaller::Settings);
}

// Has to agree with the branches in InstallBindings: a platform that passes here but binds no
// native view would leave the default lookup without a target.
bool AlertInstaller::IsNativeViewAvailable() {
  return Engine::Device::Get().Platform != Engine::Platform::Other;
}

void AlertInstaller::InstallBindings(IBindingContainer& container) {
  using Tags = AlertViewServiceTags;
  const Engine::Platform platform = Engine::Device::Get().Platform;
  if (platform == Engine::Platform::Android) {
    BindAlertView<AndroidAlertView>(container, Tags::Native, [] { return std::make_shared<AndroidAlertView>(); });
  } else if (platform == Engine::Platform::iPhone) {
    BindAlertView<IosAlertView>(container, Tags::Native, [] { return std::make_shared<IosAlertView>(); });
  }
  // The factory holds its own reference to the prefab and does not need the installer later. A
  // missing prefab throws when the view is made, not here.
  BindAlertView<EnjinAlertView>(container, Tags::Enjin, [prefab = Settings.EnjinAlertViewPrefab] {
    return std::make_shared<EnjinAlertView>(prefab);
  });
  // With UseNativeAlert set, Android gets "native" and Platform::Other gets "enjin". With it
  // unset, both get "enjin".
  Bind<IAlertView>(container).ToLookup<IAlertView>(Settings.UseNativeAlert && IsNativeViewAvailable() ? Tags::Native
                                                                                                      : Tags::Enjin);
}

}  // namespace Veltrane
