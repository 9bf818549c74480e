#pragma once

#include "framework/core/services/installer.h"
#include "framework/economy/shop/purchase_control.h"

namespace Veltrane {

/// Binds IPurchaseControl. It needs the wait screen's installer, and uses stacked messages where they are installed.
class ShopComponentInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    Engine::Ref<UIScreen> GenericPurchasePopup, EnergyPurchasePopup, InsufficientCurrencyPopup;
    bool UseCustomEnergyItemProvider = false;  // the game binds IEnergyItemProvider
    ShopItemConfig EnergyShopItem;
  };

  class DefaultEnergyItemProvider final : public Engine::Object, public IEnergyItemProvider {
   public:
    explicit DefaultEnergyItemProvider(ShopItemConfig item) : _item(std::move(item)) {}
    ShopItemConfig& EnergyShopItem() override { return _item; }

   private:
    ShopItemConfig _item;
  };

  static void Describe(Engine::TypeBuilder<ShopComponentInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
