/*
 * Binds the classes that spend, grant, observe and track energy. The first installer makes one
 * observer and connects energy listeners to it; the second adds the event tracker as such a
 * listener, so operations are tracked only where both are installed.
 */
#include "framework/extras/economy/energy_installer.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/economy/operations/economy_container_extensions.h"
#include "framework/extras/economy/energy_appliers.h"
#include "framework/extras/economy/energy_operation_observer.h"

namespace Veltrane {

void EnergyInstaller::InstallBindings(IBindingContainer& container) {
  BindCostSpender<EnergyCost, EnergyCostSpender>(container, true);
  BindRewardGranter<EnergyReward, EnergyRewardGranter>(container, true);

  using Observer = EnergyOperationObserver;
  Bind<Observer>(container).ToSingle<Observer>();
  // Both listener interfaces look up the same single observer, because the snapshot it takes
  // before an operation must be there when it is called afterwards.
  Bind<ITypeCostListener<EnergyCost>>(container).ToLookup<Observer>();
  Bind<ITypeRewardListener<EnergyReward>>(container).ToLookup<Observer>();
  Connect<Observer>(container, &Observer::AddListener);
}

void EnergyServerEventsInstaller::InstallBindings(IBindingContainer& container) {
  Bind<EnergyEventTracker>(container).ToSingle<EnergyEventTracker>();
  Bind<IEnergyListener>(container).ToLookup<EnergyEventTracker>();
  Listen<IEventTracker>(container).ThenResolve<EnergyEventTracker>();
}

}  // namespace Veltrane
