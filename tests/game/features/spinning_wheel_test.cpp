/*
 * Plays the prize wheel from the home screen to the payout, and tests the model and manager behind
 * it. Most tests open home at a chosen level, open the popup, tap its buttons and compare the
 * player's currency with a copy taken before the spin. The expected prize is read off the wheel
 * itself, so picture and payment have to agree. Others swap in wheels built from JSON, shift the
 * clock, restart the game or put back an earlier state of the saved data.
 */
#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/sound/sounds.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "framework/util/time/time_utils.h"
#include "game/features/milestones/feature_milestones_manager.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_video_controller.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_pie_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/player/trivia_player_model.h"
#include "game/model/time/date_utils.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using Engine::Format;
using Engine::Label;
using Veltrane::CurrencySet;
using Veltrane::CurrencyValue;

const char* const kTicket = SpinningWheelTheme::kTicket;
const char* const kVipTicket = SpinningWheelTheme::kVipTicket;

class SpinningWheelTest : public Testing::PlayerTest {
 protected:
  // The mode is read from Options during Load, so a test that wants another one has to set it
  // before loading.
  SpinningWheelTest() { Options.Mode = "TRIVIA"; }

  static GameModeManager& Modes() { return *Veltrane::Services::Get().Resolve<GameModeManager>(); }
  static SpinningWheelManager& Manager() {
    // Tests call methods of the concrete manager that they cannot reach through the interface. The
    // reference cast throws if another implementation is bound.
    return dynamic_cast<SpinningWheelManager&>(*Veltrane::Services::Get().Resolve<ISpinningWheelManager>());
  }
  // Looked up at each call, so it also works after a test has closed and reopened the popup.
  SpinningWheelPopupController& Popup() { return Find<SpinningWheelPopupController>("SpinningWheelPopup"); }
  SpinningWheelController& Wheel() { return Popup().WheelController(); }

  WheelTheme ShownTheme() {
    return Popup().CurrentSection() == SpinningWheelSection::Premium ? Manager().VipTheme() : Manager().ActiveTheme();
  }

  // The stored level is one lower than the argument: OpenHome(3) stores 2, which is enough to open
  // the premium tab. It is set before Settle, so that the home screen comes to rest with it.
  void OpenHome(int level = 1) {
    Load();
    Modes().GetPlayerTriviaModelByTheme()->MilestoneStorageData.Level = level - 1;
    Settle();
    Pass(0.5);
  }
  void OpenPopup() {
    Tap("home/Column/Wheel");
    Settle();
  }
  void TapInPopup(const std::string& path) { Tap("SpinningWheelPopup/Column/" + path); }
  std::string Toast() { return TextOf("SpinningWheelPopup/Column/Toast/Words"); }
  void AwaitReveal() {
    Await("the reveal", [&] { return Wheel().IsShowingReward(); });
  }
  void Dismiss() {
    // A reveal ignores taps at first; a tap after one second does not close it. The wait has to be
    // longer than that.
    Pass(1.6);
    TapInPopup("Stage");
    ASSERT_FALSE(Wheel().IsShowingReward());
  }

  /// The prize of the slice that points up, as the player reads it.
  CurrencyValue PrizeUnderSelector() {
    for (const auto* pie : Wheel().Host().GetComponentsInChildren<SpinningWheelPieController>()) {
      // The world angle includes the turn of the disc. The remainder brings it into -180 to 180,
      // so 350 counts as -10 and lies within half a slice of the top.
      if (std::abs(std::remainder(pie->Transform().Angles().Z, 360.0f)) > 22.5f) continue;
      // The local angle is the slice's own place on the disc, 45 degrees for each of eight: 90
      // gives index 2 in the reward list.
      const auto slice = std::lround(pie->Transform().LocalAngles().Z / 45);
      const CurrencyValue prize = Manager().GetRewardList(ShownTheme()).at(slice).Value();
      // The label must show the amount from the list, or the player would read a different prize
      // than the one returned.
      EXPECT_EQ(pie->Host().GetComponentInChildren<Label>()->Text(), Engine::ToText(prize.Amount));
      return prize;
    }
    return {};
  }
  void ExpectPaid(const CurrencySet& before, const char* ticket) {
    // One ticket goes and the prize comes. The prize is read from the wheel as it stands now, so
    // call this before the wheel is set up or spun again.
    EXPECT_EQ(Model().Currency, before + PrizeUnderSelector() - CurrencyValue(ticket, 1))
        << Model().Currency.ToString();
  }

  // Builds a model from theme objects separated by commas. They can name two prize lists, "eight"
  // and "seven", which hold 1 to 8 and 1 to 7 pearls at equal weights.
  static SpinningWheelModel Parse(const std::string& themes) {
    std::string eight, seven;
    for (int index = 0; index < 8; ++index) {
      // Copied before the next entry is added, so it stays one entry behind and ends with seven.
      seven = eight;
      eight +=
          Format(R"({0}{{"reward": {{"pearls": {1}}}, "weight": 1, "appear_weight": 1}})", index ? "," : "", index + 1);
    }
    const std::string text = Format(R"({{"spinning_wheel": {{"theme": [{0}], "eight": [{1}], "seven": [{2}],
        "globals": [{{"key": "free_spinning_wheel_icon_enabled", "value": true}},
                    {{"key": "premium_wheel_enabled", "value": true}}]}}}})",
                                    themes, eight, seven);
    return SpinningWheelModel(Veltrane::JsonAttrParser::SimpleParse(text).AsDic());
  }
};

TEST_F(SpinningWheelTest, AFreeSpinPaysTheSliceUnderTheSelectorAndClosingShowsAllScreensAgain) {
  OpenHome();
  KeepAtAllSizes("wheel_home");
  const std::string home = Stack();
  OpenPopup();
  EXPECT_EQ(Stack(), "[theme_background] [home] top_bar SpinningWheelPopup");
  KeepAtAllSizes("wheel_free");

  CurrencySet before = Model().Currency;
  TapInPopup("Stage/Actions/Spin");
  Pass(3);
  KeepPicture("wheel_turning");
  // Escape must neither close the popup nor pay while the wheel turns; the balance moves when the
  // prize is revealed.
  Type("<Escape>");
  EXPECT_EQ(Model().Currency, before);
  AwaitReveal();
  ExpectPaid(before, kTicket);
  EXPECT_GT(std::ranges::count(Engine::Sounds::Get().TakePlayed(), "sfx_wheel_click"), 8);
  Pass(1);
  TapInPopup("Close");  // too early for the reveal, which takes the tap
  EXPECT_TRUE(Wheel().IsShowingReward());
  KeepAtAllSizes("wheel_reveal");
  Dismiss();

  before = Model().Currency;
  TapInPopup("Stage/Actions/Spin");
  Pass(0.5);
  // A tap on the stage cuts the turning short: the reveal is there at once and the payment is
  // already made.
  TapInPopup("Stage");
  EXPECT_TRUE(Wheel().IsShowingReward());
  ExpectPaid(before, kTicket);
  Dismiss();

  Model().Currency.Set(kTicket, 0);
  // Setting the balance is enough to update the open popup, which takes the button away without
  // being reopened.
  EXPECT_FALSE(Find("SpinningWheelPopup/Column/Stage/Actions/Spin").IsActive());
  TapInPopup("PremiumTab");
  // At level 1 the premium tab refuses with a toast that names level 3, and the free section
  // stays.
  EXPECT_EQ(Toast(), Localized("vip_wheel_not_unlock_toast", {3}));
  EXPECT_EQ(Popup().CurrentSection(), SpinningWheelSection::Free);
  KeepAtAllSizes("wheel_toast");

  TapInPopup("Prizes");
  Settle();
  // The second label in the prize list carries the chance in percent, and the first row is
  // expected to be the rarest prize. A weight of 0.05 would read as 5, since the format drops
  // trailing zeros.
  const SpinningWheelEntry rarest =
      std::ranges::min(Manager().GetRewardList(Manager().ActiveTheme()), {}, &SpinningWheelEntry::Weight);
  EXPECT_EQ(Find("SpinningWheelRewardListPopup/Panel/List/Content").GetComponentsInChildren<Label>().at(1)->Text(),
            Format("{0:0.##}", rarest.Weight * 100) + Localized("vip_wheel_popup_info_text"));
  KeepAtAllSizes("wheel_prizes");
  Tap("SpinningWheelRewardListPopup/Panel/Close");
  Settle();
  TapInPopup("Help");
  Settle();
  KeepAtAllSizes("wheel_help");
  Type("<Escape>");
  Settle();
  for (const bool isKey : {false, true}) {
    // Drops the sounds played so far, so that the count below covers this one closing.
    Engine::Sounds::Get().TakePlayed();
    isKey ? Type("<Escape>") : TapInPopup("Close");
    Settle();
    EXPECT_EQ(std::ranges::count(Engine::Sounds::Get().TakePlayed(), "btn_close"), 1);
    EXPECT_EQ(Stack(), home);
    Pass(0.5);
    KeepPicture("wheel_closed");
    // Reopening proves that closing left home usable, and it gives the second round a popup to
    // close.
    OpenPopup();
    EXPECT_TRUE(Stack().ends_with("SpinningWheelPopup"));
  }
}

TEST_F(SpinningWheelTest, TheWheelFollowsTheShapeOfTheWindow) {
  OpenHome();
  OpenPopup();
  // The height stays at 480, so 270 is a tall window and 480 a square one, where the wheel shrinks
  // to 0.88. Going back to 270 shows that the scale is restored and not just reduced.
  for (const auto& [width, scale] : {std::pair{270, 1.0f}, {480, 0.88f}, {270, 1.0f}}) {
    Engine::View::Get().Resize(width, 480);
    Frames(2);
    EXPECT_FLOAT_EQ(Find("SpinningWheelPopup/Column/Stage/Fit").Transform().LocalScale().X, scale);
  }
}

TEST_F(SpinningWheelTest, TheTutorialLeadsToTheFirstSpin) {
  // Has to be set before Load. OpenHome is not used here, so the stored level stays as the game
  // starts with it.
  ShowsTutorials = true;
  Load();
  Settle();
  Pass(0.5);
  const CurrencySet before = Model().Currency;
  OpenPopup();
  Pass(1);
  KeepAtAllSizes("wheel_tutorial_intro");
  // Another screen over the popup and its closing must leave the tutorial able to go on.
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(Veltrane::UIScreen::Load("screens/settings"));
  Settle();
  KeepPicture("wheel_tutorial_popup");
  Tap("settings/Panel/Close");
  Settle();
  TapInPopup("Close");
  Tap("Notice/Box/Ok");
  Pass(1);
  KeepAtAllSizes("wheel_tutorial_spin");
  // Reaching the spin step does not complete the tutorial; starting the spin does, even before the
  // prize is revealed.
  EXPECT_FALSE(Manager().IsFreeWheelTutorialCompleted());
  TapInPopup("Stage/Actions/Spin");
  Pass(1);
  EXPECT_TRUE(Manager().IsFreeWheelTutorialCompleted());
  TapInPopup("Stage");
  // The copy dates from before the popup opened, so this also shows that the tutorial itself
  // changes no balance.
  ExpectPaid(before, kTicket);
  Dismiss();
  KeepPicture("wheel_tutorial_done");
  EXPECT_TRUE(Manager().CanAutoSurfaceFreeSpinWheelPopup());
}

TEST_F(SpinningWheelTest, APremiumSpinRefusesEverythingUntilItsPrizeIsDismissed) {
  OpenHome(3);
  OpenPopup();
  TapInPopup("PremiumTab");
  Await("the tabs", [&] { return Popup().CurrentMenuState() == SpinningWheelPopupController::MenuState::Idle; });
  KeepAtAllSizes("wheel_premium");

  const CurrencySet before = Model().Currency;
  TapInPopup("Stage/Actions/PremiumSpin");
  // The premium wheel does not turn at once after the tap. Without this wait, the next one for the
  // stop could pass before the turn has begun.
  Await("the start", [&] { return Wheel().IsAnimating(); });
  KeepPicture("wheel_premium_turning");
  Await("the stop", [&] { return !Wheel().IsAnimating(); });
  // Between the stop and the reveal nothing is paid yet. Changing the tab, opening help or closing
  // the popup here must have no effect, or the prize could be lost.
  for (const char* button : {"FreeTab", "Help", "Close"}) TapInPopup(button);
  Type("<Escape>");
  ASSERT_EQ(Model().Currency, before);
  AwaitReveal();
  ExpectPaid(before, kVipTicket);
  EXPECT_TRUE(Stack().ends_with(" SpinningWheelPopup"));
  EXPECT_EQ(Popup().CurrentSection(), SpinningWheelSection::Premium);
}

TEST_F(SpinningWheelTest, ARestartAsThePremiumWheelWindsUpCostsNothing) {
  OpenHome(3);
  const CurrencySet before = Model().Currency;
  OpenPopup();
  TapInPopup("PremiumTab");
  Pass(1);
  TapInPopup("Stage/Actions/PremiumSpin");
  // This tap would skip a turning wheel, but it comes during the wind-up and must not pay anything
  // out.
  TapInPopup("Stage");
  Veltrane::Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
  FinishLoading();
  Settle();
  EXPECT_EQ(Model().Currency, before);
}

TEST_F(SpinningWheelTest, EverySliceStopsUnderTheSelector) {
  OpenHome();
  OpenPopup();
  // Enough for all 64 spins, so that none is refused for want of a ticket.
  Model().Currency.Set(kTicket, 100);
  for (int spin = 0; spin < 64; ++spin) {
    const int slice = spin % SpinningWheelModel::kSlices;
    // Copied before the wheel is set up and spun, so the comparison does not depend on what the
    // list holds afterwards.
    const SpinningWheelEntry prize = Manager().GetRewardList(ShownTheme()).at(slice);
    // Chooses the slice on which the next spin stops. It has to be set before Init and Spin: spin
    // 10 asks for slice 2.
    Veltrane::Services::Get().Resolve<SpinningWheelPlayerModel>()->LastWeightTrivialIndex = slice;
    Wheel().Init(Manager().ActiveTheme());
    Wheel().Spin(SpinningWheelSection::Trivia);
    Wheel().OnTapToSkipWheelAnimation();
    EXPECT_EQ(PrizeUnderSelector(), prize.Value()) << "slice " << slice;
    // True in the first round alone, where spin and slice are equal, so a special prize is
    // pictured once.
    if (prize.Special && spin == slice) {
      Pass(1.6);
      KeepAtAllSizes("wheel_jackpot");
    }
  }
}

TEST_F(SpinningWheelTest, EachWidgetDrawsFromItsOwnListAndPaysOnlyItsOwnSpin) {
  OpenHome();
  OpenPopup();
  auto& other =
      Engine::Instantiate(*Engine::Resources::Get().Load<Engine::SceneObject>("wheel/wheel"), &Popup().Transform())
          .GetOrAddComponent<SpinningWheelController>();
  // A second wheel with another theme sits in the same popup. Spinning the first must neither move
  // it nor pay from its list.
  other.Init(Manager().Model()->GetTheme(2));
  const CurrencySet before = Model().Currency;
  Wheel().Spin(SpinningWheelSection::Trivia);
  EXPECT_FALSE(other.IsAnimating());
  Wheel().OnTapToSkipWheelAnimation();
  // The skip and this direct call together may pay one prize and take one ticket, not two.
  Wheel().GiveReward();
  ExpectPaid(before, kTicket);
}

TEST_F(SpinningWheelTest, AKillLosesNoTicketWithoutItsPrizeAndRepeatsNoPrize) {
  const auto data = Options.Data;
  const auto kill = [&] {  // what is on disk now is all that the next start finds
    const std::string copy = data + "-killed";
    // The copy is taken before Quit, because whatever is written on the way out would not be there
    // after a kill. It then replaces the folder that Quit leaves.
    CopyData(copy);
    Quit();
    std::filesystem::remove_all(data);
    std::filesystem::rename(copy, data);
    OpenHome();
  };
  OpenHome();
  const CurrencySet before = Model().Currency;
  OpenPopup();
  TapInPopup("Stage/Actions/Spin");
  Pass(1);
  // One second into the spin neither the ticket nor the prize has been booked, so the next start
  // finds the old balance.
  kill();
  EXPECT_EQ(Model().Currency, before);

  OpenPopup();
  TapInPopup("Stage/Actions/Spin");
  TapInPopup("Stage");
  ExpectPaid(before, kTicket);
  CurrencySet paid = Model().Currency;
  // No frame runs between payment and copy, so the spin must have put ticket and prize on disk by
  // itself.
  kill();
  EXPECT_EQ(Model().Currency, paid);

  // Makes a new manager at each call. The progress lives in the player's stored data, so one
  // instance can count and the next can claim, and after a restart the call picks up the reloaded
  // data.
  const auto track = [] {
    const Veltrane::Attr entry = Veltrane::JsonAttrParser::SimpleParse(R"({"goal": 1, "reward": {"gold": 9},
        "background_ui": {"rect": [0, 0, 1, 1], "rotation": [0, 0, 0]},
        "completed_ui": {"rect": [0, 0, 1, 1], "rotation": [0, 0, 0]}})");
    return FeatureMilestonesManager("trivia", {std::make_shared<FeatureMilestoneData>(entry)},
                                    Modes().GetPlayerTriviaModelByTheme()->MilestoneStorageData);
  };
  // The goal is 1, so one step is enough for the claim.
  track().IncreaseMilestoneCount();
  ASSERT_TRUE(track().TryClaimNextMilestone());
  Frames();  // at whose end it is saved
  paid = Model().Currency;
  kill();
  EXPECT_EQ(Model().Currency, paid);
  EXPECT_EQ(track().MilestoneStorageData.MilestoneGoalClaimed, 1);
}

TEST_F(SpinningWheelTest, FirstAndLaterSpinsFollowTheListedChances) {
  Load();
  // Each draw adds 1/4000, so the sums end as shares that can be compared with the weights
  // directly.
  constexpr int kSpins = 4000;
  for (const int id : {0, 1, 2}) {
    const WheelTheme theme = Manager().Model()->GetTheme(id);
    const WheelList& list = Manager().GenerateNewRewards(theme, SpinningWheelModel::kSlices);
    SCOPED_TRACE("content/config/spinning_wheel.json, " + theme->RewardsId);
    EXPECT_NEAR(list.TotalWeight(), 1, 1e-9) << "the weights do not add up to 1";
    std::map<WheelEntry, double> first, later;
    for (int spin = 0; spin < kSpins; ++spin) {
      // Asks for the wheel's data anew each time and takes its first entry, which stands for a
      // first spin. NextReward below stands for the spins after it.
      first[Manager().Model()->GetWheelData(theme->RewardsId, SpinningWheelModel::kSlices).begin()->value] +=
          1.0 / kSpins;
      later[Manager().NextReward(theme)] += 1.0 / kSpins;
    }
    for (const auto& [entry, weight] : list) {
      // Six standard deviations of a share over 4000 draws, so chance alone will hardly fail the
      // test. A weight of 0.1 allows about 0.028 either way.
      const double tolerance = 6 * std::sqrt(weight * (1 - weight) / kSpins);
      EXPECT_NEAR(first[entry], weight, tolerance) << entry->ToString();
      EXPECT_NEAR(later[entry], weight, tolerance) << entry->ToString();
    }
    // The theme ids 0 to 2 serve as section values too.
    const auto section = static_cast<SpinningWheelSection>(id);
    // Until a prize is given, the pool offers the first entry of the current list and does not
    // draw again.
    EXPECT_EQ(Manager().GetRandomRewardFromThePool(section, theme), list.begin()->value);

    // A spin that a video paid for keeps the ticket that it wins, and the next one draws anew.
    Model().Currency = {};
    const std::string ticket = Format(R"({{"reward": {{"{0}": 1}}}})", theme->Cost);
    // The balance is zero and the prize is one ticket of the wheel's own kind. If the cost were
    // taken from it, the balance would end at 0 instead of 1.
    Manager().GiveReward(section, theme,
                         std::make_shared<SpinningWheelEntry>(Veltrane::JsonAttrParser::SimpleParse(ticket).AsDic()));
    EXPECT_EQ(Model().Currency[theme->Cost], 1);
    std::set<WheelEntry> drawn;
    for (int spin = 0; spin < 50; ++spin) {
      const WheelEntry prize = Manager().GetRandomRewardFromThePool(section, theme);
      Manager().GiveReward(section, theme, prize);
      drawn.insert(prize);
    }
    // Giving the prize must release it for a new draw. If it did not, all 50 rounds would return
    // the same entry.
    EXPECT_GT(drawn.size(), 1u);
  }
}

TEST_F(SpinningWheelTest, BadWheelsAreDroppedAndWindowsChooseAmongTheRest) {
  OpenHome();
  const std::int64_t now = DateUtils::NowServerTimestamp();
  const auto theme = [](int id, const char* cost, const char* list, const std::string& more = "") {
    return Format(R"({{"id": {0}, "cost": "{1}", "rewards": "{2}", "title_tid": "wheel_title"{3}}})", id, cost, list,
                  more);
  };
  const auto window = [now](int from, int to) {
    // Starts with a comma because it is added after the last field of a theme. The bounds are
    // seconds relative to now.
    return Format(R"(, "start_timestamp": {0}, "end_timestamp": {1})", now + from, now + to);
  };
  const SpinningWheelModel timed =
      Parse(theme(0, kTicket, "eight") + "," + theme(1, kTicket, "eight", window(100, 200)) + "," +
            theme(2, kVipTicket, "eight") + "," + theme(3, kVipTicket, "eight", window(-100, 100)));
  // Wheel 1 starts in 100 seconds, so the free wheel without a window is active. Wheel 3 is inside
  // its window and goes before wheel 2, which has none.
  EXPECT_EQ(timed.GetActiveTheme()->Id, 0);
  EXPECT_EQ(timed.GetVipTheme()->Id, 3);

  // A prize in an unknown currency has no icon.
  Modes().Config()->SpinningWheelModel = std::make_shared<SpinningWheelModel>(timed);
  OpenPopup();
  EXPECT_FALSE(Find<Engine::Image>("Disc/pie(Clone)/Icon").IsEnabled());
  // SetOffset replaces the offset, so the current one is added in. At 150 seconds wheel 1 is
  // inside its window of 100 to 200 and takes over while the popup is open.
  Veltrane::TimeUtils::SetOffset(Veltrane::TimeUtils::Offset() + Veltrane::TimeSpan(std::chrono::seconds(150)));
  EXPECT_EQ(Manager().ActiveTheme()->Id, 1);
  TapInPopup("Prizes");
  Settle();
  // Eight prizes with two labels each.
  EXPECT_EQ(Find("SpinningWheelRewardListPopup/Panel/List/Content").GetComponentsInChildren<Label>().size(), 16u)
      << "the prizes of the wheel that is shown";
  Tap("SpinningWheelRewardListPopup/Panel/Close");
  Settle();
  TapInPopup("Close");
  Settle();

  Modes().Config()->SpinningWheelModel = std::make_shared<SpinningWheelModel>(
      Parse(theme(0, kTicket, "seven") + "," + theme(5, kTicket, "eight") + "," + theme(5, kVipTicket, "eight")));
  const auto problems = TakeProblems();
  ASSERT_EQ(problems.size(), 2u);
  EXPECT_NE(problems[0].find("Spinning wheel 0 is dropped"), std::string::npos);
  EXPECT_NE(problems[1].find("Spinning wheel 5 is dropped"), std::string::npos);
  // Swapping the model tells nobody. The currency notice makes the button look at the wheels
  // again.
  Model().Currency.ForceNotifyModified();
  EXPECT_FALSE(Find("home/Column/Wheel").IsActive());
}

TEST_F(SpinningWheelTest, TheButtonOffersThePremiumWheelOnlyOnceItIsOpen) {
  for (const int level : {1, 3}) {
    OpenHome(level);
    // The player holds premium tickets in both rounds, 2 and then 4, so the level decides which
    // tag is shown.
    Model().Currency.Set(kVipTicket, level + 1);
    EXPECT_EQ(Find("home/Column/Wheel/Face/Tag/Premium").IsActive(), level == 3);
    EXPECT_EQ(Find("home/Column/Wheel/Face/Tag/Free").IsActive(), level == 1);
  }
}

TEST_F(SpinningWheelTest, AVideoThatPaysOnThePremiumTabSpinsTheFreeWheelOnceThatIsBack) {
  OpenHome(3);
  Model().PlayerTutorialModel.AddCompletedTutorial(SpinningWheelManager::FREE_WHEEL_TUTORIAL_ID);
  // Without tickets, the paid video is the one thing that can start a spin here.
  Model().Currency.Set(kTicket, 0);
  OpenPopup();
  TapInPopup("PremiumTab");
  Pass(1);
  Popup().Host().GetComponentInChildren<SpinningWheelVideoController>()->SpinPaid.Raise();
  Pass(0.5);
  // The paid spin belongs to the free wheel. It must wait while the premium tab is open, not be
  // lost or spent there.
  EXPECT_FALSE(Wheel().IsAnimating());
  TapInPopup("FreeTab");
  Await(
      "the spin", [&] { return Wheel().IsAnimating(); }, 2);
  EXPECT_EQ(Popup().CurrentSection(), SpinningWheelSection::Free);
}

TEST_F(SpinningWheelTest, ButtonAndPopupNoticeAWheelWhoseTimeBeginsOrEnds) {
  OpenHome(3);
  const auto setWheel = [](const char* cost) {
    Modes().Config()->SpinningWheelModel = std::make_shared<SpinningWheelModel>(
        Parse(Format(R"({{"id": 1, "cost": "{0}", "rewards": "eight", "title_tid": "wheel_title", "start_timestamp": 1,
                    "end_timestamp": {1}}})",
                     cost, DateUtils::NowServerTimestamp() + 100)));
  };
  auto& home = Find<Veltrane::UIScreen>("home");
  const Engine::Ref<Engine::SceneObject> button = &Find("home/Column/Wheel");
  for (const bool isFree : {false, true}) {
    setWheel(isFree ? kTicket : kVipTicket);
    auto& screens = *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
    // Hiding and showing home makes the button check the new model. A premium wheel alone does not
    // bring it up.
    screens.Hide(&home, true, false);
    screens.Show(&home, true);
    Settle();
    EXPECT_EQ(button->IsActive(), isFree);
  }

  setWheel(kVipTicket);
  // Opened directly, since the button is hidden when there is just a premium wheel. The popup then
  // starts on the premium section.
  SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource::LevelMap);
  Settle();
  ASSERT_EQ(Popup().CurrentSection(), SpinningWheelSection::Premium);
  const Engine::Ref<Engine::SceneObject> spin = &Find("SpinningWheelPopup/Column/Stage/Actions/PremiumSpin");
  EXPECT_TRUE(spin->IsActive());
  Veltrane::TimeUtils::SetOffset(Veltrane::TimeUtils::Offset() + Veltrane::TimeSpan(std::chrono::seconds(150)));
  // The window ended at 100 seconds and the clock is now at 150, but the button is still up. The
  // tap must be answered with a toast instead of a spin.
  Tap(Middle(*spin));
  EXPECT_FALSE(spin->IsActive());
  EXPECT_EQ(Toast(), Localized("vip_wheel_not_available_toast"));
  const Engine::Ref<Engine::SceneObject> lock = &Find("SpinningWheelPopup/Column/PremiumTab/Lock");
  EXPECT_TRUE(lock->IsActive());
  Veltrane::TimeUtils::SetOffset(Veltrane::TimeUtils::Offset() - Veltrane::TimeSpan(std::chrono::seconds(150)));
  // Back inside the window, the notice is enough to take the lock off again.
  Model().Currency.ForceNotifyModified();
  EXPECT_FALSE(lock->IsActive());
  // Having no theme may be reported here, but any other problem fails the test.
  for (const std::string& problem : TakeProblems()) EXPECT_NE(problem.find("Theme is null"), problem.npos) << problem;
}

TEST_F(SpinningWheelTest, OtherModesHideTheButtonAndThePopupSaysThatTheWheelIsClosed) {
  // Replaces the mode from the constructor, which works because Load has not run yet.
  Options.Mode = "CROSSED";
  Load();
  Settle();
  EXPECT_FALSE(Find("home/Column/Wheel").IsActive());

  SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource::LevelMap);
  Settle();
  TapInPopup("PremiumTab");
  EXPECT_EQ(Toast(), Localized("vip_wheel_not_available_toast"));
  for (const std::string& problem : TakeProblems()) EXPECT_NE(problem.find("Theme is null"), problem.npos) << problem;
}

}  // namespace
}  // namespace Zelkin
