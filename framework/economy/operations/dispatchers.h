/*
 * Implements the economy services as ordered lists of appliers. EconomyModelApplier keeps the list
 * and answers Validate for its subclasses through the shared virtual base; each operation then
 * calls Find and passes the model on to the applier found. Asking an applier means awaiting its
 * own Validate, so both the model's class and its present state can decide. The appliers are plain
 * pointers that are not deleted here, so they must stay alive while the dispatcher is in use.
 */
#pragma once

#include <algorithm>
#include <vector>

#include "framework/economy/operations/type_appliers.h"

namespace Veltrane {

/// Hands each model to the first applier that accepts it, in the order in which they were added.
template <class T, class Model>
class EconomyModelApplier : public Engine::Object, public virtual IEconomyModelValidator<Model> {
 public:
  EconomyModelApplier() = default;
  explicit EconomyModelApplier(const std::vector<T*>& appliers) { AddRange(appliers); }

  /// False when it is there already.
  bool Add(T* applier) {
    const bool isNew = std::ranges::find(_appliers, applier) == _appliers.end();
    if (isNew) _appliers.push_back(applier);
    return isNew;
  }
  bool AddRange(const std::vector<T*>& appliers) {
    bool added = false;
    // The |= still calls Add once `added` is true: [A, A, B] on an empty list adds A and B and
    // gives true.
    for (T* applier : appliers) added |= Add(applier);
    return added;
  }

  /// A null model is valid, though no applier takes it.
  Engine::Task<bool> Validate(std::shared_ptr<Model> model) final {
    const T* applier = co_await Find(model);
    co_return !model || applier;
  }

  Engine::Task<T*> Find(std::shared_ptr<Model> model) {
    // Goes by index, since Add may grow the vector while an await is suspended, which would
    // invalidate iterators. Appliers are only appended, so `at` still means the same one
    // afterwards.
    for (std::size_t at = 0; model && at < _appliers.size(); ++at) {
      const bool accepts = co_await _appliers[at]->Validate(model);
      if (accepts) co_return _appliers[at];
    }
    co_return nullptr;
  }

 private:
  std::vector<T*> _appliers;
};

class ListCostSpender final : public EconomyModelApplier<ITypeCostSpender, ICost>, public ICostSpender {
 public:
  using EconomyModelApplier::EconomyModelApplier;
  Engine::Task<> Spend(std::shared_ptr<ICost> cost, std::shared_ptr<OperationContext> ctxt) override;
};

class ListRewardGranter : public EconomyModelApplier<ITypeRewardGranter, IReward>, public IRewardGranter {
 public:
  using EconomyModelApplier::EconomyModelApplier;
  Engine::Task<> Grant(std::shared_ptr<IReward> reward, std::shared_ptr<OperationContext> ctxt) override;
};

class ListTransactionHandler final : public EconomyModelApplier<ITypeTransactionHandler, ITransaction>,
                                     public ITransactionHandler {
 public:
  using EconomyModelApplier::EconomyModelApplier;
  Engine::Task<bool> Handle(std::shared_ptr<ITransaction> transaction, std::shared_ptr<OperationContext> ctxt) override;
};

class ListRewardFeedbackDisplayer : public EconomyModelApplier<ITypeRewardFeedbackDisplayer, IReward>,
                                    public IRewardFeedbackDisplayer {
 public:
  using EconomyModelApplier::EconomyModelApplier;
  Engine::Task<> DisplayFeedback(std::shared_ptr<IReward> reward, Engine::Ref<Engine::Transform> source,
                                 std::string tag) override;
};

}  // namespace Veltrane
