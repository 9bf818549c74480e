/*
 * Follows a rewarded video from the server's configuration to the wheel that it pays for. The test
 * switches videos on, plays the part of the ad library through the phone layer, and watches three
 * videos: one before the tutorial is done, one closed early and one that starts a spin. At the end
 * it checks the payment and the events that reached the server.
 */
#include "framework/core/services/services.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"
#include "framework/util/phone/phone_side.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/model/player/game_model.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using VideoSpinTest = Testing::OnlineGameTest<Testing::PlayerTest>;

TEST_F(VideoSpinTest, AWatchedVideoPaysForASpinOnceTheTutorialIsDone) {
  const Veltrane::Attr document =
      Veltrane::JsonAttrParser::SimpleParse(Engine::ReadFile(Engine::Paths::Made() / "game.json").value());
  // The change has to reach the server before Load, when the game fetches its configuration.
  document["config"]["ads"]["default"].AsDic().Set("rewarded_videos_enabled", true);
  Server.SetConfiguration(Veltrane::JsonAttrSerializer().Serialize(document));
  Options.Mode = "TRIVIA";
  Load();
  Settle();
  auto& ads = *Veltrane::Services::Get().Resolve<RewardedAdsManager>();
  // The game has no rule for the wheel's videos.
  ads.SetRewardedSourceController(AdsSource::DailyReward, std::make_unique<BaseRewardedSourceController>(3));
  // Without tickets, a spin can be paid for by a video alone.
  Model().Currency.Set(SpinningWheelTheme::kTicket, 0);
  const Veltrane::CurrencySet before = Model().Currency;
  const auto makeAvailable = [&](bool isAvailable) {
    using Agent = Veltrane::IronSourceAgent;
    // The answer is set before the event is raised, so a listener that asks back gets the new
    // state.
    Veltrane::Phone::Get().Provide(Agent::ClassName).Method("isRewardedVideoAvailable", isAvailable);
    Veltrane::Phone::Get().Raise(Agent::ListenerInterface, "onRewardedVideoAvailabilityChanged", isAvailable);
    Frames(2);
  };
  makeAvailable(false);
  Pass(0.5);
  Tap("home/Column/Wheel");
  Settle();

  const std::string button = "SpinningWheelPopup/Column/Stage/Actions/Video";
  SpinningWheelController& wheel = Find<SpinningWheelPopupController>("SpinningWheelPopup").WheelController();
  const auto watch = [&] {
    Await("a video", [&] { return ads.IsVideoLoaded(AdsSource::DailyReward); });
    KeepPicture("wheel_video");
    Tap(button);
    Await("the card", [&] { return TryFind("card/Column/Close") != nullptr; });
    // Long enough for the video to count; the one closed after a second further down earns
    // nothing.
    Pass(6);
    Tap("card/Column/Close");
    Await("the wheel", [] { return Stack().ends_with(" SpinningWheelPopup"); });
    Settle();
  };

  EXPECT_TRUE(Find(button + "/Loading").IsActive());
  // A tap while the button is still loading; the video that counts is started later by watch.
  Tap(button);
  makeAvailable(true);
  EXPECT_FALSE(Find(button + "/Loading").IsActive());
  watch();
  // The tutorial is not done, so the video does not turn the wheel. It still uses up one of the
  // three allowed, and the label shows 2.
  EXPECT_FALSE(wheel.IsAnimating());
  EXPECT_EQ(TextOf(button + "/Face/Label"), Localized("wheel_spin_video", {2}));

  Model().PlayerTutorialModel.AddCompletedTutorial(SpinningWheelManager::FREE_WHEEL_TUTORIAL_ID);
  Await("a video", [&] { return ads.IsVideoLoaded(AdsSource::DailyReward); });
  Tap(button);
  Await("the card", [&] { return TryFind("card/Column/Close") != nullptr; });
  Pass(1);
  Type("<Escape>");  // closed early, it pays nothing
  Pass(6);
  EXPECT_FALSE(wheel.IsAnimating());
  EXPECT_EQ(Model().Currency, before);

  const auto& wheels = *Veltrane::Services::Get().Resolve<ISpinningWheelManager>();
  watch();
  EXPECT_TRUE(wheel.IsAnimating());
  // The wheel is turning, so this tap ends the animation instead of asking for another video.
  Tap(button);
  // The prize is added in full and no ticket is taken off, unlike after a spin paid with a ticket.
  EXPECT_EQ(Model().Currency, before + wheels.GetRewardList(wheels.ActiveTheme()).at(0).Value());
  EXPECT_GT(Model().SpinningWheelData.LastWatchAdsFreeSpinningWheelTimestamp, 0);

  // Quit comes first, so that events still waiting in the game are sent before they are counted.
  Quit();
  std::string tracked;
  for (const auto& event : Server.TakeEvents()) {
    // Keeps the name from its dot on, so the joined text shows both the order and the number of
    // events.
    if (event.Name.starts_with("spinningwheel.")) tracked += event.Name.substr(event.Name.find('.'));
  }
  EXPECT_EQ(tracked, ".open.spinstarted.spinstarted.rewards_given");
}

}  // namespace
}  // namespace Zelkin
