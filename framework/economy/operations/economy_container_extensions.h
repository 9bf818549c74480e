#pragma once

#include "framework/core/container/container_extensions.h"
#include "framework/economy/operations/dispatchers.h"

namespace Veltrane {

// How a feature plugs an applier of its own into the economy. The applier is given every listener of its model class.
// With `autoresolve` it is created together with its dispatcher; without, it joins once something else asks for it.
// The custom forms are for an applier that is bound elsewhere.

namespace Detail {
template <class Dispatcher, class Typed, class Listener, class Applier>
void BindApplier(IBindingContainer& container, bool autoresolve) {
  Bind<Typed>(container).template ToLookup<Applier>();
  Connect<Applier, Applier, Listener>(container, &Applier::AddListener);
  if (autoresolve) Listen<Dispatcher>(container).template ThenResolve<Applier>();
}
}  // namespace Detail

template <class Cost, class Spender>
void BindCustomCostSpender(IBindingContainer& container, bool autoresolve) {
  Detail::BindApplier<ListCostSpender, ITypeCostSpender, ITypeCostListener<Cost>, Spender>(container, autoresolve);
}
template <class Cost, class Spender>
void BindCostSpender(IBindingContainer& container, bool autoresolve) {
  Bind<Spender>(container).template ToSingle<Spender>();
  BindCustomCostSpender<Cost, Spender>(container, autoresolve);
}

template <class Reward, class Granter>
void BindCustomRewardGranter(IBindingContainer& container, bool autoresolve) {
  Detail::BindApplier<ListRewardGranter, ITypeRewardGranter, ITypeRewardListener<Reward>, Granter>(container,
                                                                                                   autoresolve);
}
template <class Reward, class Granter>
void BindRewardGranter(IBindingContainer& container, bool autoresolve) {
  Bind<Granter>(container).template ToSingle<Granter>();
  BindCustomRewardGranter<Reward, Granter>(container, autoresolve);
}

template <class Transaction, class Handler>
void BindCustomTransactionHandler(IBindingContainer& container, bool autoresolve) {
  Detail::BindApplier<ListTransactionHandler, ITypeTransactionHandler, ITypeTransactionListener<Transaction>, Handler>(
      container, autoresolve);
}
template <class Transaction, class Handler>
void BindTransactionHandler(IBindingContainer& container, bool autoresolve) {
  Bind<Handler>(container).template ToSingle<Handler>();
  BindCustomTransactionHandler<Transaction, Handler>(container, autoresolve);
}

}  // namespace Veltrane
