/*
 * Follows what the player gains, spends and answers up to what is reported about it.
 * RecordingTracker joins the events into one text, the online test reads them from its server
 * after quitting, and RecordingRater notes the answers of the rating popup. A recorder has to be
 * bound before the service that uses it is made, which is why the first fixture makes that service
 * anew with Fresh.
 */
#include "framework/backend/events/empty_event_tracker.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "framework/util/text/base64.h"
#include "game/features/rating/game_app_rater_gui.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/player/game_model.h"
#include "game/model/tracking/tracking_manager.h"
#include "tests/support/game/online_game_test.h"

namespace Zelkin {
namespace {

using namespace Veltrane;
using TrackType = PlayerInventoryTracker::TrackType;

struct RecordingTracker final : EmptyEventTracker {
  // ToString writes texts without quotes ("word":CAT), so Story is compared as plain text and is
  // not JSON.
  void TrackEvent(const std::string& name, AttrDic data, ErrorDelegate) override { Story += name + data.ToString(); }
  std::string Story;
};

class InventoryTest : public Testing::GameTest {
 protected:
  InventoryTest() {
    Load();
    Bind<IEventTracker>(Services::Get().Container()).ToInstance(Tracker);
  }
  /// A new instance of a service, which reports to the recording tracker.
  template <class T>
  T& Fresh() {
    // The game has a binding for T already, and the higher priority lets this one win, so Resolve
    // makes an instance that finds the recording tracker.
    Bind<T>(Services::Get().Container(), {}, kOverride).template ToSingle<T>();
    return *Services::Get().Resolve<T>();
  }

  static constexpr int kOverride = 10;
  std::shared_ptr<RecordingTracker> Tracker = std::make_shared<RecordingTracker>();
};

TEST_F(InventoryTest, EventsHaveTheFormThatTheBackendExpects) {
  // One, two and four bytes cover both lengths of padding, and \xFF brings in the "/" of the
  // standard alphabet.
  EXPECT_EQ(ToBase64("5") + ToBase64("50") + ToBase64("500\xFF"), "NQ==NTA=NTAw/w==");
  auto& tracking = Fresh<TrackingManager>();
  tracking.LevelStart(30, 12, true, false, 4);
  tracking.WordFound("CAT", ZKUtils::WordValidationResult::InBoard, 12);
  // The unique id of a level is the user id directly followed by the level number, as Base64.
  const std::string uid = ToBase64(Engine::ToText(Services::Get().Resolve<IUserService>()->UserId()) + "12");
  EXPECT_EQ(Tracker->Story, R"(game.level_start{"max_level":30, "level":12, "level_uid":)" + uid +
                                R"(, "words_in_level":4, "level_come_back":true, "player_completed_all_levels":false})"
                                R"(game.word_found{"game":{"word":CAT, "type":InBoard, "level":12}})");
}

using OnlineInventoryTest = Testing::OnlineGameTest<>;

TEST_F(OnlineInventoryTest, EachCurrencyThatMovedIsReportedOnce) {
  Load();
  auto& inventory = *Services::Get().Resolve<PlayerInventoryProvider>();
  Services::Get().Resolve<GameDataProxy>()->Model()->Currency = {{"gold", 40}};
  inventory.SpendCost("gold", 30, TrackType::BoostHint, "board");
  // Just 10 of the 40 gold are left, so this spending is refused with a problem. It changes no
  // amount and sends no event.
  inventory.SpendCost("gold", 30, TrackType::BonusWord);
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(inventory.GetCurrencyAmount("gold"), 10);
  // One reward with two currencies makes two events. The gold exceeds an int, so its reported
  // amount stops at 2147483647, while the balance is exact: 10 + 5000000000 = 5000000010.
  const auto prize =
      std::make_shared<CurrencySetReward>(CurrencySet{{"gold", 5000000000}, {"spinning_wheel_ticket", 1}});
  inventory.AddReward(std::make_shared<PackReward>(RewardList{prize}), TrackType::SpinningWheel);
  Quit();

  std::string story;
  for (const auto& event : Server.TakeEvents()) {
    if (!event.Name.starts_with("economy.")) continue;
    const Attr& operation = event.Data["operation"];
    story += Engine::Format("{0} {1}/{2} {3} {4} -> {5} at level {6}\n", event.Name, operation["category"].ToString(),
                            operation["subcategory"].ToString(), event.Data["item"]["reference"].ToString(),
                            operation["amount"].ToLong(), operation["current_amount"].ToLong(),
                            event.Data["game"]["level"].ToInt());
  }
  EXPECT_EQ(story,
            "economy.gold_spending boost_hint/board gold -30 -> 10 at level 1\n"
            "economy.gold_earning spinning_wheel/ gold 2147483647 -> 5000000010 at level 1\n"
            "economy.spinning_wheel_ticket_earning spinning_wheel/ spinning_wheel_ticket 1 -> 1 at level 1\n");
}

struct RecordingRater final : Engine::Object, IAppRater {
  void SetGetUserLevel(GetUserLevelDelegate) override {}
  void ShowRateView() override {}
  void IncrementUsesCounts(bool) override {}
  void IncrementEventCounts(bool) override {}
  void ResetStatistics() override {}
  void OnRequestResult(RateRequestResult result) override { Answers.push_back(result); }
  Engine::Event<>& OnRequestResultAction() override { return Answered; }
  std::vector<RateRequestResult> Answers;
  Engine::Event<> Answered;
};

using RatingPopupTest = Testing::GameTest;

TEST_F(RatingPopupTest, ItComesOnlyWhenSwitchedOnAndEachButtonAnswers) {
  Load();
  Settle();
  const auto rater = std::make_shared<RecordingRater>();
  // Bound before the popup service is resolved below, so that the service reports to this rater.
  Bind<IAppRater>(Services::Get().Container(), {}, 10).ToInstance(rater);
  IAppRaterGUI& gui = *Services::Get().Resolve<IAppRaterGUI>();
  EXPECT_FALSE(gui.Show(true));

  Services::Get().Resolve<GameDataProxy>()->Config()->Globals.Set("AppRaterActive", true);
  const std::string before = Stack();
  // The buttons are std::string because the comparison with "Ok" has to be one of text, not of
  // pointers. While the popup is open, a second Show is refused, and each button must close it
  // again. Cancel, Later and Ok give Decline, Delay and Accept.
  for (const std::string button : {"Cancel", "Later", "Ok"}) {
    ASSERT_TRUE(gui.Show(true));
    Settle();
    EXPECT_FALSE(gui.Show(true));
    if (button == "Ok") KeepAtAllSizes("rating_popup");
    Tap("AppRaterGamePopup/Panel/" + button);
    Settle();
    EXPECT_EQ(Stack(), before);
  }
  using enum RateRequestResult;
  EXPECT_EQ(rater->Answers, (std::vector{Decline, Delay, Accept}));
}

}  // namespace
}  // namespace Zelkin
