/*
 * Builds the counters of the HUD and keeps them in step with the player's energies and currencies.
 * On start it subscribes to both sets and runs each update once by hand, so the starting values
 * appear without waiting for a change. Later changes run the same updates, which reuse the views
 * kept by id. Reward events take a separate path that only spawns effects and leaves the counters'
 * values alone.
 */
#include "framework/extras/economy/hud_controller.h"

#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/economy/hud/counters/hud_currency_view.h"
#include "framework/economy/hud/hud_config.h"
#include "framework/economy/views/floater.h"
#include "framework/extras/economy/hud_energy_view.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void HudController::Describe(Engine::TypeBuilder<HudController>& type) {
  type.Base<Engine::Component>()
      .Field("currencyContainer", &HudController::_currencyContainer)
      .Field("energyViewPrefab", &HudController::_energyViewPrefab)
      .Field("currencyViewPrefab", &HudController::_currencyViewPrefab)
      .Field("amountFloater", &HudController::_amountFloater)
      .Required(&HudController::_gameEventDispatcher);
}

void HudController::OnStart() {
  if (_energyViewPrefab) FollowEnergy();
  FollowCurrencies();
}

void HudController::FollowEnergy() {
  auto* provider = Services::Get().Resolve<IEnergySetProvider>();
  // A missing provider is logged, whereas a provider without a set is passed over silently and
  // nothing is followed.
  if (!provider) {
    LogE("could not resolve IEnergySetProvider, HUD will not show player energy");
  } else if (EnergySet* set = provider->Energy()) {
    set->Modified += Engine::Method<&HudController::UpdateEnergyViews>(this);
    UpdateEnergyViews(*set);
  }
}

void HudController::FollowCurrencies() {
  auto* provider = Services::Get().Resolve<ICurrencySetProvider>();
  if (!provider) {
    LogE("could not resolve ICurrencySetProvider, HUD will not show player currencies");
  } else if (CurrencySet* set = provider->Currency()) {
    set->Modified += Engine::Method<&HudController::UpdateCurrencies>(this);
    UpdateCurrencies(*set);
  }
  // Registered even when no currency set was found, because the amount floater in OnReward does
  // not need a counter.
  _listeners = GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<ViewCurrencyRewardEvent>(Engine::Method<&HudController::OnReward>(this));
}

void HudController::UpdateEnergyViews(EnergySet& set) {
  for (const EnergyValue& value : set) {
    // The reference is to the slot in the map, which is empty for a new id, so the view created
    // below is stored by assigning to it. Later changes find it filled and reload the same view.
    Engine::Ref<HudEnergyView>& view = _energyViews[value.Energy.Id()];
    if (!view) view = &Engine::Instantiate(*_energyViewPrefab, _currencyContainer.Get());
    view->Load(&value);
  }
}

// The configuration decides which currencies appear and in which order their views are created;
// the set only supplies the values. Without a configuration the existing views stay as they are.
void HudController::UpdateCurrencies(CurrencySet& set) {
  auto* provider = Services::Get().Resolve<IHudCurrencyConfigProvider>();
  if (!provider) {
    LogE("could not resolve ICurrencyConfigProvider, HUD will not show player currencies");
    return;
  }
  for (const IHudCurrencyConfig* config : provider->HudCurrencies()) {
    const std::string id = config->GetId();
    Engine::Ref<HudCurrencyView>& view = _currencyViews[id];
    if (!view) view = &Engine::Instantiate(*_currencyViewPrefab, _currencyContainer.Get());
    // A view that cannot load its value is removed together with its scene object. The slot is
    // emptied first, so GetView finds no view there and the next change tries again with a new
    // one.
    if (!view->TryLoad(set.GetValue(id))) Engine::Destroy(&std::exchange(view, nullptr)->Host());
  }
}

// Each step may come up empty: no provider, no configuration, or no entry for this currency. All
// of them end in null, which OnReward takes as no effect.
RewardFeedback* HudController::GetRewardFeedback(const CurrencyReference& currency) const {
  auto* provider = Services::Get().Resolve<IHudConfigProvider>();
  const IHudConfig* config = provider ? provider->Hud() : nullptr;
  const auto* feedback = config ? config->CurrencyRewardFeedbacks().Find(currency) : nullptr;
  return feedback ? feedback->Get() : nullptr;
}

// Uses Find because indexing, as in UpdateCurrencies, would add an empty slot for an unknown id.
HudCurrencyView* HudController::GetView(const CurrencyReference& currency) const {
  const auto* view = _currencyViews.Find(currency.Id());
  return view ? view->Get() : nullptr;
}

// The two effects are independent. The floater needs its template and a start position, while the
// feedback needs a configured template and an existing counter to fly to.
void HudController::OnReward(const ViewCurrencyRewardEvent& event) {
  const CurrencyValue& value = event.Reward.Value;
  if (_amountFloater && event.StartTransform) {
    Floater::Spawn(*_amountFloater, *event.StartTransform, Floater::SignedAmount(value.Amount));
  }
  const RewardFeedback* feedback = GetRewardFeedback(value.Currency);
  HudCurrencyView* view = GetView(value.Currency);
  if (feedback && view) feedback->Spawn(*view).Init(value.Amount, event.StartTransform.Get(), *view);
}

}  // namespace Veltrane
