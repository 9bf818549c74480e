#pragma once

#include "engine/draw/sprite.h"
#include "framework/gamedata/config/base_config.h"

namespace Veltrane {

struct PortraitItem {
  static void Describe(Engine::TypeBuilder<PortraitItem>& type);
  std::string Id;  // stored in profiles: never change one
  std::shared_ptr<Engine::Sprite> Portrait;
};

/// The portraits that players choose from.
class IPortraitConfig {
 public:
  virtual ~IPortraitConfig() = default;

  virtual const std::vector<PortraitItem>& PortraitItems() const = 0;
  /// Null for an unknown id.
  virtual std::shared_ptr<Engine::Sprite> GetPortrait(const std::optional<std::string>& portraitId) const = 0;

  /// Null when there are no portraits.
  std::optional<std::string> RandomPortraitId() const;
};

/// Bound by the game.
class IPortraitConfigProvider {
 public:
  virtual ~IPortraitConfigProvider() = default;
  virtual const IPortraitConfig* PortraitConfig() = 0;
};

class PortraitConfig final : public BaseConfig, public IPortraitConfig {
 public:
  static void Describe(Engine::TypeBuilder<PortraitConfig>& type);

  const std::vector<PortraitItem>& PortraitItems() const override { return _portraitItems; }
  std::shared_ptr<Engine::Sprite> GetPortrait(const std::optional<std::string>& portraitId) const override;

 private:
  std::vector<PortraitItem> _portraitItems;
};

}  // namespace Veltrane
