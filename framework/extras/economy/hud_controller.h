#pragma once

#include "engine/object/ordered_map.h"
#include "framework/economy/energy/energy_set.h"
#include "framework/economy/feedback/feedback_events.h"

namespace Engine {
class Label;
}

namespace Veltrane {

class HudCurrencyView;
class HudEnergyView;
class RewardFeedback;

/// A HUD that builds itself: one counter for each of the player's energies and for each configured currency.
class HudController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<HudController>& type);

  void UpdateEnergyViews(EnergySet& set);
  void UpdateCurrencies(CurrencySet& set);
  /// The template that the HUD configuration names, or null.
  RewardFeedback* GetRewardFeedback(const CurrencyReference& currency) const;
  HudCurrencyView* GetView(const CurrencyReference& currency) const;

 protected:
  void OnStart() override;

 private:
  void FollowEnergy();
  void FollowCurrencies();
  void OnReward(const ViewCurrencyRewardEvent& event);

  Engine::Ref<Engine::Transform> _currencyContainer;
  Engine::Ref<HudEnergyView> _energyViewPrefab;  // without it no energy is shown
  Engine::Ref<HudCurrencyView> _currencyViewPrefab;
  Engine::Ref<Engine::Label> _amountFloater;

  Engine::Ref<IGameEventDispatcher> _gameEventDispatcher;
  GameEventListenerList _listeners;
  Engine::OrderedMap<std::string, Engine::Ref<HudEnergyView>> _energyViews;
  Engine::OrderedMap<std::string, Engine::Ref<HudCurrencyView>> _currencyViews;
};

}  // namespace Veltrane
