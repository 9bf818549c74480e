/*
 * Binds ILoginDebugInfo to a single LoginDebugInfo and passes it the overlay template from the
 * settings.
 */
#include "framework/core/debug/login_debug_info_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/core/debug/login_debug_info_ui.h"

namespace Veltrane {

void LoginDebugInfoInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("loginDebugInfoUI", &SettingsData::LoginDebugInfoUI);
}

void LoginDebugInfoInstaller::Describe(Engine::TypeBuilder<LoginDebugInfoInstaller>& type) {
  type.Base<Installer>().Field("settings", &LoginDebugInfoInstaller::Settings);
}

void LoginDebugInfoInstaller::InstallBindings(IBindingContainer& container) {
  // The template pointer is captured by value, so the callback does not depend on Settings later.
  // Without a template Init is skipped: the object is still bound, but its template pointer stays
  // null.
  Bind<ILoginDebugInfo>(container).ToSingle<LoginDebugInfo>(
      [overlay = Settings.LoginDebugInfoUI](IResolutionContainer&, LoginDebugInfo& info) {
        // The pointer to the component keeps its whole template alive.
        if (overlay) info.Init({overlay, overlay->GetComponent<LoginDebugInfoUI>()});
      });
}

}  // namespace Veltrane
