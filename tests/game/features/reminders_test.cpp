/*
 * Checks when the phone is asked to show reminders, and with which text, in three time zones.
 * DelaysIn sets the zone and the clock, sends the game to the background and turns the recorded
 * calls into minutes. Scheduled keeps the calls of the latest run, so the texts checked belong to
 * the last zone.
 */
#include <cstdlib>
#include <ctime>

#include "engine/frame/clock.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/platform/notifications/notification.h"
#include "game/board/controller/base_board_controller.h"
#include "game/model/player/game_model.h"
#include "tests/support/framework/android_phone.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using namespace std::chrono;

class RemindersTest : public Testing::PlayerTest {
 protected:
  // The variable belongs to the whole process and would carry over into later tests; tzset makes
  // the C library read the change.
  ~RemindersTest() override {
    unsetenv("TZ");
    tzset();
  }

  /// Goes to the background at noon UTC; the delays of what the phone is asked to schedule, in minutes.
  std::string DelaysIn(const char* timeZone) {
    setenv("TZ", timeZone, 1);
    tzset();
    Engine::Clock::SetUtc(sys_days(2031y / May / 14) + 12h);
    Veltrane::Notification::SetDefaultMaxOffset(0);
    dynamic_cast<Veltrane::IAppEventsInternal&>(*Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>())
        .TriggerWillGoBackground();
    Scheduled = Testing::TakePhoneCalls("schedule(");
    std::string delays;
    for (const std::string& call : Scheduled) {
      // The delay is the number after the first comma, in seconds: 86400 / 60 = 1440.
      delays += Engine::Format("{0} ", std::stoi(call.substr(call.find(',') + 1)) / 60);
    }
    return delays;
  }

  std::vector<std::string> Scheduled;
};

TEST_F(RemindersTest, TheyFollowTheLocalClockAndThePlayersSwitch) {
  ReplaceContent("config/reminders.json", "tests/game/features/reminders.json");
  BeforeStart = &Testing::ProvideAndroid;
  Load();
  EXPECT_EQ(DelaysIn("UTC"), "1440 ");  // no level is in progress

  Play();
  SolveWord(Board().GetRemainingWordsToFind()[0]->Word);
  // From noon, 390 minutes lead to 18:30, 1830 to 18:30 tomorrow and 1260 to 9:00 tomorrow.
  EXPECT_EQ(DelaysIn("UTC"), "1440 390 1830 1260 ");      // the late one would come at 21:00
  // The sign in TZ is reversed: EAST-10 is ten hours ahead of UTC. From 22:00, 2100 minutes lead
  // to 9:00 two days on and 1230 to 18:30 tomorrow.
  EXPECT_EQ(DelaysIn("EAST-10"), "2100 1230 2670 660 ");  // 22:00: the daily one waits for the morning after tomorrow
  EXPECT_EQ(DelaysIn("WEST+8"), "1740 870 2310 540 ");    // 04:00
  ASSERT_EQ(Scheduled.size(), 4u);
  const std::string hint = Localized("reminder_hint", {Board().GetRemainingWordsToFind()[0]->Word});
  for (const auto& [at, text] : {std::pair(0, Localized("reminder_daily")), {1, hint}}) {
    const std::string shown = Engine::Format("'{0}', '{1}', 'generic')", Localized("reminder_title"), text);
    EXPECT_TRUE(Scheduled[at].ends_with(shown)) << Scheduled[at];
  }

  Model().NotificationModel.Enabled = false;
  EXPECT_EQ(DelaysIn("UTC"), "");
}

}  // namespace
}  // namespace Zelkin
