/*
 * Provides the base classes for appliers. A caller passes a model by its interface; Require
 * validates it and casts it to T, and the typed virtual method does the work. Spending and
 * granting also put the journal's Mark and EndStep around that work, so that the journal learns
 * whether the step can be undone. The coroutines take models and contexts as shared pointers by
 * value, which keeps them alive over each await.
 */
#pragma once

#include "framework/core/container/unique_list.h"
#include "framework/economy/operations/economy_services.h"
#include "framework/economy/operations/transaction_journal.h"

namespace Veltrane {

// An applier serves one model class. Each operation validates, notifies its listeners, applies, and notifies them
// again; a failure in one step skips the rest.

class ITypeCostSpender : public virtual ICostSpender {};
// The empty ITypeXxx classes set a single applier apart from its dispatcher: ListRewardGranter is
// only an IRewardGranter, so it cannot be put into its own list.
class ITypeRewardGranter : public virtual IRewardGranter {};
class ITypeTransactionHandler : public virtual ITransactionHandler {};
class ITypeRewardFeedbackDisplayer : public virtual IRewardFeedbackDisplayer {};

template <class T>
class ITypeCostListener {
 public:
  virtual ~ITypeCostListener() = default;
  virtual void BeforeCostSpent(const T& cost, OperationContext& ctxt) = 0;
  // Called when the cost is spent but a surrounding transaction is still open: throwing here fails
  // the step, and its recorded undo can still run.
  virtual void AfterCostSpent(const T& cost, OperationContext& ctxt) = 0;
};

template <class T>
class ITypeRewardListener {
 public:
  virtual ~ITypeRewardListener() = default;
  virtual void BeforeRewardGranted(const T& reward, OperationContext& ctxt) = 0;
  virtual void AfterRewardGranted(const T& reward, OperationContext& ctxt) = 0;
};

template <class T>
class ITypeTransactionListener {
 public:
  virtual ~ITypeTransactionListener() = default;
  virtual void BeforeTransactionHandled(const T& transaction, OperationContext& ctxt) = 0;
  // `result` is false when the handler gave up without an exception; after an exception this is
  // not called. A GenericTransactionHandler has already committed or rolled back by now.
  virtual void AfterTransactionHandled(const T& transaction, bool result, OperationContext& ctxt) = 0;
};

/// Accepts the models of class T. The references that its subclasses are given stay valid until their task completes.
template <class Model, class T>
class TypeValidator : public Engine::Object, public virtual IEconomyModelValidator<Model> {
 public:
  Engine::Task<bool> Validate(std::shared_ptr<Model> model) final {
    // The cast yields null for a null model as well as for another class, so both are refused; the
    // dispatcher's Validate, in contrast, accepts null.
    const T* typed = dynamic_cast<const T*>(model.get());
    if (!typed) co_return false;
    co_return co_await ValidateTyped(*typed);
  }

 protected:
  virtual Engine::Task<bool> ValidateTyped(const T&) { return Engine::Task<bool>::FromResult(true); }

  Engine::Task<const T*> Require(std::shared_ptr<Model> model, const char* refusal) {
    const bool isValid = co_await Validate(model);
    if (!isValid) throw std::logic_error(refusal);
    // Not null here, since Validate has made the same cast. The pointer is good only while the
    // caller holds its own `model`.
    co_return dynamic_cast<const T*>(model.get());
  }
};

template <class T>
class TypeCostSpender : public TypeValidator<ICost, T>, public ITypeCostSpender {
 public:
  using Listener = ITypeCostListener<T>;
  void AddListener(Listener* listener) { _listeners.Add(listener); }

  Engine::Task<> Spend(std::shared_ptr<ICost> cost, std::shared_ptr<OperationContext> ctxt) final {
    const T* typed = co_await this->Require(cost, "cost is not valid");
    // The listeners take the context by reference, so a missing one is replaced. The journal of a
    // new context starts closed, that is, outside a transaction.
    if (!ctxt) ctxt = std::make_shared<OperationContext>();
    _listeners.Call(&Listener::BeforeCostSpent, *typed, *ctxt);
    // Taken after the first listeners, so that an undo step recorded by one of them does not count
    // for this one.
    const auto mark = TransactionJournal::Of(*ctxt).Mark();
    co_await SpendTyped(*typed, ctxt);
    // Comes before the last listeners: should one throw, the journal already knows whether this
    // step can be undone. When SpendTyped throws, this is skipped, and the failed step does not
    // block the rollback.
    TransactionJournal::Of(*ctxt).EndStep(mark);
    _listeners.Call(&Listener::AfterCostSpent, *typed, *ctxt);
  }

 protected:
  /// Tell the context's TransactionJournal how to undo it.
  virtual Engine::Task<> SpendTyped(const T& cost, std::shared_ptr<OperationContext> ctxt) = 0;

 private:
  UniqueList<Listener> _listeners;
};

template <class T>
class TypeRewardGranter : public TypeValidator<IReward, T>, public ITypeRewardGranter {
 public:
  using Listener = ITypeRewardListener<T>;
  void AddListener(Listener* listener) { _listeners.Add(listener); }

  Engine::Task<> Grant(std::shared_ptr<IReward> reward, std::shared_ptr<OperationContext> ctxt) final {
    const T* typed = co_await this->Require(reward, "reward is not valid");
    if (!ctxt) ctxt = std::make_shared<OperationContext>();
    _listeners.Call(&Listener::BeforeRewardGranted, *typed, *ctxt);
    // The members of a pack are granted within the pack's own step, and each takes its own mark
    // from the same journal.
    const auto mark = TransactionJournal::Of(*ctxt).Mark();
    co_await GrantTyped(*typed, ctxt);
    TransactionJournal::Of(*ctxt).EndStep(mark);
    _listeners.Call(&Listener::AfterRewardGranted, *typed, *ctxt);
  }

 protected:
  /// Tell the context's TransactionJournal how to undo it.
  virtual Engine::Task<> GrantTyped(const T& reward, std::shared_ptr<OperationContext> ctxt) = 0;

 private:
  UniqueList<Listener> _listeners;
};

template <class T>
class TypeTransactionHandler : public TypeValidator<ITransaction, T>, public ITypeTransactionHandler {
 public:
  using Listener = ITypeTransactionListener<T>;
  void AddListener(Listener* listener) { _listeners.Add(listener); }

  Engine::Task<bool> Handle(std::shared_ptr<ITransaction> transaction, std::shared_ptr<OperationContext> ctxt) final {
    const T* typed = co_await this->Require(transaction, "transaction is not valid");
    if (!ctxt) ctxt = std::make_shared<OperationContext>();
    _listeners.Call(&Listener::BeforeTransactionHandled, *typed, *ctxt);
    // No mark is taken here: opening and closing the journal is left to HandleTyped, and the steps
    // inside it set their own marks.
    const bool result = co_await HandleTyped(*typed, ctxt);
    _listeners.Call(&Listener::AfterTransactionHandled, *typed, result, *ctxt);
    co_return result;
  }

 protected:
  virtual Engine::Task<bool> HandleTyped(const T& transaction, std::shared_ptr<OperationContext> ctxt) = 0;

 private:
  UniqueList<Listener> _listeners;
};

// Works without listeners, context or journal, since showing a reward leaves nothing to undo.
template <class T>
class TypeRewardFeedbackDisplayer : public TypeValidator<IReward, T>, public ITypeRewardFeedbackDisplayer {
 public:
  Engine::Task<> DisplayFeedback(std::shared_ptr<IReward> reward, Engine::Ref<Engine::Transform> source,
                                 std::string tag) final {
    const T* typed = co_await this->Require(reward, "reward is not valid");
    co_await DisplayTyped(*typed, source, tag);
  }

 protected:
  virtual Engine::Task<> DisplayTyped(const T& reward, Engine::Ref<Engine::Transform> source, std::string tag) = 0;
};

/// Completes when all have, with the first failure among them.
Engine::Task<> WhenAll(std::vector<Engine::Task<>> tasks);

}  // namespace Veltrane
