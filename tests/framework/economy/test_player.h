/*
 * Serves as player, installer and configuration in one object, so a container built with it has an
 * economy to run on. The installer step binds this object under four interfaces and its catalogue,
 * read from JSON on construction, under a fifth. The services then ask it for its sets, and a
 * caller changes the public fields to set the scene.
 */
#pragma once

#include "engine/object/record.h"
#include "framework/core/services/services.h"
#include "framework/economy/currency/currency_set.h"
#include "framework/economy/currency/economy_config.h"
#include "framework/economy/energy/energy_set.h"

namespace Testing {

/// What a game gives the economy: gold, hints, gems with a cap of 100, and five lives that return one an hour.
class TestPlayer : public Engine::Object,
                   public Veltrane::IInstaller,
                   public Veltrane::IInitializable,
                   public Veltrane::ICurrencySetProvider,
                   public Veltrane::IEnergySetProvider,
                   public Veltrane::IEnergyConfigProvider {
 public:
  struct LifeConfig : Veltrane::IEnergyConfig {
    std::string GetId() const override { return "life"; }
    std::string Name() const override { return "Lives"; }
    std::string TrackName() const override { return "lives"; }
    std::shared_ptr<Engine::Sprite> Icon() const override { return Picture; }
    std::int64_t RefreshTimeInSeconds() const override { return Interval; }
    std::int64_t Cap() const override { return 5; }

    std::shared_ptr<Engine::Sprite> Picture;
    // Public, so a caller can shorten the hour without another config type.
    std::int64_t Interval = 3600;
  };

  TestPlayer() {
    Engine::Type::Of<Veltrane::EconomyConfig>();
    Engine::ReadRecord(*_catalogue, R"({ "_currencies": [ { "_id": "gold", "_name": "Coins", "_trackName": "coins" },
      { "_id": "hint", "_name": "Hints" }, { "_id": "gem", "_name": "Gems", "_cap": 100 } ] })");
  }

  void InstallBindings(Veltrane::IBindingContainer& container) override {
    using namespace Veltrane;
    Bind<IInitializable>(container).ToInstance(this);
    Bind<ICurrencySetProvider>(container).ToInstance(this);
    Bind<ICurrencyConfigProvider>(container).ToInstance(_catalogue);
    Bind<IEnergySetProvider>(container).ToInstance(this);
    Bind<IEnergyConfigProvider>(container).ToInstance(this);
  }
  void Initialize(Veltrane::IResolutionContainer&) override {}
  // Null stands for a player without data: clearing IsLoaded takes away both sets at once, while
  // their contents stay in the fields.
  Veltrane::CurrencySet* Currency() override { return IsLoaded ? &Wallet : nullptr; }
  Veltrane::EnergySet* Energy() override { return IsLoaded ? &Lives : nullptr; }
  // Hands out a raw pointer to a member, valid only as long as this player lives.
  std::vector<Veltrane::IEnergyConfig*> Energies() override { return {&Life}; }

  bool IsLoaded = true;
  Veltrane::CurrencySet Wallet;
  // The id has to match LifeConfig::GetId, as it ties this value to its cap of 5.
  Veltrane::EnergySet Lives{{Veltrane::EnergyValue("life", 0, 0)}};
  LifeConfig Life;

 private:
  std::shared_ptr<Veltrane::EconomyConfig> _catalogue = std::make_shared<Veltrane::EconomyConfig>();
};

}  // namespace Testing
