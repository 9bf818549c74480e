/*
 * Drives the settings screen as a player would, by taps and the Escape key, and checks the outcome
 * in the screen stack, the mixer's gains and the stored model. The fixture opens the screen and
 * reads its switches, while each test brings the game to its starting point itself. Whatever a
 * build configures must be written before Load, and a switch counts as saved only when it still
 * holds after KillAndLoad.
 */
#include <fstream>

#include "engine/device/device.h"
#include "engine/files/resources.h"
#include "engine/sound/audio_mixer.h"
#include "framework/core/services/services.h"
#include "framework/platform/notifications/notification_services.h"
#include "framework/ui/orientation/device_orientation_handler.h"
#include "framework/ui/widgets/buttons.h"
#include "game/model/player/game_model.h"
#include "game/screens/settings/audio_settings_screen_manager.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using Veltrane::Services;

class SettingsTest : public Testing::PlayerTest {
 protected:
  void OpenSettings() {
    // Both taps fall before the screens settle again, so a button that took each of them would put
    // two settings screens on the stack, and the exact stack expected below would not match.
    Settle();
    Tap("Bar/Buttons/Settings");
    Tap("Bar/Buttons/Settings");
    Settle();
  }
  bool IsOn(const std::string& row) { return Find<Veltrane::UIToggleController>("settings/Panel/" + row).IsOn(); }

  /// The channels that can be heard.
  static std::string Audible() {
    // Asks the mixer and not the switches, so a switch that flips without changing a gain is
    // noticed. Each audible name is followed by a space, which is why the expected texts end in
    // one.
    const auto mixer = Engine::Resources::Get().Load<Engine::AudioMixer>("sounds/mixer");
    std::string names;
    for (const std::string name : {"Music", "Ambience", "Sfx"}) names += mixer->Gain(name) > 0 ? name + " " : "";
    return names;
  }
};

TEST_F(SettingsTest, OpensOnceAndItsSwitchesSurviveAKill) {
  Load();
  OpenSettings();
  EXPECT_EQ(Stack(), "theme_background home top_bar settings");
  KeepAtAllSizes("settings");
  for (const char* hidden : {"Support", "Terms", "Privacy", "DoNotSell", "Orientation", "Reminders"}) {
    EXPECT_FALSE(Find(std::string("settings/Panel/") + hidden).IsActive()) << hidden;
  }
  EXPECT_EQ(Audible(), "Music Ambience Sfx ");
  // One switch governs two channels: with Music off, Ambience falls silent too and only Sfx is
  // left.
  Tap("settings/Panel/Music");
  EXPECT_EQ(Audible(), "Sfx ");

  KillAndLoad();
  EXPECT_EQ(Audible(), "Sfx ");
  Play();
  OpenSettings();
  EXPECT_TRUE(Stack().ends_with("BoardMainCrossword settings")) << Stack();
  EXPECT_FALSE(IsOn("Music"));
  Tap("settings/Panel/Music");
  Tap("settings/Panel/Sounds");
  EXPECT_EQ(Audible(), "Music Ambience ");

  // Muting lies over the switches and must not overwrite them: Sounds is off at this point, so
  // lifting the mute brings back Music and Ambience but not Sfx.
  auto& audio = *Services::Get().Resolve<IAudioSettingsScreenManager>();
  audio.SetMuted(true);
  EXPECT_EQ(Audible(), "");
  audio.SetMuted(false);
  EXPECT_EQ(Audible(), "Music Ambience ");
}

TEST_F(SettingsTest, TheLevelEndWaitsForThem) {
  OpenLevel(2);
  WinLevel();
  OpenSettings();
  Pass(6);
  EXPECT_TRUE(Stack().ends_with("settings")) << Stack();
  Type("<Escape>");
  Settle();
  EXPECT_TRUE(Stack().ends_with("level_end")) << Stack();
}

TEST_F(SettingsTest, RemindersAreOfferedWhereTheyArriveAndAskForPermission) {
  struct Permission final : Engine::Object, Veltrane::INotificationServices {
    void RequestPermissions() override { ++Requests; }
    Veltrane::AuthorizationStatusType AuthorizationStatus() const override {
      return Requests > 0 ? Veltrane::AuthorizationStatusType::Authorized
                          : Veltrane::AuthorizationStatusType::NotDetermined;
    }
    int Requests = 0;
  };
  const auto permission = std::make_shared<Permission>();
  Load();
  Veltrane::Bind<Veltrane::INotificationServices>(Services::Get().Container(), {}, 10).ToInstance(permission);
  OpenSettings();
  // Each tap flips the switch, which starts on. The first turns it off and asks for nothing, the
  // second turns it on and asks once, and the fourth turns it on again but finds the permission
  // granted. The fifth, below, leaves it off for the reload to confirm.
  for (const int requests : {0, 1, 1, 1}) {
    Tap("settings/Panel/Reminders");
    Pass(0.5);
    EXPECT_EQ(permission->Requests, requests);
  }
  Tap("settings/Panel/Reminders");
  KillAndLoad();
  EXPECT_FALSE(Model().NotificationModel.Enabled);
}

TEST_F(SettingsTest, ABuildWithEverythingOpensItsPagesAndAsksBeforeItTurns) {
  std::ofstream(CopyContent() / "installers/settings_screen.json") << R"({
    "class": "SettingsScreenInstaller", "isGlobal": true,
    "settings": { "showOrientationToggle": true, "termsOfServiceUrl": "https://example.org/terms",
      "privacyPolicyUrl": "https://example.org/privacy", "doNotSellMyInfoUrl": "https://example.org/sale" } })";
  Load();
  std::string opened;
  // Keeps the address from its last slash on, so the terms page adds "/terms". Support is tapped
  // as well but adds nothing to this text.
  Engine::Device::Get().Browser = [&](const std::string& url) { opened += url.substr(url.rfind('/')); };
  OpenSettings();
  KeepAtAllSizes("settings_full");
  for (const std::string button : {"Terms", "Privacy", "DoNotSell", "Support"}) Tap("settings/Panel/" + button);
  EXPECT_EQ(opened, "/terms/privacy/sale");

  // The switch already shows the new state while the popup asks. The right button must put it
  // back, and the left one carries the turn out, which reloads the game and ends at home.
  Tap("settings/Panel/Orientation");
  Settle();
  EXPECT_TRUE(IsOn("Orientation"));
  Tap("two_button_popup/Panel/Buttons/Right");
  Settle();
  EXPECT_FALSE(IsOn("Orientation"));

  Tap("settings/Panel/Orientation");
  Settle();
  Tap("two_button_popup/Panel/Buttons/Left");
  FinishLoading();
  Settle();
  EXPECT_EQ(Stack(), "theme_background home top_bar");
  EXPECT_EQ(Services::Get().Resolve<Veltrane::IDeviceOrientationHandler>()->Orientation(),
            Veltrane::UIScreenOrientation::Landscape);
}

}  // namespace
}  // namespace Zelkin
