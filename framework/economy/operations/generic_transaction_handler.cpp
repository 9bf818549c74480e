/*
 * Carries out a GenericTransaction as one unit and grants packs member by member. The inherited
 * Handle runs ValidateTyped first, so an unpayable cost or a refused reward fails before anything
 * is spent. HandleTyped then opens the context's journal, spends, grants, and commits or rolls
 * back. The context is passed along to each step, which is how the appliers reach that same
 * journal.
 */
#include "framework/economy/operations/generic_transaction_handler.h"

#include "framework/util/log/log.h"

namespace Veltrane {

void PackRewardGranter::Describe(Engine::TypeBuilder<PackRewardGranter>& type) {
  type.Required(&PackRewardGranter::_rewardGranter);
}

Engine::Task<> PackRewardGranter::GrantTyped(const PackReward& pack, std::shared_ptr<OperationContext> ctxt) {
  // Without a record, EndStep would take a pack with no members for a step that cannot be undone.
  TransactionJournal::Of(*ctxt).Record({});  // the pack itself changes nothing
  std::vector<Engine::Task<>> grants;
  for (const auto& reward : pack.Rewards) grants.push_back(_rewardGranter->Grant(reward, ctxt));
  return WhenAll(std::move(grants));
}

Engine::Task<> GrantWhole(IRewardGranter* granter, std::shared_ptr<IReward> reward,
                          std::shared_ptr<OperationContext> ctxt) {
  // The context must not be null, nor already be in a transaction: Begin empties the journal, and
  // the earlier undo steps would be lost.
  TransactionJournal& journal = TransactionJournal::Of(*ctxt);
  journal.Begin();
  try {
    co_await granter->Grant(reward, ctxt);
  } catch (...) {
    journal.Rollback();
    throw;
  }
  journal.Commit();
}

void GenericTransactionHandler::Describe(Engine::TypeBuilder<GenericTransactionHandler>& type) {
  type.Required(&GenericTransactionHandler::_costSpender).Required(&GenericTransactionHandler::_rewardGranter);
}

Engine::Task<bool> GenericTransactionHandler::ValidateTyped(const GenericTransaction& transaction) {
  const bool canPay = co_await _costSpender->Validate(transaction.Cost());
  if (!canPay) throw CostException();

  // The granter accepts null, and a pack whatever it holds: so each member is asked about, too.
  RewardList rewards{transaction.Reward()};
  if (RewardUtility::FlattenRewards(rewards).empty()) throw RewardException();
  for (std::size_t at = 0; at < rewards.size(); ++at) {
    // Packs append their members to the list while it is walked: {A, {B}} is visited as outer
    // pack, A, inner pack, B. The pointer is copied, as the insert may move the list's storage.
    const std::shared_ptr<IReward> reward = rewards[at];
    const bool isAccepted = co_await _rewardGranter->Validate(reward);
    if (!reward || !isAccepted) throw RewardException();
    const auto* pack = dynamic_cast<const PackReward*>(reward.get());
    if (pack) rewards.insert(rewards.end(), pack->Rewards.begin(), pack->Rewards.end());
  }
  co_return true;
}

Engine::Task<bool> GenericTransactionHandler::HandleTyped(const GenericTransaction& transaction,
                                                          std::shared_ptr<OperationContext> ctxt) {
  TransactionJournal& journal = TransactionJournal::Of(*ctxt);
  journal.Begin();
  bool succeeded = false;
  try {
    succeeded = co_await TrySpend(transaction.Cost(), ctxt);
    if (succeeded) succeeded = co_await TryGrant(transaction.Reward(), ctxt);
  } catch (...) {
    journal.Rollback();
    throw;
  }
  // A false result undoes the finished steps, just as an exception does above.
  succeeded ? journal.Commit() : journal.Rollback();
  co_return succeeded;
}

Engine::Task<bool> GenericTransactionHandler::TrySpend(std::shared_ptr<ICost> cost,
                                                       std::shared_ptr<OperationContext> ctxt) {
  try {
    // ListCostSpender::Spend throws on null, so a free transaction must not get there.
    if (cost) co_await _costSpender->Spend(cost, ctxt);
    co_return true;
  } catch (...) {
    LogX(std::current_exception());
  }
  co_return false;
}

Engine::Task<bool> GenericTransactionHandler::TryGrant(std::shared_ptr<IReward> reward,
                                                       std::shared_ptr<OperationContext> ctxt) {
  try {
    // Only a RewardException turns into false. Other failures go on to HandleTyped, which rolls
    // back and rethrows; TrySpend, in contrast, turns each failure into false.
    co_await _rewardGranter->Grant(reward, ctxt);
    co_return true;
  } catch (const RewardException&) {
    LogX(std::current_exception());
  }
  co_return false;
}

}  // namespace Veltrane
