/*
 * Collects ad unit names while installers add their bindings, then hands the whole list to the kit
 * in one init call. A name added after Initialize is not sent unless Initialize runs again.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Starts the kit with the ad units that installers have added. Without any, nothing starts.
class IIronSourceAdUnitInitializer : public IDisposable {
 public:
  virtual void AddAdUnitToInitialize(std::string unitToInitialize) = 0;
  virtual void Initialize(const std::string& ironSourceAppKey) = 0;
};

class IronSourceAdUnitInitializer final : public Engine::Object, public IIronSourceAdUnitInitializer {
 public:
  static void Describe(Engine::TypeBuilder<IronSourceAdUnitInitializer>& type) {
    type.Required(&IronSourceAdUnitInitializer::_agent);
  }

  void AddAdUnitToInitialize(std::string unitToInitialize) override { _adUnits.push_back(std::move(unitToInitialize)); }
  void Initialize(const std::string& ironSourceAppKey) override {
    // The list goes along with the key, so every enabled unit must have been added by now.
    if (!_adUnits.empty()) _agent->Call("init", ironSourceAppKey, _adUnits);
  }
  // Forgets the names, so a later Initialize sends nothing until units are added again.
  void Dispose() override { _adUnits.clear(); }

 private:
  IronSourceAgent* _agent = nullptr;
  std::vector<std::string> _adUnits;
};

}  // namespace Veltrane
