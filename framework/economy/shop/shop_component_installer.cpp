/*
 * Wires purchasing into the dependency container: the popups named in Settings are handed to the
 * purchase control, and the default energy item is bound unless the game supplies its own
 * provider. InstallBindings declares the bindings, among them the installer itself as
 * IInitializable, and Initialize later resolves the purchase control through them.
 */
#include "framework/economy/shop/shop_component_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

void ShopComponentInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("genericPurchasePopup", &SettingsData::GenericPurchasePopup)
      .Field("energyPurchasePopup", &SettingsData::EnergyPurchasePopup)
      .Field("insufficientCurrencyPopup", &SettingsData::InsufficientCurrencyPopup)
      .Field("useCustomEnergyItemProvider", &SettingsData::UseCustomEnergyItemProvider)
      .Field("energyShopItem", &SettingsData::EnergyShopItem);
}

void ShopComponentInstaller::Describe(Engine::TypeBuilder<ShopComponentInstaller>& type) {
  type.Base<Installer>().Field("settings", &ShopComponentInstaller::Settings);
}

void ShopComponentInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  // The callback captures a copy of Settings, so filling in the popups does not depend on the
  // installer's later state.
  Bind<IPurchaseControl>(container).ToSingle<PurchaseControl>(
      [settings = Settings](IResolutionContainer&, PurchaseControl& control) {
        control.GenericPurchasePopup = settings.GenericPurchasePopup;
        control.EnergyPurchasePopup = settings.EnergyPurchasePopup;
        control.InsufficientCurrencyPopup = settings.InsufficientCurrencyPopup;
      });
  // This return must stay behind the other bindings, since it skips whatever follows it.
  if (Settings.UseCustomEnergyItemProvider) return;
  Bind<IEnergyItemProvider>(container).ToMethod(
      [item = Settings.EnergyShopItem] { return std::make_shared<DefaultEnergyItemProvider>(item); });
}

void ShopComponentInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IPurchaseControl>(container);  // it listens for events from the start
}

}  // namespace Veltrane
