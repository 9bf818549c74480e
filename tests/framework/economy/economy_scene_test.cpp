// The HUD, energy and the shop in the scene of scene/, which has the pieces that the game does not use.
#include "engine/files/resources.h"
#include "engine/frame/clock.h"
#include "engine/motion/timeline/timeline_director.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"
#include "framework/backend/events/empty_event_tracker.h"
#include "framework/economy/feedback/feedback_events.h"
#include "framework/economy/feedback/particle_feedback_service.h"
#include "framework/economy/hud/counters/player_portrait_view.h"
#include "framework/economy/hud/hud_animation.h"
#include "framework/economy/hud/hud_config.h"
#include "framework/economy/hud/hud_element.h"
#include "framework/economy/hud/static_hud_controller.h"
#include "framework/economy/operations/dispatchers.h"
#include "framework/economy/rewards/feedback_displayers.h"
#include "framework/economy/rewards/pending_rewards_manager.h"
#include "framework/economy/rewards/rewards_received_screen_controller.h"
#include "framework/economy/shop/purchase_control.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/economy/shop/shop_lisko.h"
#include "framework/economy/views/currency_views.h"
#include "framework/economy/views/economy_item_view_config.h"
#include "framework/extras/economy/player_level_view.h"
#include "framework/ui/messages/stacked_messages_service.h"
#include "framework/util/time/time_utils.h"
#include "tests/framework/economy/test_player.h"
#include "tests/support/framework/screen_test.h"

namespace Veltrane {
namespace {

using Engine::Format;

// Builds a T from the same JSON text that the content files use. The cast gives null when the text
// makes an object that is not a T, so a slip in a test's JSON shows up as a null pointer here.
template <class T>
std::shared_ptr<T> Designed(const std::string& text) {
  return std::dynamic_pointer_cast<T>(Engine::ContentReader().Create(Engine::Type::Of<T>(), Engine::Json::Parse(text)));
}

/// Everything else that a game would bind, and a notebook of what the economy tells it.
struct TestGame : EmptyEventTracker,
                  IInstaller,
                  IHudCurrencyConfigProvider,
                  IHudConfigProvider,
                  IEconomyItemViewConfigProvider,
                  IShopConfigProvider,
                  IHudLevelDataProvider,
                  IHudLevelData,
                  IHudPortraitProvider,
                  IStackedMessagesService {
  // One entry serves both the HUD's currency list and the lookup of item views. Both bases ask for
  // an id and an icon, and these overrides answer for both from the item view's data.
  struct Look : EconomyItemViewConfig, IHudCurrencyConfig {
    std::string GetId() const override { return Id(); }
    std::shared_ptr<Engine::Sprite> Icon() const override { return EconomyItemViewConfig::Icon(); }
  };

  // Runs within each Boot. It appends to Looks, so Start clears the vector first; otherwise a
  // second boot would add three more entries and could move those that HudCurrencies has handed
  // out pointers to.
  void InstallBindings(IBindingContainer& container) override {
    for (const char* look : {R"(["gold", "Coins", "", "icons/coin"])", R"(["hint", "Hints", "", "icons/hint"])",
                             R"(["gem", "Gems", "", "icons/gift"])"}) {
      // The reference is good only until the next emplace_back, which may move the elements, so
      // the entry is read in full before the loop goes on.
      EconomyItemViewConfig& config = Looks.emplace_back();
      Engine::ContentReader().Read(Engine::Type::Of<EconomyItemViewConfig>(), &config, Engine::Json::Parse(look));
    }
    BindAs<IEventTracker, IHudCurrencyConfigProvider, IHudConfigProvider, IEconomyItemViewConfigProvider,
           IShopConfigProvider, IStackedMessagesService>(container);
    // Without a profile nobody answers for level and portrait, and the HUD has to cope. A test
    // must clear HasProfile before Start, since the flag is read only here.
    if (HasProfile) BindAs<IHudLevelDataProvider, IHudPortraitProvider>(container);
  }
  // Binds this one object under each of the listed interfaces, by a fold over the comma operator.
  template <class... Services>
  void BindAs(IBindingContainer& container) {
    (Bind<Services>(container).ToInstance(this), ...);
  }

  // The order is gold, hint, gem, and generated counters appear in it. The indices need the three
  // entries that InstallBindings adds.
  std::vector<IHudCurrencyConfig*> HudCurrencies() override { return {&Looks[0], &Looks[1], &Looks[2]}; }
  IEconomyItemViewConfig* GetViewConfig(const std::string& id) override {
    // The lookup yields the currency side of a Look, and the view config is its other base, so
    // this has to be a cast at run time across the object. A null result stays null.
    return dynamic_cast<Look*>(FindById(HudCurrencies(), id));
  }
  IHudConfig* Hud() override { return Effects.get(); }
  IShopConfig* Shop() override { return Goods.get(); }
  const IHudLevelData* LevelData() override { return this; }
  // The whole part of Experience is the level and the rest is the progress: 5.25 is level 5 with
  // the bar at 0.25.
  int Level() const override { return static_cast<int>(Experience); }
  float LevelProgress() const override { return Experience - static_cast<float>(Level()); }
  std::shared_ptr<Engine::Sprite> Portrait() override { return Engine::Sprite::Named(Face); }

  void TrackResource(const ResourceOperation& op) override {
    // A purchase for 30 gold reads "coins -30 lost 0 by shop/refill; ". Tests compare these notes
    // as one string, so they check the order of events along with their content.
    Notes += Format("{0} {1} lost {2} by {3}/{4}; ", op.ResourceName, op.Amount, op.LostAmount, op.Category, op.ItemId);
  }
  void ShowMessage(const std::string& text) override { Notes += text + "; "; }
  void ShowWarningMessage(const std::string& text) override { ShowMessage("warning: " + text); }
  // Only plain texts are noted; a message that comes as an object leaves no trace in Notes.
  void ShowMessage(std::shared_ptr<const StackedMessage>) override {}
  void ClearMessages() override {}

  std::vector<Look> Looks;
  std::shared_ptr<HudConfig> Effects;
  std::shared_ptr<ShopConfig> Goods;
  bool HasProfile = true;
  float Experience = 3.5f;
  std::string Face = "portraits/portrait-1";
  std::string Notes;
};

/// Shows a reward without end.
struct LastingDisplayer : TypeRewardFeedbackDisplayer<EnergyReward> {
  // The task ends when the test calls SetResult on End, which lets a test hold one reward's
  // display open while others go on.
  Engine::Task<> DisplayTyped(const EnergyReward&, Engine::Ref<Engine::Transform>, std::string) override {
    return End.Task();
  }
  Engine::TaskSource<> End;
};

std::string Gives(std::int64_t amount, const char* currency, const char* behaviour = "AllowOverflow") {
  // Doubled braces come out as single ones. Gives(5, "gold") is {"class": "CurrencyReward",
  // "Value": [5, "gold"], "OperationBehaviour": "AllowOverflow"}.
  return Format(R"({{"class": "CurrencyReward", "Value": [{0}, "{1}"], "OperationBehaviour": "{2}"}})", amount,
                currency, behaviour);
}
/// Free at a price of 0.
std::string Item(const std::string& id, std::int64_t price, const std::string& reward) {
  // Only 0 means no cost. A negative price still makes a cost, which is how a test offers a flawed
  // item at -5.
  const std::string cost = price ? Format(R"({{"class": "CurrencyCost", "Value": [{0}, "gold"]}})", price) : "null";
  // The text ends with a comma so that items can be joined with a plain +. The list therefore ends
  // in a comma too, and the parser has to accept that.
  return Format(R"({{"Id": "{0}", "Title": "{0}", "RewardSprite": "shop/hints_medium",
    "Transaction": {{"class": "GenericTransaction", "_cost": {1}, "_reward": {2}}}}},)",
                id, cost, reward);
}
// Takes the joined texts of Item and, like them, ends with a comma, so that categories can be
// joined for Sell.
std::string Category(const std::string& name, const char* type, const std::string& items) {
  return Format(R"({{"Name": "{0}", "PrefabType": "{1}", "Items": [{2}]}},)", name, type, items);
}

// The constructor prepares the content and the player, and Start boots the services. What is read
// during the boot, such as HasProfile or the energy configuration, must be changed between the
// two; Goods may also change later, and an open shop takes it over on UpdateItems.
class EconomySceneTest : public Testing::ScreenTest {
 protected:
  EconomySceneTest() {
    namespace fs = std::filesystem;
    const fs::path content = Engine::Paths::Content();
    fs::copy(content, Folder / "content", fs::copy_options::recursive);
    // Lays the test scene over the copy of the game's content. This copy does not overwrite, so it
    // throws if a scene file has the same relative path as a content file.
    fs::copy(content / "../tests/framework/economy/scene", Folder / "content", fs::copy_options::recursive);
    Engine::Paths::SetContent(Folder / "content");
    // The content folder has just changed, so the resources are read anew before the first sprite
    // is looked up by name.
    Engine::Resources::Get().Refresh();
    Player->Life.Picture = Engine::Sprite::Named("icons/bolt");
    Player->Wallet = {{"gold", 100}};
  }

  void Start() {
    // Restart keeps the same Game, and Boot will have it install its bindings again.
    Game->Looks.clear();
    Boot({"installers/app_events", "installers/game_events", "installers/ui_identifiers", "installers/wait_screen",
          "installers/economy", "installers/economy_tracking", "installers/energy", "installers/energy_tracking",
          "installers/economy_components", "installers/hud", "installers/test_shop"},
         {Player, Game});
    // The HUD becomes a sibling of the screen manager instead of a screen, so it outlives the
    // screens that come and go and does not appear in Stack().
    Engine::Instantiate(*Engine::Resources::Get().Load<Engine::SceneObject>("test/hud"),
                        dynamic_cast<Engine::Component&>(Screens()).Transform().Parent());
    Frames();
    Open("test/lobby");
    // A list for the dispatcher of this boot. Assigning it drops what was registered before, so
    // Note must be called after Start, and again after a Restart.
    Heard = GameEventListenerList(&Get<IGameEventDispatcher>());
  }
  /// With nothing but the stored player, so many seconds later.
  void Restart(double seconds) {
    // Wallet and lives go through their stored text, as in a real save. It is taken before the
    // statics are reset and the player is replaced, and it is all that crosses over from the old
    // player; Game and its notes stay as they are.
    const std::string wallet = Engine::WriteRecord(Player->Wallet), lives = Engine::WriteRecord(Player->Lives);
    Services::ResetStatics();
    Engine::Clock::Advance(seconds);
    Player = std::make_shared<Testing::TestPlayer>();
    Engine::ReadRecord(Player->Wallet, wallet);
    Engine::ReadRecord(Player->Lives, lives);
    Start();
  }

  template <class T>
  static T& Get() {
    return *Services::Get().Resolve<T>();
  }
  template <class T>
  void Note(std::string text) {
    // The text is copied into the listener, while Game is reached through the fixture, so the note
    // goes to the current Notes.
    Heard.Register<T>([this, text](const T&) { Game->Notes += text + "; "; });
  }
  // Empties the notebook as it reads it, so each check sees only what came since the last one.
  std::string TakeNotes() { return std::exchange(Game->Notes, ""); }
  void TapAndSettle(const std::string& path) {
    Tap(path);
    Settle();
  }

  /// "3/5 59:59", or "7/5!" in the colour of a surplus
  std::string Energy() {
    const std::string text = TextOf("hud/Energy/Amount");
    // Takes the colour tags off the amount. In "<color=#000000FF>5</color>/5" the first part is
    // the "5" between the tags, and the second starts 8 characters after the closing tag begins,
    // which is its length, and is "/5". The green tag of a surplus is turned into "!".
    const std::size_t begin = text.find('>') + 1, end = text.find("</color>");
    return text.substr(begin, end - begin) + text.substr(end + 8) + (text.starts_with("<color=#008000FF>") ? "!" : "") +
           (Find("hud/Energy/Timer").IsActive() ? " " + TextOf("hud/Energy/Timer") : "");
  }
  void SpendEnergy(int ticks) {
    // Goes through the spender, as the game does, so the loss is tracked and the HUD hears of it.
    // The context "level" is what appears as the category in "level/life".
    const auto cost = std::make_shared<EnergyCost>("life", ticks);
    EXPECT_TRUE(Get<ICostSpender>().Spend(cost, std::make_shared<OperationContext>("level")).IsSuccess());
  }

  // Replaces the configuration only. A shop that is already open goes on showing the old one until
  // its UpdateItems is called.
  void Sell(const std::string& categories) {
    Game->Goods = Designed<ShopConfig>(R"({"_categories": [)" + categories + "]}");
  }
  void OpenShop(const std::string& categories, const char* screen = "screens/shop/shop_layout") {
    Sell(categories);
    Raise(ShowShop(screen));
    Settle();
  }
  static ShowShopEvent ShowShop(const char* screen) {
    ShowShopEvent event;
    event.ShopScreen = UIScreen::Load(screen);
    return event;
  }
  static void Raise(const IGameEvent& event) { Get<IGameEventDispatcher>().Raise(event); }
  std::vector<ShopItemView*> Items() { return Find("List").GetComponentsInChildren<ShopItemView>(); }
  // Finds the item among the views that the list has at the moment. It throws for an id without a
  // view, so a test has to scroll there first.
  Engine::Vec2 PlaceOf(const std::string& id) {
    for (ShopItemView* item : Items()) {
      if (item->ItemConfig().Id == id) return Middle(item->Host());
    }
    throw std::invalid_argument(id + " is not in view");
  }
  // Tapping an item opens the purchase popup, and its own button then makes the purchase.
  void Buy(const std::string& id) {
    Tap(PlaceOf(id));
    Settle();
    TapAndSettle("buy_popup/Panel/Buy");
  }
  // Joins the labels of the selected buttons, so two selected at once would show as a longer name
  // and none as an empty string.
  std::string Focus() {
    std::string names;
    for (auto* button : Find("Categories").GetComponentsInChildren<ShopScreenCategoryButtonController>()) {
      if (button->ButtonSelected()) names += button->Host().GetComponentInChildren<Engine::Label>()->Text();
    }
    return names;
  }

  std::shared_ptr<Testing::TestPlayer> Player = std::make_shared<Testing::TestPlayer>();
  std::shared_ptr<TestGame> Game = std::make_shared<TestGame>();
  // Declared after Game, so it is destroyed before it; the listeners write into Game's notes.
  GameEventListenerList Heard;
};

// Energy returns at one tick an hour. Spending and buying are tracked at once, while the counter
// on the HUD waits for the particles to land.
TEST_F(EconomySceneTest, EnergyIsSpentRegeneratesAcrossARestartAndIsBoughtAboveItsCap) {
  Start();
  EXPECT_EQ(Energy(), "5/5");
  SpendEnergy(3);
  EXPECT_EQ(Energy(), "2/5 60:00");
  EXPECT_EQ(TakeNotes(), "lives -3 lost 0 by level/life; ");

  Restart(3600 + 95);
  // 3695 seconds bring one tick, from 2 to 3, and leave 95 of the next hour used: 60:00 less 1:35
  // is 58:25. The last digit is left out because the boot itself takes some frames.
  EXPECT_EQ(Energy().substr(0, 8), "3/5 58:2");
  Note<HudEnergyFeedbackFinishedEvent>("landed");
  TapAndSettle("hud/Energy");
  EXPECT_EQ(TextOf("energy_popup/Panel/Title"), "PURCHASE ENERGY");
  KeepPicture("energy_popup");
  Tap("energy_popup/Panel/Buy");
  EXPECT_EQ(Energy().substr(0, 3), "3/5") << "it waits for its particles";
  Pass(2);
  // The refill of 3 on top of 3 goes over the cap of 5, and at or above the cap no timer runs.
  EXPECT_EQ(Energy(), "6/5!");
  EXPECT_EQ(TakeNotes(), "coins -30 lost 0 by shop/refill; lives 3 lost 0 by shop/refill; landed; ");
}

TEST_F(EconomySceneTest, EnergyThatDiscardsItsOverflowIsRefusedWhenFull) {
  Start();
  // The reward is changed in place within the shop item that the popup sells, so both purchases
  // below use the new mode.
  auto& refill = dynamic_cast<EnergyReward&>(*Get<IEnergyItemProvider>().EnergyShopItem().Transaction->Reward());
  refill.Mode = AddTicksMode::CapNormalAndDiscardOverflow;
  SpendEnergy(1);
  for (int purchase = 0; purchase < 2; ++purchase) {
    TapAndSettle("hud/Energy");
    Tap("energy_popup/Panel/Buy");
    Pass(1.6);
  }
  // From 4 of 5 the refill of 3 adds 1 and loses 2. The second try finds the energy full and is
  // refused with a message before anything is paid, so the gold stops at 100 - 30 = 70.
  EXPECT_EQ(TakeNotes(),
            "lives -1 lost 0 by level/life; coins -30 lost 0 by shop/refill; lives 1 lost 2 by shop/refill; "
            "Energy is already maxed out!; ");
  EXPECT_EQ(Energy(), "5/5");
  EXPECT_EQ(Player->Wallet["gold"], 70);
}

TEST_F(EconomySceneTest, TheEnergyCounterNeverCountsALossUpAndItsButtonStaysAlive) {
  Start();
  // 5 - 4 leaves 1, three hours bring it to 4, and the loss of 1 must read 3 at once, without any
  // counting.
  SpendEnergy(4);
  Engine::Clock::Advance(3 * 3600);
  Pass(1.1);
  SpendEnergy(1);
  EXPECT_EQ(Energy().substr(0, 3), "3/5");

  (void)Get<IRewardGranter>().Grant(std::make_shared<EnergyReward>("life", 2), nullptr);
  TapAndSettle("hud/Energy");
  EXPECT_EQ(Stack(), "lobby") << "a gain is being counted";
  SpendEnergy(1);
  // Changes the stored energy behind the HUD's back: 5 - 1 - 2 = 2. Nothing announces it, so the
  // counter has to find it out by itself within the pause.
  Player->Lives[EnergyReference("life")]->AdjustTicks(TimeUtils::Timestamp(), -2, 0);
  Pass(1.1);
  EXPECT_EQ(Energy().substr(0, 3), "2/5") << "though nobody was notified";
  // Two taps in a row must still open only one popup.
  Tap("hud/Energy");
  TapAndSettle("hud/Energy");
  EXPECT_EQ(Stack(), "lobby energy_popup");
}

TEST_F(EconomySceneTest, WhatHasNoConfigurationOrProviderStaysEmptyAndStored) {
  // Set before Start, because the services read the player while booting. Neither "life", with its
  // interval of 0, nor "retired", which has no configuration, can be counted.
  Player->Life.Interval = 0;
  Player->Lives = EnergySet({{"life", 99, 2}, {"retired", 7, 1}});
  const EnergySet stored = Player->Lives;
  Game->HasProfile = false;
  Start();
  EXPECT_EQ(Energy(), "0/5");
  EXPECT_EQ(Player->Lives[EnergyReference("retired")]->TotalTicks(0), 0);
  EXPECT_TRUE(Get<IRewardGranter>().Grant(std::make_shared<EnergyReward>("life", 1), nullptr).Failure());
  // Reading shows 0 and granting fails, yet the stored entries are as they were, so a
  // configuration that comes back would find them again.
  EXPECT_EQ(Player->Lives, stored);

  Raise(ExperienceRewardEvent(5, &Find("lobby").Transform(), true));
  Pass(1.1);
  EXPECT_EQ(TextOf("hud/Level/Number"), "");
  EXPECT_FALSE(Find<Engine::Image>("hud/Portrait").IsEnabled());
}

TEST_F(EconomySceneTest, EachCurrencyIsTrackedUnderItsOwnNameAndKeepsItsSign) {
  Player->Wallet.Set("gem", 80);
  Start();
  // The gems go from 80 to their cap of 100, which makes 20 gained and 30 lost. The gold is more
  // than a 32-bit int holds, and the tracked amount stops at 2147483647 instead of wrapping round
  // to a negative number.
  const auto reward = std::make_shared<CurrencySetReward>(CurrencySet{{"gem", 50}, {"gold", 3'000'000'000}},
                                                          CurrencyOperationBehaviour::CapAndDiscardOverflow);
  (void)Get<IRewardGranter>().Grant(reward, std::make_shared<OperationContext>("quest"));
  EXPECT_EQ(TakeNotes(), "Gems 20 lost 30 by quest/gem; coins 2147483647 lost 0 by quest/gold; ");
}

TEST_F(EconomySceneTest, EachScreenGetsTheCountersThatItWants) {
  // Lets the short animations finish, then names the visible counters in the order of the list. It
  // also checks that alpha and raycasts agree, so that a hidden counter does not catch taps and a
  // visible one does.
  const auto shown = [this] {
    Pass(0.2);
    std::string names;
    for (const char* name : {"Level", "Energy", "Gold", "Gems", "Gift"}) {
      const auto& group = Find<Engine::CanvasGroup>(std::string("hud/") + name);
      EXPECT_EQ(group.Alpha, group.BlocksRaycasts ? 1 : 0) << name;
      if (group.BlocksRaycasts) names += name;
    }
    return names;
  };
  Start();
  EXPECT_EQ(shown(), "LevelEnergyGold");
  KeepPicture("static_hud");
  Open("test/armory");
  EXPECT_EQ(shown(), "GoldGems");
  // Plays the entrance again on a counter that is already visible, so that HideAll below comes
  // upon an animation under way.
  Find<Engine::TimelineDirector>("hud/Gems/In").Play();
  Frames(2);
  EXPECT_LT(Find<Engine::CanvasGroup>("hud/Gems").Alpha, 1) << "it begins anew";
  Get<IStaticHudProvider>().StaticHudController()->HideAll();
  Frames(2);
  auto& hud = Find("hud");
  // Switching the HUD off and on interrupts the hiding. The counters must still end up hidden
  // rather than stuck half way.
  for (const bool isActive : {false, true}) hud.SetActive(isActive);  // while its elements move
  EXPECT_EQ(shown(), "");
  Get<IStaticHudProvider>().StaticHudController()->ResetViewsVisibility();
  TapAndSettle("armory/Panel/Close");
  EXPECT_EQ(shown(), "LevelEnergyGold");
  // Hiding by name outlasts the tap on the portrait below, which adds the gift but does not bring
  // the gold back.
  Get<IHudElementProvider>().Hide(UIElementIdentifierReference("gold"), true);
  EXPECT_EQ(shown(), "LevelEnergy");
  Tap("hud/Portrait");
  EXPECT_EQ(shown(), "LevelEnergyGift");
  Find<HudElementAnimator>("hud/Gift").PlayHideAnimation(false);
  EXPECT_EQ(shown(), "LevelEnergy");
  Find<HudElementAnimator>("hud/Gift").PlayShowAnimation(false);
  EXPECT_EQ(shown(), "LevelEnergyGift");

  // The animator sits on an inactive object and so has not been initialised when the element is
  // shown; the element must be usable all the same.
  Open(Template("badges", R"({ "use": "ui/screen", "/New": { "HudElement": { "animator": "@Moves" },
      "/Moves": { "active": false, "HudElementAnimator": {} } } })"));
  EXPECT_TRUE(Find<Engine::CanvasGroup>("badges/New").BlocksRaycasts) << "though its animator has not woken";
}

TEST_F(EconomySceneTest, QueuedRewardsFlyToTheHudAndARefusedOneStaysQueued) {
  // Fills the gems to their cap, so that the pack with 5 more, which may not overflow, is refused.
  Player->Wallet.Set("gem", 100);
  Start();
  Note<ViewCurrencyRewardEvent>("shown");
  // Holds the energy reward's display open for the whole test, to show that the other rewards do
  // not wait for it. The list is given a raw pointer, so this variable has to stay alive.
  const auto lasting = std::make_shared<LastingDisplayer>();
  dynamic_cast<ListRewardFeedbackDisplayer&>(Get<IRewardFeedbackDisplayer>()).Add(lasting.get());
  auto& pending = Get<IPendingRewardsManager>();
  pending.AddPendingReward(std::make_shared<EnergyReward>("life", 1));
  pending.AddPendingReward(Designed<PackReward>(
      Format(R"({{"Rewards": [{0}, {1}]}})", Gives(1, "hint"), Gives(5, "gem", "PreventOverflow"))));
  pending.AddPendingReward(Designed<CurrencyReward>(Gives(1200, "gold")));
  pending.AddPendingExperience(40);
  // The profile already has the new level; the HUD counts from 3.5 up to it and must pass through
  // 3, 4 and 5.
  Game->Experience = 5.25f;
  pending.ConsumePendingRewards(&Find("lobby/Play").Transform());
  EXPECT_EQ(TakeProblems().size(), 1u);
  // The pack is granted as a whole or not at all: its hint would have fitted, yet the wallet holds
  // none.
  EXPECT_EQ(Player->Wallet.ToString(), "[CurrencySet: gold=1300, gem=100/100]");
  EXPECT_TRUE(TakeNotes().ends_with("coins 1200 lost 0 by /gold; shown; "));
  EXPECT_EQ(TextOf("floater"), "+1,200");

  std::string levels = TextOf("hud/Level/Number");
  bool hasGlowed = false;
  for (int frame = 0; frame < 180; ++frame, Frames()) {
    // Notes the number whenever it changes. Comparing the end of the string is enough while levels
    // have one digit.
    if (!levels.ends_with(TextOf("hud/Level/Number"))) levels += TextOf("hud/Level/Number");
    if (Find<Engine::Image>("hud/Gold/Icon").Material) hasGlowed = true;
  }
  EXPECT_EQ(levels, "345");
  EXPECT_TRUE(hasGlowed);
  EXPECT_FLOAT_EQ(Find<Engine::Slider>("hud/Level").Value(), 0.25f);
  EXPECT_EQ(TextOf("hud/Gold/Amount"), "1,300");
  EXPECT_FALSE(TryFind("floater") || TryFind("reward_coins"));

  // With room for the gems the pack that stayed in the queue goes through, hint included.
  Player->Wallet.Set("gem", 0);
  pending.ConsumePendingRewards(&Find("lobby/Play").Transform());
  EXPECT_FALSE(pending.HasPendingRewards());
  EXPECT_EQ(Player->Wallet["hint"], 1);
  lasting->End.SetResult();  // or what waits for it would leak
}

TEST_F(EconomySceneTest, PlayButtonPortraitCostsAndTaggedFeedback) {
  Start();
  Note<GameStartEvent>("start");
  Note<HudPortraitClickedEvent>("portrait");
  Note<HudCurrencyFeedbackFinishedEvent>("paid");
  Tap("lobby/Play");
  Tap("hud/Portrait");
  // The portrait is looked up again only when the profile says that it has changed, so the event
  // must follow the new name.
  Game->Face = "portraits/portrait-2";
  Game->UserProfileChanged.Raise();
  EXPECT_EQ(Find<Engine::Image>("hud/Portrait").Sprite, Game->Portrait());

  Raise(ExpendEnergyEvent(std::make_shared<EnergyCost>("life", 1)));
  EXPECT_EQ(TextOf("lobby/Play/Face/floater(Clone)"), "-1");
  Raise(ViewCurrencyCostEvent(CurrencyCost({"gold", 50}), &Find("lobby/Play").Transform()));
  EXPECT_EQ(TextOf("hud/Gold/Icon/floater(Clone)"), "-50");
  int arrived = 0;
  Find<ParticleAttractor>("cost_coins").OnParticleReachedEnd += [&] { ++arrived; };

  const CurrencyReward hints({"hint", 2});
  const Vector3PositionProvider start;
  Find<RewardCurrencyView>("lobby/Prize").Load(hints);
  // The feedback goes by the tag "prize", under which the view was loaded, and loading it once
  // allows it once.
  EXPECT_TRUE(Get<IParticleFeedbackService>().RequestFeedback(hints, {"prize"}, start));
  EXPECT_FALSE(Get<IParticleFeedbackService>().RequestFeedback(hints, {"prize"}, start)) << "one load, one feedback";
  Pass(2);
  EXPECT_EQ(arrived, 3);
  EXPECT_FALSE(Find("lobby/Unlock").IsActive()) << "the tagged particles arrived";
  // "paid" comes once, for the gold that was spent; the tagged hints do not count as a payment on
  // the HUD.
  EXPECT_EQ(TakeNotes(), "start; portrait; paid; ");

  Note<HudEnergyFeedbackFinishedEvent>("spent");
  Raise(EnergyCostEvent(2, &Find("lobby/Play").Transform()));
  Pass(2);
  EXPECT_EQ(TakeNotes(), "spent; ");
}

TEST_F(EconomySceneTest, RewardCardsCanWaitForATapEach) {
  Start();
  const RewardList rewards{std::make_shared<CurrencyReward>(CurrencyValue("gold", 5)),
                           std::make_shared<CurrencyReward>(CurrencyValue("hint", 2))};
  const auto* screen = Template("cards", R"({ "use": "economy/rewards_received",
      "RewardsReceivedScreenController": { "presentationFlowType": "UserInteraction" } })");
  // Init hands over the rewards while the screen is being opened, together with the place that
  // they come from.
  Open(screen, [&](UIScreen& cards) {
    cards.Host().GetComponent<RewardsReceivedScreenController>()->Init(rewards, &Find("lobby/Play").Transform());
  });
  for (std::size_t card = 0; card < rewards.size(); ++card) {
    // Three seconds pass without a second card, so it is the tap that moves on. After the last
    // card one more tap closes the screen.
    Pass(3);
    EXPECT_EQ(Find("cards/Column/Cards").Transform().Children().size(), 1u);
    Tap("cards/Column");
  }
  Pass(1);
  EXPECT_TRUE(Find("cards/Column/Cards").Transform().Children().empty());
  TapAndSettle("cards/Column");
  EXPECT_FALSE(TryFind("cards"));
}

TEST_F(EconomySceneTest, ATapSkipsRewardCardsThatComeByThemselves) {
  Start();
  const RewardList rewards{std::make_shared<CurrencyReward>(CurrencyValue("gold", 5)),
                           std::make_shared<CurrencyReward>(CurrencyValue("hint", 2))};
  Open("economy/rewards_received", [&](UIScreen& cards) {
    cards.Host().GetComponent<RewardsReceivedScreenController>()->Init(rewards, &Find("lobby/Play").Transform());
  });
  // Here the flow is the screen's own, which does not wait for taps. One tap clears both cards,
  // and the next closes the screen.
  TapAndSettle("rewards_received/Column");
  EXPECT_TRUE(Find("rewards_received/Column/Cards").Transform().Children().empty());
  Pass(1);
  TapAndSettle("rewards_received/Column");
  EXPECT_FALSE(TryFind("rewards_received"));
}

TEST_F(EconomySceneTest, TheHudHidesAndShowsAtOnceAndAListEntryShowsItsLatestReward) {
  Start();
  Get<IHudElementProvider>().HideAll(true);
  // Read with no frame in between, so the change must be complete when the call returns.
  EXPECT_EQ(Find<Engine::CanvasGroup>("hud/Gold").Alpha, 0);
  Get<IHudElementProvider>().ShowAll(true);
  EXPECT_EQ(Find<Engine::CanvasGroup>("hud/Gold").Alpha, 1);

  int ends = 0;
  auto& coming = Find<HudAnimation>("hud/Gift/In");
  // The callback has to survive the first run and be called again after the second.
  coming.EndAnimation = [&] { ++ends; };
  for (int play = 0; play < 2; ++play) {
    coming.PlayAnimation();
    Pass(0.2);
  }
  EXPECT_EQ(ends, 2);

  // The closing brace is added after the reward. The button's one click calls Init twice, with 5
  // and then 77, and the entry must keep a single view that shows the later reward.
  const std::string call = R"({ "call": "@/Entry/PackRewardListEntryView.Init", "with": )";
  Open(Template("list", R"({ "use": "ui/screen", "/Entry": { "EconomyItemViewPlaceholder": { "itemViewType": "inline" },
      "PackRewardListEntryView": { "rewardsItemViewsInjector": "@EconomyItemViewPlaceholder" } },
      "/Next": { "use": "ui/button", "Button": { "click": [)" +
                            call + Gives(5, "gold") + "}, " + call + Gives(77, "gold") + "}] } } }"));
  Tap("list/Next");
  ASSERT_EQ(Find("list/Entry").Transform().ChildCount(), 1u);
  EXPECT_NE(Find("list/Entry").GetComponentInChildren<Engine::Label>()->Text().find("77"), std::string::npos);
}

TEST_F(EconomySceneTest, AHudControllerMakesACounterForEverythingThatThePlayerHolds) {
  // Names a particle effect for hints alone. It is set before Start so that the configuration is
  // there when the services boot.
  Game->Effects = Designed<HudConfig>(R"({"_currencyRewardFeedbacks": {"hint": "effects/reward_hints"}})");
  Start();
  Open("test/generated_hud");
  Player->Wallet.Set("hint", 4);
  Raise(ViewCurrencyRewardEvent(CurrencyReward({"hint", 4}), &Find("lobby/Play").Transform(), "other"));
  EXPECT_TRUE(TryFind("reward_hints"));
  Pass(1.6);
  std::string amounts;
  for (const auto& counter : Find("generated_hud/Row").Transform().Children()) {
    amounts += counter->Find("Amount")->Host().GetComponent<Engine::Label>()->Text() + " ";
  }
  // Energy comes first, then gold 100, hint 4 and gem 0, in the order of HudCurrencies. Gems get a
  // counter although the wallet has none. The colour tags are still there because the label is
  // read directly.
  EXPECT_EQ(amounts, "<color=#000000FF>5</color>/5 100 4 0 ");
}

TEST_F(EconomySceneTest, BuyControlOnlyAsksAndItsPopupPassesTheWishOn) {
  Start();
  Heard.Register<ShowRequiredCurrencyEvent>([this](const auto& event) { Game->Notes += event.Currency.ToString(); });
  TapAndSettle("lobby/Unlock");
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(TextOf("insufficient_currency_popup/Panel/Title"), "Not enough gems");
  TapAndSettle("insufficient_currency_popup/Panel/Confirm");
  // The wish of 50 gems passes through the popup as an event; the control itself takes no step to
  // get them.
  EXPECT_EQ(TakeNotes(), "gem=50/100");

  Player->Wallet.Set("gem", 50);
  // With enough gems there is no popup, but nothing is taken from the wallet either: paying is
  // left to whoever listens to the control.
  TapAndSettle("lobby/Unlock");
  EXPECT_EQ(Stack(), "lobby");
  EXPECT_EQ(Player->Wallet["gem"], 50);
}

TEST_F(EconomySceneTest, APopupWithoutItsControlIsNeverSeen) {
  Start();
  int shown = 0;
  Screens().ShowScreen += [&](UIScreen&) { ++shown; };
  // This popup lacks the component that a purchase needs, and below it stands in for the rewards
  // screen as well. In both cases the screen must be dropped before it is shown, and the normal
  // popup must still open afterwards.
  Get<IPurchaseControl>().ShowPurchaseScreen(Get<IEnergyItemProvider>().EnergyShopItem(), {},
                                             UIScreen::Load("screens/shop/insufficient_currency_popup"));
  Settle();
  Get<PackFeedbackDisplayer>().RewardsReceivedScreenPrefab = UIScreen::Load("screens/shop/insufficient_currency_popup");
  (void)Get<IRewardFeedbackDisplayer>().DisplayFeedback(std::make_shared<PackReward>(), nullptr, "");
  Settle();
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(shown, 0);
  TapAndSettle("hud/Energy");
  EXPECT_EQ(Stack(), "lobby energy_popup");
}

TEST_F(EconomySceneTest, AShopThatCannotStartDoesNotBlockTheNextOne) {
  Start();
  // Sell has not been called, so there is no shop configuration. Two requests give one screen and
  // one problem, and once that screen is gone a shop with goods opens as usual.
  Raise(ShowShop("screens/shop/shop_layout"));
  Raise(ShowShop("screens/shop/shop_layout"));
  Settle();
  EXPECT_EQ(Stack(), "lobby shop_layout");
  EXPECT_EQ(TakeProblems().size(), 1u);
  Screens().Pop();
  Settle();
  OpenShop(Category("A", "Normal", Item("a", 1, Gives(1, "hint"))));
  EXPECT_EQ(Items().size(), 1u);
}

TEST_F(EconomySceneTest, FlawedItemsAreNotOfferedAFreeOneIsFreeAndARefusalCostsNothing) {
  Player->Wallet.Set("gem", 100);
  Start();
  OpenShop(
      Category("Flawed", "Pack",
               R"({"Id": "bare"},)" + Item("unknown", 5, Gives(1, "ruby")) + Item("negative", -5, Gives(1, "hint"))) +
      Category("Good", "Normal",
               Item("", 5, Gives(1, "hint")) + Item("free", 0, Gives(2, "hint")) + Item("free", 5, Gives(1, "hint")) +
                   Item("capped", 5, Gives(1, "gem", "PreventOverflow"))));
  // One problem each for the item without a transaction, the unknown currency, the negative price,
  // the empty id and the second "free". That empties the first category, so the focus starts on
  // "Good" with two items.
  EXPECT_EQ(TakeProblems().size(), 5u);
  EXPECT_EQ(Focus(), "Good");
  EXPECT_EQ(Items().size(), 2u);
  KeepPicture("shop_free");
  Buy("free");
  Buy("capped");
  // The first "free" is the one that counts: it gives 2 hints and takes no gold. The capped item
  // is refused because the gems are full, and its price of 5 is not taken.
  EXPECT_EQ(TakeNotes(), "Hints 2 lost 0 by shop/free; warning: Purchase failed!; ");
  EXPECT_EQ(Player->Wallet["gold"], 100);
}

TEST_F(EconomySceneTest, TheShopScrollsToTheSmallestItemThatIsEnoughAndTheFocusFollowsTheList) {
  std::string categories;
  // Each size makes a category of three items, so c400 sells 400, 401 and 402 gold. The sizes are
  // out of order on purpose for the search, which must not take the first item that is large
  // enough.
  for (const int size : {1000, 30, 20, 10, 400, 5, 200, 1}) {
    std::string items;
    for (const int more : {0, 1, 2}) items += Item(Format("{0}", size + more), 1, Gives(size + more, "gold"));
    categories += Category(Format("c{0}", size), "Normal", items);
  }
  Start();
  // The player holds 100 of the 502 gold, so 402 are missing and the item "402" is just enough.
  // The event comes before the shop is open, and the wish has to be kept until then.
  Raise(ShowMinimumSufficientShopItemEvent({"gold", 502}));
  OpenShop(categories);
  Pass(1);
  EXPECT_EQ(Focus(), "c400");
  EXPECT_NEAR(PlaceOf("402").Y, Middle("List").Y, 2);

  for (int swipe = 0; swipe < 12; ++swipe) Drag(Middle("List"), Middle("List") + Engine::Vec2{0, 150}, 5);
  Pass(1);
  const std::string oneEnd = Focus();
  for (int swipe = 0; swipe < 16; ++swipe) Drag(Middle("List"), Middle("List") - Engine::Vec2{0, 150}, 5);
  Pass(1);
  EXPECT_EQ(oneEnd + Focus(), "c1c1000");

  int arrivals = 0;
  auto& shop = *UIScreenManagerExtension::GetStackedComponent<ShopController>(&Screens());
  // The callback comes for an unknown id too, so a caller that waits for it is not left hanging;
  // the unknown id is reported as a problem.
  for (const char* id : {"6", "unknown"}) shop.GoToItemWithId(id, [&] { ++arrivals; });
  Pass(1);
  EXPECT_EQ(arrivals, 2);
  EXPECT_EQ(Focus(), "c5");
  EXPECT_EQ(TakeProblems().size(), 1u);

  const float resting = PlaceOf("6").Y;
  shop.SetLiskoDragEnabled(false);
  Drag(Middle("List"), Middle("List") - Engine::Vec2{0, 150}, 5);
  // An update with the same goods must not move the list either.
  shop.UpdateItems();
  Pass(1);
  EXPECT_NEAR(PlaceOf("6").Y, resting, 1);
  shop.SetLiskoDragEnabled(true);
  Drag(Middle("List"), Middle("List") - Engine::Vec2{0, 40}, 20);
  EXPECT_LT(PlaceOf("6").Y, resting - 10);

  auto& list = Find<ShopLisko>("List");
  // Taken straight after the drag, with no frame in between, while the list is still gliding. The
  // update below must leave both speed and position alone.
  const Engine::Vec2 velocity = list.Velocity();
  const double place = list.ScrollPosition();
  EXPECT_NE(velocity, Engine::Vec2());
  for (const int size : {6, 7}) {
    const std::string item = Item(Format("{0}", size), 1, Gives(size, "gold"));
    // Item makes the same text for the same arguments, so it can be found and cut out again.
    // Category 5 is c5, which is left with its item "5".
    categories.erase(categories.find(item), item.size());
  }
  Sell(categories);
  shop.UpdateItems();
  EXPECT_EQ(list.Data()[5].Items.size(), 1u);
  EXPECT_EQ(list.Velocity(), velocity);
  EXPECT_NEAR(list.ScrollPosition(), place, 0.001);
}

TEST_F(EconomySceneTest, AnOpenShopTakesOverAChangedConfiguration) {
  const auto goods = [](const char* first) {
    return Category(first, "Normal", Item(first, 1, Gives(1, "hint"))) +
           Category("Packs", "Pack", Item("pack", 1, Gives(2, "hint")));
  };
  Start();
  OpenShop("");
  auto& shop = *UIScreenManagerExtension::GetStackedComponent<ShopController>(&Screens());
  // The shop opened with nothing to sell and must fill itself from the first configuration that
  // has goods.
  Sell(goods("old"));
  shop.UpdateItems();
  auto& list = Find<ShopLisko>("List");
  std::string story;
  list.ItemRemoved += [&](ShopLiskoEntry&) { story += "-"; };
  list.ItemAdded += [&](ShopLiskoEntry&) { story += "+"; };
  Sell(goods("new"));
  shop.UpdateItems();
  // There is one entry for each of the two categories. Both old ones are given back before the new
  // ones are taken.
  EXPECT_EQ(story, "--++") << "a view leaves its item before it takes another";
  EXPECT_EQ(Items().at(0)->ItemConfig().Id, "new");
  EXPECT_EQ(Focus(), "new");
  Buy("new");
  EXPECT_EQ(Player->Wallet["hint"], 1);

  Game->Goods =
      Designed<ShopConfig>(R"({"_showCategorySelectorButtons": false, "_categories": [)" + goods("new") + "]}");
  shop.UpdateItems();
  EXPECT_EQ(Focus(), "");

  Sell("");
  shop.UpdateItems();
  EXPECT_TRUE(Items().empty());
  EXPECT_EQ(TakeProblems().size(), 2u) << "one each time that there was nothing to sell";
}

TEST_F(EconomySceneTest, AShopNeedsNoBarOfCategoriesAndKeepsWhatItsDesignerPutIntoIt) {
  Start();
  Sell(Category("Hints", "Normal", Item("a", 1, Gives(1, "hint"))));
  Open(Template("plain_shop", R"({ "use": "screens/shop/shop_layout",
      "ShopController": { "categoriesButtonsLayout": null }, "/Column/Categories.active": false })"));
  EXPECT_EQ(Items().size(), 1u);
  Screens().Pop();
  Settle();

  Open(Template("sale",
                R"({ "use": "screens/shop/shop_layout", "/Column/Categories/Sale": { "rect": "center 200" } })"));
  Find<ShopController>("sale").UpdateItems();
  Frames();
  EXPECT_EQ(Focus(), "Hints");
  EXPECT_TRUE(TryFind("Categories/Sale"));
  // The designer's own "Sale" and the one button for "Hints". Rebuilding the buttons on an update
  // must neither remove the first nor add a second button for the category.
  EXPECT_EQ(Find("Categories").Transform().ChildCount(), 2u);
}

TEST_F(EconomySceneTest, AHorizontalShopDealsItsItemsIntoRows) {
  std::string items;
  for (int index = 0; index < 7; ++index) items += Item(Format("s{0}", index), 1, Gives(1, "hint"));
  // Counts the item views in each active row of a category; rows that are switched off are left
  // out.
  const auto rowsOf = [this](int category) {
    std::string rows;
    for (const auto& row :
         Find<ShopLisko>("List").VisibleItem(category)->Root().Transform().Find("Items")->Children()) {
      if (row->Host().IsActive()) rows += Engine::ToText(row->Host().GetComponentsInChildren<ShopItemView>().size());
    }
    return rows;
  };
  Start();
  OpenShop(Category("Small", "Small", items) +
               Category("Normal", "Normal", Item("n0", 1, Gives(1, "hint")) + Item("n1", 1, Gives(1, "hint"))),
           "test/wide_shop");
  // Seven items over three rows make 3, 2 and 2, so the rows differ by one at most.
  EXPECT_EQ(rowsOf(0), "322");
  KeepPicture("shop_horizontal");
  Tap(Middle(Find("Categories").Transform().Child(1).Host()));
  Pass(0.5);
  EXPECT_EQ(Focus(), "Normal");
  EXPECT_EQ(rowsOf(1), "2") << "no groups count as one";
  EXPECT_EQ(TakeProblems().size(), 1u);
  Buy("n1");
  EXPECT_EQ(Player->Wallet["hint"], 1);
}

}  // namespace
}  // namespace Veltrane
