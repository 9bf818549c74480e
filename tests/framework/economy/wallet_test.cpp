/*
 * Runs the economy services against a real container, with a player, a recording backend and a
 * listener that fails on request. Small builders make costs and rewards, the fixture trades them,
 * and finished tasks are turned into text to compare. The first cases look at a currency set
 * alone, the later ones at spenders, granters and whole transactions. Wallet, saboteur and backend
 * story are shared within a case, so the order of its steps matters.
 */
#include "engine/object/failure.h"
#include "framework/backend/events/empty_event_tracker.h"
#include "framework/economy/economy_installer.h"
#include "framework/economy/energy/energy_models.h"
#include "framework/economy/operations/currency_appliers.h"
#include "framework/economy/operations/economy_container_extensions.h"
#include "tests/framework/economy/test_player.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using enum CurrencyOperationBehaviour;

std::shared_ptr<ICost> Price(const char* id, std::int64_t amount) {
  return std::make_shared<CurrencyCost>(CurrencyValue(id, amount));
}
// Without a behaviour the zero value of the enum is used. That is not PreventOverflow: in the
// merging case below, gold 10 and gold 5 join, while gold 1 with PreventOverflow stays apart.
std::shared_ptr<IReward> Prize(const char* id, std::int64_t amount, CurrencyOperationBehaviour behaviour = {}) {
  return std::make_shared<CurrencyReward>(CurrencyValue(id, amount), behaviour);
}
std::shared_ptr<IReward> Pack(RewardList rewards) {
  return std::make_shared<PackReward>(std::move(rewards));
}

// Reads the task at once and never waits, so it suits only work that is finished when the call
// returns.
template <class T>
std::string Outcome(const Engine::Task<T>& task) {
  // The failure comes first, so a task that threw gives its error text and cannot be mistaken for
  // "false".
  if (task.Failure()) return Engine::Failure(task.Failure()).ToString();
  if constexpr (std::is_void_v<T>) {
    return "done";
  } else {
    return task.Result() ? "true" : "false";
  }
}

/// Throws at one point of a purchase.
struct Saboteur : Engine::Object, ITypeCostListener<CurrencyCost>, ITypeRewardListener<CurrencyReward> {
  void BeforeCostSpent(const CurrencyCost&, OperationContext&) override { Pass("before spend"); }
  void AfterCostSpent(const CurrencyCost&, OperationContext&) override { Pass("after spend"); }
  void BeforeRewardGranted(const CurrencyReward&, OperationContext&) override { Pass("before grant"); }
  void AfterRewardGranted(const CurrencyReward&, OperationContext&) override { Pass("after grant"); }
  void OnModified(CurrencySet&) { Pass("modified"); }
  void Pass(const std::string& point) {
    // The exchange empties At before the throw, so a point fails only once. Undoing a trade may
    // pass the same points again and must not be stopped there. The error text is the name of the
    // point.
    if (point == At) throw std::runtime_error(std::exchange(At, ""));
  }
  std::string At;
};

/// A reward of another feature, which is only granted whole and cannot be taken back.
struct Medal : Engine::Object, IMultiReward {
  struct Ribbon : Engine::Object, IReward {
    std::shared_ptr<IReward> Merge(const std::shared_ptr<IReward>&) const override { return nullptr; }
  };
  // Null means that the two do not merge.
  std::shared_ptr<IReward> Merge(const std::shared_ptr<IReward>&) const override { return nullptr; }
  // No granter is bound for Ribbon here, so a medal that was flattened before granting would find
  // nobody to grant it.
  RewardList Flatten() const override { return {std::make_shared<Ribbon>()}; }
};
struct MedalGranter : TypeRewardGranter<Medal> {
  Engine::Task<> GrantTyped(const Medal&, std::shared_ptr<OperationContext>) override { co_return; }
};
struct MedalInstaller : IInstaller {
  void InstallBindings(IBindingContainer& container) override {
    BindRewardGranter<Medal, MedalGranter>(container, true);
  }
};

/// What the backend hears.
struct Backend : EmptyEventTracker, IInstaller {
  void InstallBindings(IBindingContainer& container) override { Bind<IEventTracker>(container).ToInstance(this); }
  void TrackResource(const ResourceOperation& op) override {
    // Each operation adds the change and the amount held afterwards: paying 60 out of 100 gold
    // adds "gold -60 -> 40, ".
    Story += Engine::Format("{0} {1} -> {2}, ", op.ItemId, op.Amount,
                            op.AdditionalData["operation"]["current_amount"].ToLong());
  }
  std::string Story;
};

class WalletTest : public Testing::EngineTest {
 protected:
  WalletTest() {
    Content("installers/GlobalDependencyConfigurer.json", "{}");
    Services::SetupInstance({std::make_shared<EconomyInstaller>(), Player, Tracker,
                             std::make_shared<EconomyServerEventsInstaller>(), std::make_shared<MedalInstaller>()});
    // Only possible after the setup, since Get resolves from the running services. The listeners
    // are passed as raw pointers, and the Trouble field keeps their target alive.
    Get<CurrencyCostSpender>().AddListener(Trouble.get());
    Get<CurrencyRewardGranter>().AddListener(Trouble.get());
  }
  // This body runs before the fields are destroyed, so the services are reset while the player,
  // tracker and saboteur still exist.
  ~WalletTest() override { Services::ResetStatics(); }

  template <class T>
  static T& Get() {
    return *Services::Get().Resolve<T>();
  }
  static std::string Trade(std::shared_ptr<ICost> cost, std::shared_ptr<IReward> reward) {
    return Outcome(Get<ITransactionHandler>().Handle(std::make_shared<GenericTransaction>(cost, reward), nullptr));
  }

  std::shared_ptr<Testing::TestPlayer> Player = std::make_shared<Testing::TestPlayer>();
  std::shared_ptr<Backend> Tracker = std::make_shared<Backend>();
  std::shared_ptr<Saboteur> Trouble = std::make_shared<Saboteur>();
  // Refers to the set inside the player, so assigning to it changes what the services see. It must
  // be declared after Player, because fields are initialised in that order.
  CurrencySet& Wallet = Player->Wallet;
};

// The cap of 100 for gems comes from the player's catalogue. From 90, adding 20 gives 110, 100 or
// a refusal, depending on the behaviour. A set already at 110 takes nothing more but is not cut
// back to 100, and a negative addition may go below zero. Adding INT64_MAX must be refused without
// the sum wrapping round.
TEST_F(WalletTest, CapsLimitAdditionsAsTheBehaviourSays) {
  const struct {
    std::int64_t Held, Added;
    CurrencyOperationBehaviour Behaviour;
    bool IsAccepted;
    std::int64_t After;
  } cases[] = {{90, 20, AllowOverflow, true, 110},          {90, 20, CapAndDiscardOverflow, true, 100},
               {90, 20, PreventOverflow, false, 90},        {90, 10, PreventOverflow, true, 100},
               {110, 1, CapAndDiscardOverflow, false, 110}, {10, -30, PreventOverflow, true, -20},
               {90, INT64_MAX, PreventOverflow, false, 90}};
  for (const auto& one : cases) {
    CurrencySet set{{"gem", one.Held}};
    EXPECT_EQ(set.CanAdd({{"gem", one.Added}}, one.Behaviour), one.IsAccepted) << one.Held << " + " << one.Added;
    // Add is called even after CanAdd said no, to show that a refused addition leaves the amount
    // as it was.
    set.Add(CurrencyValue("gem", one.Added), one.Behaviour);
    EXPECT_EQ(set["gem"], one.After);
  }
}

TEST_F(WalletTest, ASetNotifiesOncePerChangeAndKeepsNoZeros) {
  std::string story;
  Wallet.Modified += [&](CurrencySet& set) { story += set.ToString(); };
  // The entry with the empty id is dropped, and one call with two currencies notifies once.
  Wallet.Add(CurrencySet{{"gold", 5}, {"gem", 120}, {"", 3}});
  // Neither this nor the Assign below changes an amount, and a different order of entries is no
  // change either, so both stay silent.
  Wallet.Set("gold", 5);
  Wallet.Assign({{"gem", 120}, {"gold", 5}});
  Wallet.Cap();
  // The set is its own argument here and in Substract, so it is read while it is being changed.
  // Gold 5 must become exactly 10, and subtracting must leave nothing, not entries of zero.
  Wallet.Add(Wallet);
  EXPECT_TRUE(Wallet.Clean({"gold"}));
  Wallet.Substract(Wallet);
  EXPECT_EQ(story,
            "[CurrencySet: gold=5, gem=120/100][CurrencySet: gold=5, gem=100/100]"
            "[CurrencySet: gold=10, gem=200/100][CurrencySet]");
}

TEST_F(WalletTest, ASetKnowsItsExtremesAndCopiesOnlyWhereItFits) {
  Wallet = {{"gold", 5}, {"gem", 120}, {"hint", 5}};
  // Gold and hint tie at 5, and the one that comes first wins.
  EXPECT_EQ(Wallet.MinValue()->ToString() + " " + Wallet.MaxValue()->ToString(), "gold=5 gem=120/100");
  EXPECT_TRUE(Wallet.IsOverflowing());
  CurrencyValue array[4];
  // Three values from index 1 fill slots 1 to 3 of four. Index 2 would need a fifth slot, so it
  // throws, as does a negative index.
  Wallet.CopyTo(array, 1);
  EXPECT_EQ(array[3].ToString(), "hint=5");
  for (const int index : {-1, 2}) EXPECT_THROW(Wallet.CopyTo(array, index), std::out_of_range);
  EXPECT_TRUE(Wallet.Remove({"gem", 20}));
  // At exactly 100 the gems are full but not overflowing.
  EXPECT_TRUE(Wallet.GetValue("gem").IsFull() && !Wallet.IsOverflowing());
  Wallet.Clear();
  EXPECT_FALSE(Wallet.MaxValue());
}

TEST_F(WalletTest, ASetIsStoredAsAListAndDesignedAsAMap) {
  // Reading accepts both shapes: the short map here and, further down, the list that writing
  // produces. Gems are not involved, so no cap plays a part.
  Engine::ReadRecord(Wallet, R"({"gold": 200, "hint": 3})");
  const std::string stored = Engine::WriteRecord(Wallet);
  EXPECT_EQ(stored, R"({"_values":[{"Amount":200,"Currency":{"_id":"gold"}},{"Amount":3,"Currency":{"_id":"hint"}}]})");
  CurrencySet loaded;
  Engine::ReadRecord(loaded, stored);
  EXPECT_EQ(loaded, Wallet);
}

// Gold 10 and 5 become 15, and the two bare sets become gem 2 and hint 4. The same set object is
// also inside the pack, where it must still read gem 1 and hint 2, so merging may not change its
// inputs in place.
TEST_F(WalletTest, RewardsMergeAndFlatten) {
  const auto set = std::make_shared<CurrencySetReward>(CurrencySet{{"gem", 1}, {"hint", 2}});
  RewardList merged;
  RewardUtility::MergeRewards(
      {Prize("gold", 10), set, Prize("gold", 1, PreventOverflow), Pack({set}), Prize("gold", 5), set, Prize("hint", 7)},
      merged);
  EXPECT_EQ(merged.size(), 4u);
  std::string story;
  for (const auto& part : RewardUtility::FlattenRewards(merged)) {
    story += dynamic_cast<CurrencyReward&>(*part).Value.ToString() + " ";
  }
  EXPECT_EQ(story, "gold=15 gem=2/100 hint=4 gold=1 gem=1/100 hint=2 hint=7 ");

  const EnergyReward lives("life", 2, AddTicksMode::CapNormalAndDiscardOverflow);
  // The amounts add up to 5 and the sum has the mode of the reward passed in, not that of the one
  // it is called on. Another energy id gives null.
  const auto sum = lives.Merge(std::make_shared<EnergyReward>("life", 3, AddTicksMode::CapNormalAndOverflowAsBonus));
  EXPECT_EQ(dynamic_cast<EnergyReward&>(*sum).Amount, 5);
  EXPECT_EQ(dynamic_cast<EnergyReward&>(*sum).Mode, AddTicksMode::CapNormalAndOverflowAsBonus);
  EXPECT_FALSE(lives.Merge(std::make_shared<EnergyReward>("fuel", 3)));
}

TEST_F(WalletTest, SpendingAndGrantingAreDoneWhenTheCallReturns) {
  Wallet = {{"gold", 40}, {"gem", 95}};
  EXPECT_EQ(Outcome(Get<ICostSpender>().Spend(Price("gold", 50), nullptr)),
            "logic_error: could not find any valid cost spender");
  EXPECT_EQ(Outcome(Get<ICostSpender>().Spend(Price("gold", 40), nullptr)), "done");
  // Gems stand at 95, so the strict 10 is refused while the capped 10 fills up to 100. The granter
  // reports the failure but keeps what the other members gave; taking back is left to the
  // transaction.
  EXPECT_EQ(Outcome(Get<IRewardGranter>().Grant(
                Pack({Prize("hint", 1), Prize("gem", 10, PreventOverflow), Prize("gem", 10, CapAndDiscardOverflow)}),
                nullptr)),
            "logic_error: could not find any valid reward granter");
  EXPECT_EQ(Wallet.ToString(), "[CurrencySet: gem=100/100, hint=1]");

  // From here Currency() returns null, and validation fails with an exception instead of reading
  // the wallet.
  Player->IsLoaded = false;
  EXPECT_EQ(Outcome(Get<ICostSpender>().Validate(Price("gem", 1))), "CurrencyException: no player currency");
}

TEST_F(WalletTest, ATransactionTradesAndOneWithoutACostIsFree) {
  Wallet = {{"gold", 100}};
  // The nested pack is opened to its last level: hint 2 and gem 1 each reach the backend
  // separately, after the cost. The free trade that follows adds no cost entry.
  EXPECT_EQ(Trade(Price("gold", 60), Pack({Prize("hint", 2), Pack({Prize("gem", 1)})})), "true");
  EXPECT_EQ(Trade(nullptr, Prize("hint", 1)), "true");
  EXPECT_EQ(Wallet.ToString(), "[CurrencySet: gold=40, hint=3, gem=1/100]");
  EXPECT_EQ(Tracker->Story, "gold -60 -> 40, hint 2 -> 2, gem 1 -> 1, hint 1 -> 3, ");
}

// Each case begins with 100 gold and 95 gems and must end there. The first ten fail through their
// own cost or reward, as no saboteur point bears their names; the last five throw at the point
// they are named after. Errors while paying end in "false", errors while granting come out of the
// task.
TEST_F(WalletTest, NoFailingTransactionLosesOrMakesMoney) {
  const auto price = Price("gold", 60);
  const auto hint = Prize("hint", 1), fiveGems = Prize("gem", 5, PreventOverflow);
  const auto setPrice = std::make_shared<CurrencySetCost>(CurrencySet{{"gold", 10}, {"hint", 1}});
  const struct {
    const char* What;
    std::shared_ptr<ICost> Cost;
    std::shared_ptr<IReward> Reward;
    const char* Outcome;
  } cases[] = {
      {"too dear", Price("gold", 101), hint, "CostException"},
      {"one of two prices missing", setPrice, hint, "CostException"},
      {"a price without a currency", Price("", 60), hint, "CostException"},
      {"no reward", price, nullptr, "RewardException"},
      {"a reward without a currency", price, Prize("", 1), "RewardException"},
      {"a capped reward", price, Prize("gem", 6, PreventOverflow), "RewardException"},
      {"an empty pack", price, Pack({}), "RewardException"},
      {"a hole in a pack", price, Pack({hint, nullptr}), "RewardException"},
      {"a capped member, nested", price, Pack({hint, Pack({Prize("gem", 6, PreventOverflow)})}), "RewardException"},
      {"members that only fit alone", price, Pack({fiveGems, hint, fiveGems}), "logic_error"},
      {"before spend", price, hint, "false"},
      {"modified", price, hint, "false"},
      {"after spend", price, hint, "false"},
      {"before grant", price, hint, "runtime_error"},
      {"after grant", price, hint, "runtime_error"},
  };
  const CurrencySet start{{"gold", 100}, {"gem", 95}};
  Wallet.Modified += Engine::Method<&Saboteur::OnModified>(Trouble.get());
  for (const auto& one : cases) {
    SCOPED_TRACE(one.What);
    Wallet = start;
    // Set after the wallet is refilled, so the refill cannot set off the "modified" point.
    Trouble->At = one.What;
    const std::string outcome = Trade(one.Cost, one.Reward);
    // Cuts the message after the error's name. "false" has no colon, so find gives npos and the
    // whole text remains.
    EXPECT_EQ(outcome.substr(0, outcome.find(':')), one.Outcome);
    EXPECT_TRUE(Wallet == start) << Wallet.ToString();
    // The story is never emptied between cases, so a report from one of them would fail this and
    // all later ones.
    EXPECT_EQ(Tracker->Story, "");
    // A "false" hides its error from the caller, so it must leave one problem in the log. Errors
    // that come out leave none.
    EXPECT_EQ(TakeProblems().size(), outcome == "false" ? 1u : 0u);
  }
}

TEST_F(WalletTest, WhatCannotBeTakenBackStaysPaidFor) {
  Wallet = {{"gold", 100}};
  // The medal is no CurrencyReward and passes the saboteur unnoticed. The throw comes at the hint,
  // when the medal is already given, so the 60 gold stay paid and are still reported.
  Trouble->At = "before grant";
  EXPECT_NE(Trade(Price("gold", 60), Pack({std::make_shared<Medal>(), Prize("hint", 1)})), "true");
  EXPECT_EQ(Wallet["gold"], 40);
  EXPECT_EQ(Tracker->Story, "gold -60 -> 40, ");
}

}  // namespace
}  // namespace Veltrane
