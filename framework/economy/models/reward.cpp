/*
 * Describes the reward types for designed data, and joins rewards or splits them into parts. Each
 * Merge returns a new reward and leaves both originals as they were, or returns null when the two
 * do not fit. MergeRewards relies on that null to shorten a list, while FlattenRewards goes the
 * other way and opens rewards that hold several.
 */
#include "framework/economy/models/reward.h"

#include "framework/economy/currency/wrapping.h"

namespace Veltrane {

void CurrencyReward::Describe(Engine::TypeBuilder<CurrencyReward>& type) {
  type.Field("Value", &CurrencyReward::Value).Field("OperationBehaviour", &CurrencyReward::OperationBehaviour);
}

std::shared_ptr<IReward> CurrencyReward::Merge(const std::shared_ptr<IReward>& other) const {
  const auto* same = dynamic_cast<const CurrencyReward*>(other.get());
  // An empty currency does not merge, not even with another empty one.
  if (!same || Value.Currency.IsEmpty() || same->Value.Currency != Value.Currency ||
      same->OperationBehaviour != OperationBehaviour) {
    return nullptr;
  }
  const CurrencyValue sum(Value.Currency, WrappingAdd(Value.Amount, same->Value.Amount));
  return std::make_shared<CurrencyReward>(sum, OperationBehaviour);
}

void CurrencySetReward::Describe(Engine::TypeBuilder<CurrencySetReward>& type) {
  type.Field("Currency", &CurrencySetReward::Currency)
      .Field("OperationBehaviour", &CurrencySetReward::OperationBehaviour);
}

RewardList CurrencySetReward::Flatten() const {
  RewardList parts;
  for (const CurrencyValue& value : Currency)
    parts.push_back(std::make_shared<CurrencyReward>(value, OperationBehaviour));
  return parts;
}

std::shared_ptr<IReward> CurrencySetReward::Merge(const std::shared_ptr<IReward>& other) const {
  const auto* same = dynamic_cast<const CurrencySetReward*>(other.get());
  if (!same || same->OperationBehaviour != OperationBehaviour ||
      !CurrencySetExtension::Contains(Currency, same->Currency) ||
      !CurrencySetExtension::Contains(same->Currency, Currency)) {
    return nullptr;
  }
  return std::make_shared<CurrencySetReward>(Currency + same->Currency, OperationBehaviour);
}

void PackReward::Describe(Engine::TypeBuilder<PackReward>& type) {
  type.Field("Rewards", &PackReward::Rewards);
}

// Accepts any kind of reward: the contents of another pack are appended one by one, anything else
// as a single entry. The other reward must not be null, which MergeRewards checks before it calls.
std::shared_ptr<IReward> PackReward::Merge(const std::shared_ptr<IReward>& other) const {
  const auto merged = std::make_shared<PackReward>(Rewards);
  if (const auto* pack = dynamic_cast<const PackReward*>(other.get())) {
    merged->Rewards.insert(merged->Rewards.end(), pack->Rewards.begin(), pack->Rewards.end());
  } else {
    merged->Rewards.push_back(other);
  }
  return merged;
}

// Joins each reward with the later ones that fit and appends the results to mergedRewards, which
// is not cleared first. With equal behaviours, 10 gold, 5 gems and 20 gold become 30 gold and 5
// gems. Order matters: a pack takes in what follows it, but a currency reward ahead of it stays
// outside, since that refuses a pack.
void RewardUtility::MergeRewards(const RewardList& rewardsToMerge, RewardList& mergedRewards) {
  RewardList pending = rewardsToMerge;  // merged ones become null
  for (auto first = pending.begin(); first != pending.end(); ++first) {
    std::shared_ptr<IReward> running = *first;
    if (!running) continue;
    for (auto other = first + 1; other != pending.end(); ++other) {
      if (auto merged = *other ? running->Merge(*other) : nullptr) {
        running = std::move(merged);
        *other = nullptr;
      }
    }
    mergedRewards.push_back(std::move(running));
  }
}

// Opens nested rewards to any depth and keeps the order: if M flattens to X and Y, the list A, M,
// B becomes A, X, Y, B.
RewardList RewardUtility::FlattenRewards(const RewardList& rewards) {
  RewardList flat;
  for (const auto& reward : rewards) {
    const auto* multi = dynamic_cast<const IMultiReward*>(reward.get());
    const RewardList parts = multi ? FlattenRewards(multi->Flatten()) : RewardList{reward};
    flat.insert(flat.end(), parts.begin(), parts.end());
  }
  return flat;
}

}  // namespace Veltrane
