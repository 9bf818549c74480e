/*
 * Binds the HUD's two provider interfaces with ToSingle, so that elements, screens and the static
 * HUD meet at the same objects.
 */
#include "framework/economy/hud/hud_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/economy/hud/hud_element.h"
#include "framework/economy/hud/static_hud_controller.h"

namespace Veltrane {

void HudInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IHudElementProvider>(container).ToSingle<HudElementProvider>();
  Bind<IStaticHudProvider>(container).ToSingle<StaticHudProvider>();
}

}  // namespace Veltrane
