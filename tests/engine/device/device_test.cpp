/*
 * Checks the installation's id, the facts about the device and which addresses reach the browser.
 */
#include "engine/device/device.h"

#include "tests/support/engine_test.h"

namespace Engine {
namespace {

using DeviceTest = Testing::EngineTest;

TEST_F(DeviceTest, TheInstallationKeepsItsId) {
  const std::string id = Device::Get().UniqueId();
  EXPECT_EQ(id.size(), 32u);
  // The old loop is destroyed before the next is made, as in a restart; a plain assignment would
  // keep both alive for a moment.
  Loop = nullptr;
  Loop = std::make_unique<Engine::Loop>();
  EXPECT_EQ(Device::Get().UniqueId(), id);
}

TEST_F(DeviceTest, FactsAreKnownAndCanBeReplaced) {
  Device& device = Device::Get();
  EXPECT_GT(device.Memory, 0);
  EXPECT_NE(device.OperatingSystem.find("Linux"), std::string::npos);
  EXPECT_GT(device.ScreenDpi(), 0);
  device.SetScreenDpi(420);
  EXPECT_EQ(device.ScreenDpi(), 420);
  // Zero takes the replacement back: a positive density is reported again.
  device.SetScreenDpi(0);
  EXPECT_GT(device.ScreenDpi(), 0);
  device.SetReachability(Reachability::CarrierNetwork);
  EXPECT_EQ(device.Reachability(), Reachability::CarrierNetwork);
}

TEST_F(DeviceTest, OnlyPagesAreOpenedAndOnlyWithAWindow) {
  Device& device = Device::Get();
  // No window is open and no Browser is set, so even a proper address is refused.
  EXPECT_FALSE(device.OpenUrl("https://example.com/"));
  std::string opened;
  device.Browser = [&](const std::string& url) { opened += url + ";"; };
  // The scheme's case does not matter, and the address arrives unchanged, shell characters
  // included.
  EXPECT_TRUE(device.OpenUrl("HTTPS://example.com/?a=$(b)&c"));
  EXPECT_TRUE(device.OpenUrl("https://example.com/café"));
  EXPECT_TRUE(device.OpenUrl("market://details?id=a", {"market"}));
  EXPECT_EQ(opened, "HTTPS://example.com/?a=$(b)&c;https://example.com/café;market://details?id=a;");
  for (const char* url :
       {"", "https", "file:///etc/passwd", "market://details", "--help", "https://a b", "http://a\n"}) {
    EXPECT_FALSE(device.OpenUrl(url)) << url;
  }
  // Seven problems, to match the seven strings of the loop.
  EXPECT_EQ(TakeProblems().size(), 7u);
}

}  // namespace
}  // namespace Engine
