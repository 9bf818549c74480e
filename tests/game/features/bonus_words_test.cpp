/*
 * Plays a small heap of letters and checks what finding bonus words does to the button's count and
 * ring, the wallet, the word list and the saved progress. The wallet is credited before the flying
 * letters and coins have landed, while the counter on screen waits for them, so the tests compare
 * Gold with Counter at chosen moments. They cover a full round of three words, flights that are
 * cut off, and a configuration without rewards.
 */
#include "engine/motion/animation/animator.h"
#include "engine/ui/graphics/image.h"
#include "framework/core/services/services.h"
#include "game/features/bonuswords/bonus_word_manager.h"
#include "game/model/config/bonus_word_rewards_collection_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "game/model/player/player_level_models.h"
#include "game/ui/words/flying_tile.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"
#include "tests/support/game/stack_player_test.h"

namespace Zelkin {
namespace {

using Veltrane::Services;

class BonusWordsTest : public Testing::StackPlayerTest {
 protected:
  /// The first three letters of each row are a bonus word.
  void Open() {
    Load();
    Mode().CheatJumpLevel(2);
    // The heap is given from the top row down, with a dot filling the place that CARD leaves free.
    SetHeap(*Row(2), {"CARD", "SUNNY", "DOGMA"}, "CARD. SUNNY DOGMA");
    PlayHeap();
    Pass(0.5);
  }
  // Row 0 is the bottom one, so swiping rows 0, 1 and 2 finds DOG, SUN and CAR in that order.
  void SwipeRow(int row) { Swipe({0, row}, {2, row}); }
  void AwaitLetters() {
    const Engine::Transform& screen = StackScreen()->Transform();  // what flies is its last child
    Await("the letters", [&] { return !screen.Child(screen.ChildCount() - 1).Host().GetComponent<FlyingTile>(); });
  }
  static std::int64_t Gold() { return Model().Currency["gold"]; }
  std::string Counter() { return TextOf("top_bar/Column/Bar/Coins/Amount"); }
  std::string Button() {
    return Engine::Format("{0} at {1:0.00}", TextOf("Column/Bonus/Face/Amount"),
                          Find<Engine::Image>("Column/Bonus/Face/Ring").Fill.Amount);
  }
};

TEST_F(BonusWordsTest, ThreeOfThemPayOnceAndAreListed) {
  Open();
  int arrivals = 0;
  Services::Get().Resolve<BonusWordManager>()->OnBonusWordAnimCompleted += [&] { ++arrivals; };
  const std::int64_t gold = Gold();
  SwipeRow(0);
  Pass(0.7);
  KeepAtAllSizes("bonus_letters");
  AwaitLetters();
  SwipeRow(1);
  AwaitLetters();
  Pass(0.4);
  SwipeRow(0);
  Pass(0.1);
  EXPECT_EQ(Find<Engine::Animator>("Column/Bonus/Face").State(), "Duplicate");
  // The repeated DOG is not counted: two of the three words needed give a ring of 2 / 3 = 0.67.
  EXPECT_EQ(Button(), "2 at 0.67");

  Tap("Column/Bonus");
  Settle();
  KeepAtAllSizes("bonus_popup");
  EXPECT_EQ(TextOf("BonusWordPopup/Panel/List/Words"), "   DOG   SUN");
  Tap("BonusWordPopup/Panel/Close");
  Settle();

  SwipeRow(2);
  // Copied before the ring and the coins have played, this is the data that a game killed at that
  // moment would leave. Loading it below shows that the reward was already booked.
  CopyData(Folder / "killed");
  Await("the ring", [&] { return Button() == "3 at 0.00"; });
  Pass(0.8);
  KeepAtAllSizes("bonus_coins");
  EXPECT_EQ(Counter(), Engine::ToText(gold));  // until the coins land
  Await("the coins", [&] { return Counter() == Engine::ToText(gold + 15); });
  EXPECT_EQ(arrivals, 3);

  Options.Data = Folder / "killed";
  Load();
  EXPECT_EQ(Gold(), gold + 15);
  EXPECT_EQ(Model().BonusWordModel.RewardIndex, 1);
  EXPECT_EQ(Model().BonusWordModel.AmountBonusWords, 0);
  EXPECT_EQ(StackPlayer().OldStackLevelProgress.value().BonusWords.size(), 3u) << "or they would pay again";
}

TEST_F(BonusWordsTest, TheCounterFollowsTheWalletWhenNoFlightArrives) {
  for (const std::string cutOff : {"letters", "coins", "no button"}) {
    Options.Mode = cutOff == "no button" ? "STACKS_CROSSED" : "STACKS";
    Options.Data = Folder / cutOff;
    cutOff == "no button" ? OpenHeap(2) : Open();
    const std::int64_t gold = Gold();
    auto& manager = *Services::Get().Resolve<BonusWordManager>();
    // With 10 added beforehand, one more word is enough to earn the 15 coins.
    manager.AddBonusWordCount(10);
    cutOff == "no button" ? manager.IncreaseBonusWord("DOG", {}) : SwipeRow(0);
    // An emptied ring means that the letters have landed and the reward is due, so leaving now
    // interrupts the coins.
    if (cutOff == "coins") Await("the coins", [&] { return Button() == "1 at 0.00"; });
    if (cutOff != "no button") LeaveHeap();
    Pass(2);
    EXPECT_EQ(Counter(), Engine::ToText(gold + 15)) << cutOff;
  }
}

TEST_F(BonusWordsTest, WithoutTiersTheyAreListedButEarnNothing) {
  Open();
  // Replaced after Open, because that loads the game whose configuration is changed here.
  Services::Get().Resolve<GameDataProxy>()->Config()->bonusWordRewardsCollectionConfig =
      std::make_shared<BonusWordRewardsCollectionConfig>();
  const std::int64_t gold = Gold();
  for (const int row : {0, 1, 2}) SwipeRow(row);
  AwaitLetters();
  EXPECT_EQ(Button(), "3 at 0.00");
  EXPECT_EQ(Gold(), gold);
  Tap("Column/Bonus");
  Settle();
  EXPECT_EQ(TextOf("BonusWordPopup/Panel/List/Words"), "   DOG   SUN   CAR");
}

}  // namespace
}  // namespace Zelkin
