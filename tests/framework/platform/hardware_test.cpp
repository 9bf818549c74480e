/*
 * Checks what the hardware services report on the desktop, on Android and on iOS. The desktop
 * answers come from the engine's device object, the others from a simulated phone whose Java
 * classes or native functions are scripted by name. Platform and phone are set up before the
 * services start, since starting them chooses the variants that the tests then fetch; some tests
 * build a variant directly instead. Calls made to the phone and problems logged are collected and
 * emptied when taken, so a test can also show that nothing was asked.
 */
#include "engine/device/device.h"
#include "framework/data/storage/keychain.h"
#include "framework/extras/platform/info_to_string_extension.h"
#include "framework/platform/hardware/android/android_device_info.h"
#include "framework/platform/hardware/android/android_system_info.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_screen.h"
#include "framework/platform/hardware/ios/ios_device_info.h"
#include "framework/platform/hardware/ios/ios_system_info.h"
#include "framework/platform/hardware/native_utils.h"
#include "framework/platform/hardware/storage/storage_analyzer.h"
#include "tests/support/framework/android_phone.h"
#include "tests/support/framework/platform_test.h"

namespace Veltrane {
namespace {

using Testing::Lines;
using HardwareTest = Testing::PlatformTest;

// Stands for a Java method that throws, so the callers' handling of a failed call can be tested.
PhoneValue Refuse(const PhoneCall&) {
  throw PhoneError("refused");
}

TEST_F(HardwareTest, TheDesktopAnswersFromTheEngine) {
  Engine::Device& device = Engine::Device::Get();
  device.Language = "zh-Hans";
  device.AppBuild = "7";
  device.SetReachability(Engine::Reachability::CarrierNetwork);
  // The values above are set first, so that the services start with them.
  Restart();
  // The joined text is "enjin" alone, so nothing of the zh-Hans setting comes through here.
  EXPECT_EQ(Get<IDeviceInfo>().Platform() + Get<IDeviceInfo>().Language(), "enjin");
  EXPECT_EQ(InfoToStringExtension::ToString(Get<IAppInfo>()),
            "seed id: \nid: com.example.game\nStore id: \nversion: 7\nshort version: 1.0");
  EXPECT_EQ(Engine::ToText(Get<INetworkInfo>().Connectivity()), "ReachableViaWWAN");
  EXPECT_EQ(Get<IDeviceInfo>().ScreenSize().X, 270);
  EXPECT_THROW(DeviceScreen::Validate(Engine::Vec2{}), std::logic_error);
  // NaN compares false with every number, so a check that merely looks for sizes at or below zero
  // would let this height pass.
  EXPECT_THROW(DeviceScreen::Validate(Engine::Rect{0, 0, 5, NAN}), std::logic_error);
  EXPECT_THROW(IosMemoryInfo().FreeMemory(), std::logic_error);

  // Units step by 1024: 1023 stays in bytes and 1536 is 1.5 times 1024. The lowest 64-bit value is
  // minus 8 times 2 to the 60th; it has no positive counterpart in its type, so simply negating it
  // would overflow.
  for (const auto& [bytes, text] : {std::pair<std::int64_t, const char*>(1023, "1023 B"),
                                    {1536, "1.5 KB"},
                                    {1 << 20, "1 MB"},
                                    {-2048, "-2 KB"},
                                    {INT64_MIN, "-8 EB"}}) {
    EXPECT_EQ(MemoryInfoHelper::GetBytesReadable(bytes), text);
  }
}

TEST_F(HardwareTest, AndroidIsAskedOnceAndItsRefusalsAreHarmless) {
  Phone& phone = Testing::ProvideAndroid();
  Restart();
  const std::string expected = Engine::Format(
      "string: Google Pixel 3\nuid: 0123456789abcdef\nidfa: ad-id \nvendorid: {0} True\nplatform: android "
      "11\narchitecture: arm64-v8a\nlanguage: en\ncountry: IE",
      Engine::Device::Get().UniqueId());
  EXPECT_EQ(InfoToStringExtension::ToString(Get<IDeviceInfo>()), expected);
  EXPECT_EQ(Get<IAppInfo>().ShortVersion() + "-" + Get<IAppInfo>().Version(), "2.3.1-1234");
  // 5 times 2 to the 29th bytes, which is 2.5 GB.
  EXPECT_EQ(Get<IMemoryInfo>().UsedMemory(), 5ULL << 29);
  // Throws away the calls made so far. The second ToString must then make none, as the answers of
  // the first are kept.
  phone.TakeCalls();
  InfoToStringExtension::ToString(Get<IDeviceInfo>());
  EXPECT_EQ(phone.TakeCalls(), Lines{});

  // The number 5 is deliberately of the wrong type where a list of architectures is expected.
  phone.Provide("android.os.Build").Field("MODEL", "Google One").Field("SUPPORTED_ABIS", 5);
  phone.Provide("com.google.android.gms.common.GoogleApiAvailability").Method("isGooglePlayServicesAvailable", &Refuse);
  phone.Provide("android.os.StatFs").Method("getTotalBytes", &Refuse);
  // A fresh object, because the one in the services keeps its earlier answers and would not notice
  // the new script.
  const AndroidDeviceInfo other;
  // Architecture and advertising id are both empty after their failed lookups, so the joined text
  // is the device name alone. Two problems are logged for them.
  EXPECT_EQ(other.String() + other.Architecture() + other.AdvertisingId(), "Google One");
  EXPECT_FALSE(other.AdvertisingIdEnabled());
  EXPECT_EQ(TakeProblems().size(), 2u);
  EXPECT_EQ(Get<IStorageInfo>().UsedStorage(), 0u);  // not total less free, wrapped
}

TEST_F(HardwareTest, AndroidsProxyIsSearchedUntilASearchEndsWell) {
  Phone& phone = Testing::ProvideAndroid();
  EXPECT_EQ(AndroidNetworkInfo().Proxy(), std::nullopt);
  // A new object is made for each check up to here, since one that has finished a search doesn't
  // search again.
  phone.Provide("android.net.Proxy").Method("getHost", "old").Method("getPort", 81);
  EXPECT_EQ(AndroidNetworkInfo().Proxy(), "http://old:81/");
  // The system properties win over the older class, which is still scripted. They give a host but
  // an empty port, so the address has no port part.
  phone.Provide("java.lang.System").Method("getProperty", [](const PhoneCall& call) {
    return call.Get<std::string>(0) == "http.proxyHost" ? "host" : "";
  });
  EXPECT_EQ(AndroidNetworkInfo().Proxy(), "http://host/");

  // One object for all three rounds, to see what it remembers.
  const AndroidNetworkInfo network;
  // "no host" cannot be made into an address: the search fails with a problem, without falling
  // back to the sources scripted above, and is repeated next time. The second round succeeds and
  // is remembered, so "later" changes nothing.
  for (const auto& [setting, proxy] :
       {std::pair("no host", ""), {"10.0.0.2:8080", "http://10.0.0.2:8080/"}, {"later", "http://10.0.0.2:8080/"}}) {
    phone.Provide("android.provider.Settings$Global").Method("getString", setting);
    EXPECT_EQ(network.Proxy().value_or(""), proxy);
  }
  EXPECT_TRUE(TakeProblems().at(0).starts_with("Device proxy could not be retrieved. "));
}

TEST_F(HardwareTest, AndroidSharesAndOpensTheStore) {
  Testing::ProvideAndroid();
  Restart();
  std::string opened;
  Engine::Device::Get().Browser = [&](const std::string& url) { opened = url; };
  INativeUtils& utils = Get<INativeUtils>();
  utils.OpenUpgrade();
  EXPECT_EQ(opened, "market://details?id=com.example.app");
  // No such package has been set up on the simulated phone.
  EXPECT_FALSE(utils.IsInstalled("com.example.other"));

  const ShareOptions options{0, 0, "caption"};
  utils.Share("body", "image", options);
  utils.ShareByMail("subject", "body", "image", options);
  utils.ShareBySMS("subject", "body", "image", options);
  EXPECT_TRUE(utils.ShareLinkByFBMessenger("link"));
  // The services aren't restarted, so this is still the Android object. It looks at the platform
  // when it is called, returns false and makes no phone call, which is why the list below has four
  // entries.
  Engine::Device::Get().Platform = Engine::Platform::Other;
  EXPECT_FALSE(utils.ShareByWhatsapp("subject"));
  // The caption goes along with a plain share and a mail, but not with an SMS.
  EXPECT_EQ(Testing::TakePhoneCalls("ShareUtils"),
            (Lines{"share('caption', 'body', 'image')", "shareByMail('caption', 'subject', 'body', 'image')",
                   "shareBySMS('subject', 'body', 'image')", "sendFacebookMessengerWithLink('link')"}));
}

TEST_F(HardwareTest, TheStorageAnalyzerWarnsAtItsInterval) {
  Testing::ProvideAndroid();  // 400 MB are free
  Restart();
  IStorageAnalyzer& analyzer = Get<IStorageAnalyzer>();
  std::string warnings;
  analyzer.LowStorage() += [&](std::uint64_t free, std::uint64_t required) {
    // Shifting by 20 turns bytes into megabytes, so one gigabyte shows as 1024.
    warnings += Engine::Format("{0}<{1} ", free >> 20, required >> 20);
  };
  // Exactly as much is required as is free. Equal is enough, so several checks pass without a
  // warning.
  analyzer.SetConfig({0.2f, {400, StorageUnit::MegaBytes}, true});
  analyzer.Start();
  Pass(0.5);
  // The new requirement takes effect while the analyzer runs, but not within this call: the
  // warning waits for the next check.
  analyzer.SetConfig({0.2f, {1, StorageUnit::GigaBytes}, true});
  EXPECT_EQ(warnings, "");
  // Long enough for three checks at 0.2, yet one warning comes, because the analyzer stops itself
  // after it.
  Pass(0.7);
  EXPECT_EQ(warnings, "400<1024 ");
  EXPECT_FALSE(analyzer.Running());
}

TEST_F(HardwareTest, OnIosTheInstallerBindsTheIosVariants) {
  // Registers itself for as long as it lives, so the bridge isn't left with a pointer to a dead
  // local. It has to exist before Boot, as the services read the uid and the access group through
  // it.
  struct Keychain final : KeychainBridge::INative {
    Keychain() { KeychainBridge::SetNative(this); }
    ~Keychain() override { KeychainBridge::SetNative(nullptr); }
    int Set(const KeychainBridge::ItemStruct&, const std::string&) override { return 0; }
    std::string Get(const KeychainBridge::ItemStruct&) override { return "stored-uid"; }
    int Clear(const KeychainBridge::ItemStruct&) override { return 0; }
    std::string GetDefaultAccessGroup() override { return "TEAM.app"; }
  } keychain;
  Engine::Device::Get().Platform = Engine::Platform::iPhone;
  Phone::Get()
      .Provide(IosHardwareBridge::ClassName)
      .Method("QVEnjinHardwareGetAppId", "com.example.game")
      .Method("QVEnjinHardwareGetAppVersion", "41")
      .Method("QVEnjinHardwareGetAppShortVersion", "1.2")
      .Method("QVEnjinHardwareGetFreeStorage", std::int64_t{40} << 30)
      .Method("QVEnjinHardwareGetUsedMemory", std::int64_t{5} << 30);
  Boot({"installers/hardware"});
  EXPECT_EQ(Get<IAppInfo>().Id() + " " + Get<IAppInfo>().Version() + " " + Get<IAppInfo>().ShortVersion(),
            "com.example.game 41 1.2");
  // The seed id is the part of the access group before the dot: "TEAM.app" gives "TEAM".
  EXPECT_EQ(Get<IAppInfo>().SeedId() + " " + Get<IDeviceInfo>().Uid(), "TEAM stored-uid");
  EXPECT_EQ(Get<IStorageInfo>().FreeStorage(), 40ULL << 30);
  EXPECT_EQ(Get<IMemoryInfo>().UsedMemory(), 5ULL << 30);
}

TEST_F(HardwareTest, IosAnswersThroughItsNativeFunctions) {
  Engine::Device::Get().Platform = Engine::Platform::iPhone;
  Engine::Device::Get().Model = "iPhone8,1";
  Phone::Get()
      .Provide(IosHardwareBridge::ClassName)
      .Method("QVEnjinHardwareGetAppLanguage", "pt")
      .Method("QVEnjinHardwareGetNetworkConnectivity", "wifi")
      .Method("QVEnjinHardwareGetNetworkProxy", "")
      .Method("QVEnjinHardwareGetNetworkIpAddress", "10.0.0.7");
  const IosDeviceInfo device;
  EXPECT_EQ(device.Language(), "pt");
  EXPECT_EQ(device.CpuFreq(), 1850);
  Engine::Device::Get().Model = "iPhone8";
  // The model is read at each call, so the same object notices the change. A model it has no
  // frequency for gives -1.
  EXPECT_EQ(device.CpuFreq(), -1);
  // An empty proxy answer leaves its line in place with nothing after the colon.
  EXPECT_EQ(InfoToStringExtension::ToString(IosNetworkInfo()),
            "connectivity: ReachableViaWiFi\nproxy: \nip address: 10.0.0.7");
}

}  // namespace
}  // namespace Veltrane
