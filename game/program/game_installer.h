#pragma once

#include "framework/core/services/installer.h"
#include "framework/economy/currency/currency_config.h"
#include "framework/economy/currency/currency_set.h"
#include "framework/economy/hud/hud_config.h"
#include "framework/economy/shop/shop_config.h"
#include "game/model/config/game_data_proxy.h"

namespace Zelkin {

/// Binds the services of the game, and gives the framework's economy the player's wallet and the game's catalogues.
class GameInstaller final : public Veltrane::Installer,
                            public Veltrane::IInitializable,
                            public IGameModelProvider,
                            public IGameConfigProvider,
                            public Veltrane::ICurrencySetProvider,
                            public Veltrane::ICurrencyConfigProvider,
                            public Veltrane::IHudConfigProvider,
                            public Veltrane::IHudCurrencyConfigProvider,
                            public Veltrane::IShopConfigProvider {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<Zelkin::GameConfig> GameConfig;  // the built-in one; only its mode and theme are read
  };

  static void Describe(Engine::TypeBuilder<GameInstaller>& type);
  SettingsData Settings;

  void InstallBindings(Veltrane::IBindingContainer& container) override;
  void Initialize(Veltrane::IResolutionContainer& container) override;

  // Null or empty while nothing is loaded.
  GameModel* Model() const override;
  GameConfig* Config() const override;
  Veltrane::CurrencySet* Currency() override;
  std::vector<Veltrane::ICurrencyConfig*> Currencies() override;
  Veltrane::IHudConfig* Hud() override;
  std::vector<Veltrane::IHudCurrencyConfig*> HudCurrencies() override;
  Veltrane::IShopConfig* Shop() override;

 private:
  void BindEconomy(Veltrane::IBindingContainer& container);
};

}  // namespace Zelkin
