/*
 * Sends a model to the applier that Find picks for it, and awaits lists of tasks. Without a match,
 * spending, granting and showing fail with an exception, while handling a transaction logs the
 * class name and gives false. An exception from an applier's own validation passes through Find to
 * the caller.
 */
#include "framework/economy/operations/dispatchers.h"

#include "framework/util/log/log.h"

namespace Veltrane {

Engine::Task<> WhenAll(std::vector<Engine::Task<>> tasks) {
  Engine::FirstFailure failure;
  // Each await has its own try, so a failed task does not keep the later ones from being awaited;
  // the failure is thrown only after the last.
  for (const Engine::Task<>& task : tasks) {
    try {
      co_await task;
    } catch (...) {
      failure.Add(std::current_exception());
    }
  }
  failure.Rethrow();
}

Engine::Task<> ListCostSpender::Spend(std::shared_ptr<ICost> cost, std::shared_ptr<OperationContext> ctxt) {
  ITypeCostSpender* spender = co_await Find(cost);
  // A null cost ends here too: Validate accepts it, but Find gives no spender for it.
  if (!spender) throw std::logic_error("could not find any valid cost spender");
  co_await spender->Spend(cost, ctxt);
}

Engine::Task<> ListRewardGranter::Grant(std::shared_ptr<IReward> reward, std::shared_ptr<OperationContext> ctxt) {
  ITypeRewardGranter* granter = co_await Find(reward);
  if (!granter) throw std::logic_error("could not find any valid reward granter");
  co_await granter->Grant(reward, ctxt);
}

Engine::Task<bool> ListTransactionHandler::Handle(std::shared_ptr<ITransaction> transaction,
                                                  std::shared_ptr<OperationContext> ctxt) {
  ITypeTransactionHandler* handler = co_await Find(transaction);
  if (handler) co_return co_await handler->Handle(transaction, ctxt);
  const Engine::Object* object = Engine::Identity(transaction.get());
  const std::string name = object ? Engine::Type::Of(*object).Name : std::string();
  LogE(Engine::Format("could not find any valid transaction handler for transaction {0}", name));
  co_return false;
}

Engine::Task<> ListRewardFeedbackDisplayer::DisplayFeedback(std::shared_ptr<IReward> reward,
                                                            Engine::Ref<Engine::Transform> source, std::string tag) {
  ITypeRewardFeedbackDisplayer* displayer = co_await Find(reward);
  if (!displayer) throw UndefinedFeedbackDisplayerException();
  co_await displayer->DisplayFeedback(reward, source, tag);
}

}  // namespace Veltrane
