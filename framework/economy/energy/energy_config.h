#pragma once

#include <memory>

#include "framework/economy/currency/currency_config.h"

namespace Engine {
class Sprite;
}

namespace Veltrane {

/// A resource that regenerates, one tick per refresh interval, up to its cap.
class IEnergyConfig : public virtual IIdentifiedItem {
 public:
  virtual std::string Name() const = 0;
  virtual std::string TrackName() const = 0;
  virtual std::shared_ptr<Engine::Sprite> Icon() const = 0;
  virtual std::int64_t RefreshTimeInSeconds() const = 0;
  virtual std::int64_t Cap() const = 0;
};

class IEnergyConfigProvider {
 public:
  virtual ~IEnergyConfigProvider() = default;
  /// Empty while no configuration is loaded.
  virtual std::vector<IEnergyConfig*> Energies() = 0;
};

class EnergyConfigProviderExtensions {
 public:
  static IEnergyConfig* Load(IEnergyConfigProvider& provider, const std::string& id) {
    return FindById(provider.Energies(), id);
  }
};

/// An energy's id. It resolves through the IEnergyConfigProvider of the running services.
class EnergyReference final : public IdentifiedItemReference<IEnergyConfig> {
 public:
  using IdentifiedItemReference::IdentifiedItemReference;
  bool IsEmpty() const { return Id().empty(); }

 protected:
  IEnergyConfig* GetItem(const std::string& id) const override;
};

}  // namespace Veltrane
