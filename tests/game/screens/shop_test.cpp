/*
 * Plays through the shop on a running game: opening it from home, from a board or around a won
 * level, buying, being refused, and closing it at awkward moments. Most checks compare three
 * things that can drift apart, namely the wallet, the counters on the screen and the stack of
 * screens, since the wallet changes at once while the counters wait for flying rewards. Begin must
 * come before comparisons with AtHome, because it records that stack. The first fixture swaps in a
 * fixed price list, on which the sums in its tests rest, while the content fixture at the end
 * reads the game's own lists.
 */
#include "engine/files/resources.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/economy/energy/energy_set.h"
#include "framework/economy/hud/counters/hud_currency_view.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/economy/shop/shop_lisko.h"
#include "framework/economy/views/basic_economy_item_view.h"
#include "framework/gamedata/game_data_loader.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/controller/base_board_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/ui/hud/top_bar_screen_controller.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using namespace Veltrane;
using Engine::Format;

/// The boards sell what shop.json lists.
class ShopTest : public Testing::PlayerTest {
 protected:
  // Runs before a test loads the game, so the replaced list is the one that gets read. The sums
  // below rest on it: hints cost 65 coins and add 3, the pack costs 340 and adds 20.
  void SetUp() override { ReplaceContent("gamedata/shop/boards.json", "tests/game/screens/shop.json"); }

  static constexpr const char* kCoins = "top_bar/Column/Bar/Coins";
  static constexpr const char* kBack = "top_bar/Column/Bar/Buttons/Back";

  // Called a second time in a test, it loads the game again, so what follows shows what was saved.
  void Begin() {
    Load();
    Settle();
    AtHome = Stack();
  }
  /// A win pays 25 coins.
  void OpenPayingLevel() {
    OpenLevel(5);
    Mode().RewardOf(5)->Currency.Assign({{"gold", 25}});
  }
  template <class T>
  static T& Get() {
    return *Services::Get().Resolve<T>();
  }
  static IUIScreenManager& Screens() { return *UIScreenManagerHandler::ResolveUIScreenManager(); }
  static CurrencySet& Wallet() { return *FindPlayerCurrency(); }
  static ShopConfig& Shop() { return *Get<GameDataProxy>().Config()->ShopConfig; }

  std::string Coins() { return TextOf(std::string(kCoins) + "/Amount"); }
  /// The counters of the shop: "hint 3 bolt 0 "
  std::string Stock() {
    std::string text;
    for (HudCurrencyView* view : Find("ShopScreen/Column/Stock").GetComponentsInChildren<HudCurrencyView>()) {
      text += Format("{0} {1} ", view->Currency().Id(), view->Host().GetComponentInChildren<Engine::Label>()->Text());
    }
    return text;
  }
  /// Scrolls to an item. Returns its place on the screen.
  Engine::Vec2 PlaceOf(const std::string& id) {
    // The list reports through the callback when it has arrived. Only then are the item views
    // searched, as an item's place is of no use while the list still moves. An unknown or absent
    // id ends in the exception.
    bool isThere = false;
    Find<ShopLisko>("ShopScreen/Column/List").ScrollToCategoryItem(id, [&] { isThere = true; });
    Await(id, [&] { return isThere; });
    for (ShopItemView* item : Find("ShopScreen").GetComponentsInChildren<ShopItemView>()) {
      if (item->ItemConfig().Id == id) return Middle(item->Host());
    }
    throw std::invalid_argument(id + " is not in view");
  }

  /// A tap, or as many as an impatient player makes; then the screens come to rest.
  void Touch(Engine::Vec2 place) {
    for (int tap = 0; tap < Taps; ++tap) Tap(place);
    Settle();
  }
  void Touch(const std::string& path) { Touch(Middle(path)); }
  void TouchCategory(std::size_t index) {
    Touch(Middle(Find("ShopScreen/Column/Categories").Transform().Child(index).Host()));
    Pass(0.5);
  }
  // Two steps: the item opens its popup, and the popup's button pays. With too few coins the
  // second step ends in the popup for insufficient currency instead, so callers check the stack or
  // the wallet.
  void Buy(const std::string& id) {
    Touch(PlaceOf(id));
    Touch("buy_popup/Panel/Buy");
  }
  void Back() {
    Type("<Escape>");
    Settle();
  }
  void AllowRefusedBackKeys() {
    // Takes the problems logged so far and accepts just those of a refused back key. Tests that
    // hit Escape or the back button during transitions call this, and another kind of problem
    // still fails them.
    for (const std::string& line : TakeProblems()) EXPECT_TRUE(line.starts_with("BackButton blocked")) << line;
  }
  void Keep(const std::string& name) {
    // Pictures are compared only when the environment variable is set; otherwise the call does
    // nothing and the test runs on.
    if (std::getenv("ZELKIN_PICTURES")) KeepAtAllSizes(name);
  }

  std::string AtHome;
  int Taps = 1;
};

/// By the number of taps for each one that is meant.
struct ShopRunTest : ShopTest, testing::WithParamInterface<int> {
  // With 2, each Touch taps the same place twice before the screens settle. The second tap must
  // neither buy again nor open a second screen, so both runs expect the same numbers.
  ShopRunTest() { Taps = GetParam(); }
};
INSTANTIATE_TEST_SUITE_P(Taps, ShopRunTest, testing::Values(1, 2));

TEST_P(ShopRunTest, BuyHintsAndAPackRunOutOfCoinsAndFindAllAgain) {
  Begin();
  Wallet().Assign({{"gold", 450}, {"hint", 3}});
  Touch(std::string(kCoins) + "/Shop");
  // The shop is open by now, so this touch on the counter must not stack another one.
  Touch(kCoins);
  EXPECT_FALSE(Find(kCoins).Transform().Find("Shop")->Host().IsActiveSelf());  // it would lead nowhere
  const std::string inShop = AtHome + " ShopScreen";
  EXPECT_EQ(Stack(), inShop);
  EXPECT_EQ(Stock(), "hint 3 bolt 0 shuffle 0 ");
  Keep("shop");

  Buy("hints");
  // 450 - 65 = 385: the price leaves the counter at once, while the three hints are still flying
  // and reach the stock only after the wait below.
  EXPECT_EQ(Coins(), "385");
  EXPECT_TRUE(TryFind("reward_hints"));
  Keep("shop_flight");
  Pass(1.2);
  EXPECT_EQ(Stock(), "hint 6 bolt 0 shuffle 0 ");

  TouchCategory(1);
  // 385 - 340 = 45 coins remain, and the 20 hints make 6 + 20 = 26 once they are collected and
  // have flown.
  Buy("pack");
  EXPECT_EQ(Stack(), inShop + " rewards_received");
  Pass(2.8);
  EXPECT_EQ(Find("rewards_received/Column/Cards").Transform().ChildCount(), 0u);
  Touch("rewards_received/Column/Result/Collect");
  EXPECT_EQ(Stock(), "hint 6 bolt 0 shuffle 0 ") << "the hints have yet to fly";
  Pass(1.2);
  EXPECT_EQ(Stock(), "hint 26 bolt 0 shuffle 0 ");

  Drag(Middle("ShopScreen/Column/List"), Middle("ShopScreen/Column/List") + Engine::Vec2{0, 150});
  Pass(0.5);
  EXPECT_EQ(Stack(), inShop) << "a drag buys nothing";
  // 45 coins are fewer than the 65 asked, so the purchase is refused and the wallet stays as it is
  // until the reload below.
  Buy("hints");
  EXPECT_EQ(Stack(), inShop + " insufficient_currency_popup");
  Keep("shop_insufficient");
  Touch("insufficient_currency_popup/Panel/Confirm");
  EXPECT_EQ(Stack(), inShop);
  Touch(kBack);
  EXPECT_EQ(Stack(), AtHome);
  EXPECT_EQ(Coins(), "45");
  AllowRefusedBackKeys();

  Begin();
  EXPECT_EQ(Coins(), "45");
  EXPECT_EQ(Wallet()["hint"], 26);
}

TEST_P(ShopRunTest, WinCoinsBuyHintsFromTheNextBoardAndSpendOne) {
  OpenPayingLevel();
  Wallet().Assign({{"gold", 20}});
  WinLevel();
  EXPECT_EQ(Coins(), "20") << "the coins have yet to fly";
  Await("the coins to be counted", [this] { return Coins() == "45"; });
  PlayOn();
  const std::string onBoard = Stack(), untouched = BoardText();
  // The wallet holds no hints and too few coins here, which is when the hint button offers its way
  // to the shop.
  Wallet().Set("gold", 24);
  Pass(1);
  Keep("board_without_hints");
  Touch("Boosts/Hint/Shop");
  EXPECT_EQ(Stack(), onBoard + " ShopScreen");

  // The shop covers the wheel, so the strokes of a correct word must not reach the board. They may
  // land on an item and open its popup, which is closed before going on.
  Spell(Board().GetRemainingWordsToFind()[0]->Word);  // where the wheel lies beneath
  Settle();
  if (TryFind("buy_popup")) Back();
  Wallet().Set("gold", 70);
  Touch(kCoins);
  TouchCategory(0);
  Buy("hints");
  Touch(kBack);
  EXPECT_EQ(Stack(), onBoard);
  EXPECT_EQ(BoardText(), untouched);
  Tap("Boosts/Hint");
  // The hint comes from the three just bought: the board changes, the coins stay at 70 - 65 = 5,
  // and two hints are left after loading again.
  Pass(1.5);
  EXPECT_NE(BoardText(), untouched);
  EXPECT_EQ(Coins(), "5");
  AllowRefusedBackKeys();

  Begin();
  EXPECT_EQ(Wallet().ToString(), "[CurrencySet: gold=5, hint=2]");
  Tap(kCoins);
  // Waits only until the screen exists and does not settle, because a fade-in would be over by
  // then and the check of Alpha would prove nothing.
  Await("the shop", [this] { return TryFind("ShopScreen"); });
  EXPECT_EQ(Find<Engine::CanvasGroup>("ShopScreen").Alpha, 1) << "it is there at once";
}

TEST_F(ShopTest, TheLevelEndWaitsForAShopThatWasOpenedWithTheLastWordOrDuringTheWin) {
  // First the shop is touched right after the last word, then after WinLevel has run. In both
  // rounds the level end must stay away for six seconds and appear once the shop is closed, with
  // the 25 coins counted one time: 200 + 25 = 225.
  for (const bool isWon : {false, true}) {
    OpenPayingLevel();
    Wallet().Set("gold", 200);
    while (Board().RemainingWords() > 0) SolveWord(Board().GetRemainingWordsToFind()[0]->Word);
    if (isWon) WinLevel();
    Touch(kCoins);
    Pass(6);
    EXPECT_TRUE(Stack().ends_with("ShopScreen")) << Stack();
    EXPECT_EQ(Coins(), "225");
    Back();
    EXPECT_TRUE(Stack().ends_with("level_end")) << Stack();
    PlayOn();
    EXPECT_EQ(Coins(), "225");
  }
}

TEST_F(ShopTest, TheCounterCatchesUpWhenTheLevelEndIsLeftBeforeItsCoinsFly) {
  OpenPayingLevel();
  WinLevel();
  Await("the level end", [this] { return Stack().ends_with("level_end"); });
  Settle();
  // The win is already paid, but the counter still shows the old sum, as its coins would fly from
  // the level end. Leaving now skips that flight, and the counter has to reach 225 without it.
  EXPECT_EQ(Coins(), "200");
  Back();
  Pass(0.8);
  EXPECT_TRUE(Stack().ends_with("home")) << Stack();
  EXPECT_EQ(Coins(), "225");
}

TEST_F(ShopTest, TheBackKeyAtEveryMomentOfAPurchaseLeavesOneShopAndOnePaymentAtMost) {
  Begin();
  // The delay is the number of frames between the tap on Buy and Escape; at 0 Escape comes before
  // the tap. Odd delays also start with 10 coins, too few for the pack, so refusals are covered by
  // 5 and 9.
  for (const int delay : {0, 2, 5, 9, 14, 20, 28, 40}) {
    SCOPED_TRACE(delay);
    Wallet().Assign({{"gold", delay % 2 ? 10 : 1000}});
    const CurrencySet before = Wallet();
    Touch(kCoins);
    TouchCategory(1);
    Touch(PlaceOf("pack"));
    // The place is taken while the popup is there. At delay 0 the tap must still go to that spot
    // after Escape has begun to close the popup.
    const Engine::Vec2 buy = Middle("buy_popup/Panel/Buy");
    if (delay == 0) Type("<Escape>");
    Tap(buy);
    Frames(delay);
    Type("<Escape>");
    Settle();
    // At 2, 14, 20, 28 and 40 the pack is paid exactly once: 1000 - 340 = 660 coins and 20 hints.
    // At 0 the popup was left first, and at 5 and 9 the coins do not suffice, so the wallet must
    // equal the copy taken before.
    const bool isBought = delay != 0 && delay % 2 == 0;
    EXPECT_EQ(Wallet().ToString(), isBought ? "[CurrencySet: gold=660, hint=20]" : before.ToString());
    // Depending on the delay a popup, the reward screen or the shop may still be open, so up to
    // two more back keys are allowed. The assertions then stop the test if the next round would
    // not start at home with working input.
    for (int open = 0; open < 2 && Stack() != AtHome; ++open) Back();
    ASSERT_EQ(Stack(), AtHome);
    ASSERT_TRUE(Screens().CurrentScreen()->InteractionsEnabled());
    EXPECT_EQ(Coins(), FormatAmount(Wallet()["gold"]));
  }
  AllowRefusedBackKeys();
}

TEST_F(ShopTest, ATapOnAnItemWhileTheShopClosesLeavesNoPopupBehind) {
  Begin();
  for (const int delay : {0, 1, 2}) {
    Touch(kCoins);
    const Engine::Vec2 item = PlaceOf("hints");
    // The press hits the item while the shop is open, and the release comes 0 to 2 frames after
    // closing began. A click completed that late must not open the buy popup over home.
    Press(item);
    UIScreenManagerExtension::CloseScreenOf(*UIScreenManagerExtension::FindStacked<ShopController>());
    Frames(delay);
    Release(item);
    Settle();
    EXPECT_EQ(Stack(), AtHome) << delay;
  }
}

TEST_F(ShopTest, AKillDuringAPurchaseLeavesPriceAndGoodsTogetherOrNeither) {
  Begin();
  Touch(kCoins);
  Touch(PlaceOf("hints"));
  std::vector<Engine::Path> disks;
  // Copies the data folder as it is at that moment, as if the game had died there. Each copy is
  // numbered by those before it, so the names run killed0, killed1, killed2.
  const auto kill = [&](CurrencySet&) {
    disks.push_back(Folder / Format("killed{0}", disks.size()));
    CopyData(disks.back());
  };
  // Saved first, so that the folder holds the starting 200 coins and 3 hints and the early copies
  // have a full state to fall back to.
  Get<GameDataLoader>().SaveModelLocally();
  Wallet().Modified += kill;  // between price and goods, and after both
  Tap("buy_popup/Panel/Buy");
  kill(Wallet());  // a purchase is saved at once
  // The handler refers to locals of this test, so it must go before the wallet changes again.
  Wallet().Modified.Clear();

  std::string found;
  for (const Engine::Path& disk : disks) {
    Quit();
    Options.Data = disk;
    Load();
    found += Format("{0}/{1} ", Wallet()["gold"], Wallet()["hint"]);
  }
  // The copies made during the two changes still hold the old state, 200 coins and 3 hints. The
  // one after the tap holds both halves, 200 - 65 = 135 and 3 + 3 = 6. A mixture such as 135/3
  // would mean that a save fell between price and goods.
  EXPECT_EQ(found, "200/3 200/3 135/6 ");
}

TEST_F(ShopTest, EachItemShowsItsGoodsWheneverItsCategoryIsOpened) {
  Begin();
  Touch(kCoins);
  std::map<std::string, std::string> goods;
  for (const int time : {1, 2, 3}) {
    for (const std::size_t category : {0, 1, 2}) {
      TouchCategory(category);
      Keep(Format("shop_category{0}_time{1}", category, time));
      for (ShopItemView* item : Find("ShopScreen").GetComponentsInChildren<ShopItemView>()) {
        std::string shown;
        for (const Engine::Label* amount :
             item->Transform().Find("Card/Goods")->Host().GetComponentsInChildren<Engine::Label>()) {
          shown += amount->Text() + " ";
        }
        // The first sight of an item stores its text, and emplace leaves that entry alone later.
        // Thus the second and third visit to a category are compared with the first, which shows
        // views that are filled with stale or doubled amounts on reuse.
        const std::string& before = goods.emplace(item->ItemConfig().Id, shown).first->second;
        EXPECT_EQ(shown, before) << item->ItemConfig().Id << ", time " << time;
      }
    }
  }
  const std::string times = Localized("shop_amount_prefix");
  EXPECT_EQ(goods["mixed_pack"], times + "10 " + times + "3 " + times + "12 ");
}

TEST_F(ShopTest, TheWheelScrollsAsFarInQuickStepsAsInSlowOnes) {
  Begin();
  Touch(kCoins);
  const Engine::RectTransform& content = *Find<ShopLisko>("ShopScreen/Column/List").Content();
  Engine::Input& input = Engine::Input::Get();
  input.MouseMove(Middle("ShopScreen/Column/List"));
  const auto scroll = [&](float way, int framesBetween) {
    const float from = content.AnchoredPosition().Y;
    for (int step = 0; step < 10; ++step) {
      input.MouseWheel({0, way});
      Frames(framesBetween);
    }
    return content.AnchoredPosition().Y - from;
  };
  const float slow = scroll(-0.05f, 3);
  EXPECT_GT(slow, 30);
  // The second run takes the ten steps back with one frame between them instead of three. It has
  // to undo the slow run to within 0.01, so no step may be swallowed while the last one is still
  // moving the list.
  EXPECT_NEAR(scroll(0.05f, 1), -slow, 0.01);
}

TEST_F(ShopTest, ANewPlayersEnergyIsFull) {
  Load();
  EXPECT_EQ((*Get<IEnergySetProvider>().Energy())[EnergyReference("energy")]->TotalTicks(0), 5);
}

TEST_F(ShopTest, TheTopBarFollowsItsScreenAndItsCounterCatchesUpWhenTheLevelEndGoes) {
  const auto open = [this](const char* activator) {
    // The doubled braces are literal ones for Format; only {0} is replaced, by the JSON text of
    // the activator.
    const auto screen = Engine::ReadTemplate(
        "screen", Engine::Json::Parse(Format(R"({{"use": "ui/screen", "TopBarActivator": {0}}})", activator)));
    Screens().PushAndShow(screen->GetComponent<UIScreen>());
    Settle();
  };
  const auto bar = [this] {
    // The bar and the screens are siblings, and the higher index is drawn later, so this
    // comparison tells which one covers the other.
    const bool isInFront =
        Find("top_bar").Transform().SiblingIndex() > Screens().CurrentScreen()->Transform().SiblingIndex();
    const std::string title = TextOf("top_bar/Column/Bar/Title");
    return Format("{0}{1}{2}", isInFront ? "front" : "behind", Find(kBack).IsActive() ? ", back" : "",
                  title.empty() ? "" : ", " + title);
  };
  Begin();
  Get<GameModeManager>().GameMode()->CheatJumpLevel(8);
  const int level = Get<GameModeManager>().GameMode()->CurrentLevel();
  open(R"({"showButtonBack": true})");
  EXPECT_EQ(bar(), "front, back, " + Localized("hud_level", {level}));
  Keep("top_bar");
  open(R"({"active": false, "hideTitle": true})");
  EXPECT_EQ(bar(), "behind");

  // Cuts the counter off from the wallet, so the 50 coins added next stay unseen: it shows 200
  // until the level end is popped and then catches up to 250.
  TopBarScreenController::Find()->UnsubscribleGoldChangeUI();
  Wallet().Add(CurrencyValue("gold", 50));
  open(R"({"isLevelEnd": true})");
  // A level end names the level just won, one below the current one.
  EXPECT_EQ(bar(), "front, " + Localized("hud_level", {level - 1}));
  Pass(1.5);
  EXPECT_EQ(Coins(), "200");
  Screens().Pop();
  Pass(0.8);
  EXPECT_EQ(Coins(), "250");

  const std::size_t subscribers = Wallet().Modified.Handlers().size();
  TopBarScreenController::Find()->SubscribleGoldChangeUI();
  // The bar is listening again by now, so a further call must not add a second handler, which
  // would count every change twice.
  EXPECT_EQ(Wallet().Modified.Handlers().size(), subscribers);
}

/// What the game itself sells: content/gamedata/shop/.
struct ShopContentTest : ShopTest {
  // Leaves out the base class's replacement on purpose of the test: the prices under test here are
  // those the game ships.
  void SetUp() override { HasShippedNumbers = true; }
};

TEST_F(ShopContentTest, EachModeSellsWhatItCanUseCheaperThanTheBoardDoes) {
  const struct {
    const char* Mode;
    std::string File, Boosts;
  } shops[] = {{"CROSSWORD_CROSSED", "boards", "hint"},
               {"STACKS", "stacks", "hint bolt shuffle"},
               {"SEARCH", "search", "hint bolt"},
               {"STACKS_CROSSED", "stacks_crossed", "hint shuffle"}};
  for (const auto& [mode, file, boosts] : shops) {
    SCOPED_TRACE("content/gamedata/shop/" + file + ".json");
    Options.Mode = mode;
    Begin();
    Touch(kCoins);  // a flawed item is an error in the log
    const auto priceOf = [](const ShopItemConfig* item) {
      return dynamic_cast<CurrencyCost&>(*item->Transaction->Cost()).Value.Amount;
    };
    const std::vector<ShopItemConfig*> items = Shop().Items();
    for (const ShopItemConfig* item : items) {
      SCOPED_TRACE(item->Id);
      EXPECT_NE(item->Title, "") << "it has no title";
      std::int64_t onTheBoard = 0;
      // Adds up what the same boosts cost one by one on the board. Were a hint 30 coins there, an
      // item with ten of them would count 300 and have to cost less than that. A reward or cost
      // that is no currency makes the cast throw and fails the test.
      for (const auto& reward : RewardUtility::FlattenRewards({item->Transaction->Reward()})) {
        const CurrencyValue& value = dynamic_cast<CurrencyReward&>(*reward).Value;
        const std::string& boost = value.Currency.Id();
        ASSERT_NE(boosts.find(boost), std::string::npos) << "who buys here cannot use a " << boost;
        const std::string price = Format("boost_{0}_price", boost);
        onTheBoard += value.Amount * Get<GameDataProxy>().Config()->GetBoosterGlobal(price).ToInt();
      }
      EXPECT_LT(priceOf(item), onTheBoard) << "the same boosts are no dearer on the board: config/boosts.json";
      if (file == "search") {
        EXPECT_LE(priceOf(item), Wallet()["gold"]) << "no player can ever pay that: these levels pay no coins";
      }
      if (item->Offer && item->Offer->ShowOldCost) {
        EXPECT_LE(item->Offer->OldCurrencyCost, onTheBoard) << "the old price promises more than is saved";
      }
    }
    const std::int64_t gold = Wallet()["gold"];
    // Buys the cheapest item with the coins a new player starts with. If even that is refused, the
    // gold does not fall and the check fails.
    Buy((*std::ranges::min_element(items, {}, priceOf))->Id);
    EXPECT_LT(Wallet()["gold"], gold) << "a new player can afford nothing: gamedata/game_model.json";
    Quit();
    // Without its data folder the next mode starts with a new player again, and not with the
    // boosts and the emptier purse of this one.
    std::filesystem::remove_all(Options.Data);
  }
}

// The prefix makes GoogleTest skip it unless disabled tests are asked for. It checks no numbers;
// it stretches titles, prices and amounts to see whether they fit, and Keep needs its environment
// variable here too.
TEST_F(ShopContentTest, DISABLED_PicturesOfTheLargestShopWithLongTitlesAndAmounts) {
  Options.Mode = "STACKS";
  Begin();
  Wallet().Assign({{"gold", 8'888'888}, {"hint", 1'234'567}});
  for (ShopItemConfig* item : Shop().Items()) {
    item->Title = "The Professor's Wonderful Cabinet of Curiosities";
    if (item->Offer) item->Offer->ShowFallingCurrencies = true;
    dynamic_cast<CurrencyCost&>(*item->Transaction->Cost()).Value.Amount = 1'250'000;
    dynamic_cast<CurrencyReward&>(*RewardUtility::FlattenRewards({item->Transaction->Reward()})[0]).Value.Amount =
        2'500'000;
  }
  Touch(kCoins);
  Pass(1.5);
  Keep("long_shop");
  // The end is asked for twice with a frame between, so the second call works on the list as that
  // frame has left it.
  Find<ShopLisko>("ShopScreen/Column/List").SetScrollPosition(1);
  Frames();
  Find<ShopLisko>("ShopScreen/Column/List").SetScrollPosition(1);
  Keep("long_packs");
  Touch(PlaceOf(Shop().Items().back()->Id));
  Keep("long_buy");
  Touch("buy_popup/Panel/Buy");
  Pass(0.3);
  Keep("long_card");
  Touch("rewards_received");
  Pass(0.6);
  Keep("long_received");
}

}  // namespace
}  // namespace Zelkin
