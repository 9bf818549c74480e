/*
 * Copies the bubble prefab onto the screen manager's canvas and remembers the copy, so that
 * showing a tooltip first closes the one before. The installer binds the service to its interface.
 * It also passes on the prefab from its settings.
 */
#include "framework/ui/tooltips/tooltip_service.h"

#include "framework/core/container/container_extensions.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"

namespace Veltrane {

void TooltipService::Describe(Engine::TypeBuilder<TooltipService>& type) {
  type.Required(&TooltipService::_uiCanvas);
}

void TooltipService::ShowTooltip(TooltipHandler& handler) {
  if (!TooltipBubblePrefab) return;
  HideTooltip();
  _currentTooltipBubble = &Engine::Instantiate(*TooltipBubblePrefab, &_uiCanvas->Transform());
  // The bubble reads this in its OnStart and destroys itself if it is empty.
  _currentTooltipBubble->Handler = &handler;
}

void TooltipService::HideTooltip() {
  // The field is cleared before the call, so a second HideTooltip finds nothing to close.
  if (const auto bubble = std::exchange(_currentTooltipBubble, nullptr)) bubble->Close();
}

void TooltipInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("tooltipBubblePrefab", &SettingsData::TooltipBubblePrefab);
}

void TooltipInstaller::Describe(Engine::TypeBuilder<TooltipInstaller>& type) {
  type.Base<Installer>().Field("settings", &TooltipInstaller::Settings);
}

void TooltipInstaller::InstallBindings(IBindingContainer& container) {
  // The prefab is captured by value, so the callback does not depend on the installer staying
  // alive.
  Bind<ITooltipService>(container).ToSingle<TooltipService>(
      [prefab = Settings.TooltipBubblePrefab](IResolutionContainer&, TooltipService& service) {
        service.TooltipBubblePrefab = prefab;
      });
}

}  // namespace Veltrane
