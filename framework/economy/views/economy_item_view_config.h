/*
 * Lets views find the look of a currency or energy by its id. A provider returns a configuration
 * through the read-only interface, and the base class answers that interface from its described
 * fields.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/draw/sprite.h"

namespace Veltrane {

/// How one currency or energy looks.
class IEconomyItemViewConfig {
 public:
  virtual ~IEconomyItemViewConfig() = default;
  virtual std::string Id() const = 0;
  /// Shown as it is.
  virtual std::string Name() const = 0;
  virtual std::shared_ptr<Engine::Sprite> Icon() const = 0;
  virtual std::shared_ptr<Engine::Sprite> BigIcon() const = 0;
  /// May be null.
  virtual std::shared_ptr<Engine::Sprite> CustomItemBackground() const = 0;
  virtual Engine::Color CustomPatternColor() const = 0;
};

// Hands out a plain pointer, which the caller has to check for null before use.
class IEconomyItemViewConfigProvider {
 public:
  virtual ~IEconomyItemViewConfigProvider() = default;
  /// Null for an unknown id.
  virtual IEconomyItemViewConfig* GetViewConfig(const std::string& id) = 0;
};

/// The base of a game's currency and energy records.
class EconomyItemViewConfig : public IEconomyItemViewConfig {
 public:
  static void Describe(Engine::TypeBuilder<EconomyItemViewConfig>& type);

  std::string Id() const override { return _id; }
  std::string Name() const override { return _name; }
  // Not part of the interface, so it takes the record's own type to read it. When it is empty,
  // tracking falls back to the name.
  std::string TrackName() const { return _trackName; }
  std::shared_ptr<Engine::Sprite> Icon() const override { return _icon; }
  // Falls back to the normal icon, so the result is null only when both are missing.
  std::shared_ptr<Engine::Sprite> BigIcon() const override { return _bigIcon ? _bigIcon : _icon; }
  std::shared_ptr<Engine::Sprite> CustomItemBackground() const override { return _customItemBackground; }
  Engine::Color CustomPatternColor() const override { return _customPatternColor; }

 private:
  std::string _id, _name, _trackName;
  std::shared_ptr<Engine::Sprite> _icon, _bigIcon, _customItemBackground;
  Engine::Color _customPatternColor;
};

}  // namespace Veltrane
