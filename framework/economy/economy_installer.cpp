/*
 * Wires the economy into a binding container. Costs, rewards, transactions and reward feedback
 * each get one dispatcher behind a service interface, and the appliers for concrete types are
 * added to it. One observer is bound behind the listener interfaces for currency costs and
 * rewards, and a second installer attaches event tracking to it through ICurrencyListener.
 */
#include "framework/economy/economy_installer.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/economy/operations/currency_appliers.h"
#include "framework/economy/operations/economy_container_extensions.h"
#include "framework/economy/operations/generic_transaction_handler.h"
#include "framework/economy/tracking/currency_event_tracker.h"
#include "framework/economy/views/model_views.h"

namespace Veltrane {

namespace {

template <class Dispatcher, class Service, class Applier>
void BindDispatcher(IBindingContainer& container) {
  // The dispatcher is bound once under its own type, and the service interface looks that binding
  // up. Callers of the service thus reach the same object that the appliers are added to.
  Bind<Dispatcher>(container).template ToSingle<Dispatcher>();
  Bind<Service>(container).template ToLookup<Dispatcher>();
  // The dispatcher is handed the applier's address, so an applier has to outlive its use there.
  Listen<Dispatcher, Applier>(container).Then(
      [](IResolutionContainer&, Dispatcher& dispatcher, Applier& applier) { dispatcher.Add(&applier); });
}

}  // namespace

void EconomyInstaller::InstallBindings(IBindingContainer& container) {
  BindDispatcher<ListCostSpender, ICostSpender, ITypeCostSpender>(container);
  BindDispatcher<ListRewardGranter, IRewardGranter, ITypeRewardGranter>(container);
  BindDispatcher<ListTransactionHandler, ITransactionHandler, ITypeTransactionHandler>(container);
  BindDispatcher<ListRewardFeedbackDisplayer, IRewardFeedbackDisplayer, ITypeRewardFeedbackDisplayer>(container);
  // Of the four applier kinds, only the feedback displayers are also requested at start.
  CreateAtStart<ITypeRewardFeedbackDisplayer>(container);

  BindCostSpender<CurrencyCost, CurrencyCostSpender>(container, true);
  BindCostSpender<CurrencySetCost, CurrencySetCostSpender>(container, true);
  BindRewardGranter<CurrencyReward, CurrencyRewardGranter>(container, true);
  BindRewardGranter<CurrencySetReward, CurrencySetRewardGranter>(container, true);
  BindRewardGranter<PackReward, PackRewardGranter>(container, true);
  BindTransactionHandler<GenericTransaction, GenericTransactionHandler>(container, true);

  Bind<ICostViewFactory>(container).ToSingle<CostViewFactory>();
  Bind<IRewardViewFactory>(container).ToSingle<RewardViewFactory>();

  using Observer = CurrencyOperationObserver;
  // All four listener interfaces look up this one binding, so single currencies and sets, spent or
  // granted, reach the same observer. Binding them separately would split the listeners added
  // below over several objects.
  Bind<Observer>(container).ToSingle<Observer>();
  Bind<ITypeCostListener<CurrencyCost>>(container).ToLookup<Observer>();
  Bind<ITypeCostListener<CurrencySetCost>>(container).ToLookup<Observer>();
  Bind<ITypeRewardListener<CurrencyReward>>(container).ToLookup<Observer>();
  Bind<ITypeRewardListener<CurrencySetReward>>(container).ToLookup<Observer>();
  Connect<Observer>(container, &Observer::AddListener);
}

void EconomyServerEventsInstaller::InstallBindings(IBindingContainer& container) {
  Bind<CurrencyEventTracker>(container).ToSingle<CurrencyEventTracker>();
  // This is a lookup of the binding above, so the tracker that listens is the one resolved below.
  Bind<ICurrencyListener>(container).ToLookup<CurrencyEventTracker>();
  // The currency tracker is resolved in response to an IEventTracker, so nothing here asks for it
  // without one.
  Listen<IEventTracker>(container).ThenResolve<CurrencyEventTracker>();
}

}  // namespace Veltrane
