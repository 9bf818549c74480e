/*
 * Tests how pausing, quitting, memory warnings and the sources a game is opened from become the
 * same application events on desktop, Android and iOS. Start() chooses the platform, sets up the
 * services and subscribes a handler to each event that adds a word to Story. The tests then
 * imitate the system through the loop or the phone side and compare the words. On Android the
 * callbacks are queued and take effect only when frames run.
 */
#include "engine/device/device.h"
#include "engine/scene/scene.h"
#include "engine/types.h"
#include "framework/core/appevents/app_event_listeners.h"
#include "framework/core/appevents/app_events_extension.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/lifecycle/android_app_events_controller.h"
#include "framework/core/lifecycle/app_events_installer.h"
#include "framework/core/lifecycle/ios_app_events_controller.h"
#include "framework/core/services/base_installer.h"
#include "framework/core/services/services.h"
#include "framework/util/phone/phone_side.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::Platform;

struct LifecycleTest : Testing::EngineTest {
  // Runs before the members are destroyed, so the services are gone while Story, which their
  // handlers write to, still exists.
  ~LifecycleTest() override { Services::ResetStatics(); }

  void Start(Platform platform) {
    Content("installers/GlobalDependencyConfigurer.json", "{}");
    Content("scenes/order.json", R"(["first"])");
    Content("scenes/first.json", "{}");
    Engine::RegisterTypes();
    // Must be set before the services, since the controller that listens to the system depends on
    // the platform.
    Engine::Device::Get().Platform = platform;
    Services::SetupInstance({std::make_shared<BaseInstaller>(), Installer});
    // Subscribed before the frames below, so that sources reported at launch find their handlers.
    Events = Services::Get().Resolve<IAppEventsInternal>();
    Events->WillGoBackground().Add([this] { Story += "away "; });
    Events->WasOnBackground().Add([this] { Story += "back "; });
    Events->ReceivedMemoryWarning().Add([this] { Story += "memory "; });
    Events->GameWillRestart().Add([this] { Story += "restart "; });
    Events->ApplicationQuit().Add([this] { Story += "quit "; });
    Events->ReceivedAppSource().Add([this](AppSource source) { Story += Engine::ToText(source.Origin()) + " "; });
    Frames();
  }
  std::string Take() { return std::exchange(Story, ""); }

  std::shared_ptr<AppEventsInstaller> Installer = std::make_shared<AppEventsInstaller>();
  IAppEventsInternal* Events = nullptr;
  std::string Story;
};

TEST_F(LifecycleTest, OnTheDesktopALongAbsenceRestartsAndLeavingQuitsOnce) {
  // Set before Start, which hands the installer over to the services.
  Installer->Settings.AutoRestart = true;
  Start(Platform::Other);
  const auto stayAway = [&](double seconds) {
    Loop->Paused.Raise(true);
    Loop->Step(seconds);
    Loop->Paused.Raise(false);
    return Take();
  };
  // An absence of exactly 120 seconds is still tolerated; 121 restarts the game, which loads the
  // first scene of order.json.
  EXPECT_EQ(stayAway(120), "away back ");
  EXPECT_FALSE(Engine::Scenes::Get().Find("first"));
  EXPECT_EQ(stayAway(121), "away back restart ");
  EXPECT_TRUE(Engine::Scenes::Get().Find("first"));

  // An answer that arrives during the quit may ask for a restart.
  Events->ApplicationQuit().Add([] { Services::Get().Resolve<IRestarter>()->RestartGame(); });
  EXPECT_TRUE(AppEventsExtension::QuitGame(*Events));
  AppEventsExtension::KillGame(*Events);
  // Neither the restart requested during the quit nor the KillGame after it adds anything: no
  // "restart " and no second "quit ".
  EXPECT_EQ(Take(), "quit ");
  EXPECT_TRUE(Loop->IsQuitting());
}

struct Saver : Engine::Object, IWillGoBackgroundListener {
  int WillGoBackgroundPriority() const override { return 1; }
  void OnWillGoBackground() override { ++Saves; }
  int Saves = 0;
};

TEST_F(LifecycleTest, AServiceBoundAsAListenerIsSubscribedOnce) {
  Start(Platform::Other);
  Bind<Saver>(Services::Get().Container()).ToSingle<Saver>();
  Bind<IWillGoBackgroundListener>(Services::Get().Container()).ToLookup<Saver>();
  const Saver* saver = Services::Get().Resolve<Saver>();
  Services::Get().Resolve<IWillGoBackgroundListener>();
  Loop->Paused.Raise(true);
  // Saver was resolved under its own class and under the listener interface, but it is one object
  // and is called once.
  EXPECT_EQ(saver->Saves, 1);
}

TEST_F(LifecycleTest, AndroidCallbacksWaitForTheMainThreadAndAFailingOneDropsNoOther) {
  constexpr const char* kLifecycle = "android.app.Application$ActivityLifecycleCallbacks";
  constexpr const char* kMemory = "android.content.ComponentCallbacks2";
  Phone& phone = Phone::Get();
  // Provided before Start, because the sources are collected at launch. They are asked for again
  // at each return, so the same two appear a second time below.
  phone.Provide("engine.Activity").Method("collectAppSources", R"([{"origin": "url"}, {"origin": "shortcut"}])");
  Start(Platform::Android);
  EXPECT_EQ(Take(), "Url Shortcut ");

  // Queued ahead of the callbacks, so its exception has to be logged without losing them.
  Services::Get().Resolve<AndroidAppEventsController>()->DispatchMainThread([] { throw std::runtime_error("no"); });
  phone.Raise(kLifecycle, "onActivityPaused");
  phone.Raise(kMemory, "onTrimMemory", 20);
  phone.Raise(kMemory, "onTrimMemory", 80);
  phone.Raise(kLifecycle, "onActivityResumed");
  // Nothing has happened yet: the callbacks wait for the next frame and then keep their order. Of
  // the two memory levels only one counts as a warning.
  EXPECT_EQ(Take(), "");
  Frames();
  EXPECT_EQ(Take(), "away memory back Url Shortcut ");
  EXPECT_EQ(TakeProblems().size(), 1u);

  phone.TakeCalls();
  AppEventsExtension::QuitGame(*Events);
  // On Android the loop is not told to quit; the requests go to the phone instead.
  EXPECT_FALSE(Loop->IsQuitting());
  AppEventsExtension::KillGame(*Events);
  EXPECT_EQ(Take(), "quit ");
  EXPECT_EQ(phone.TakeCalls().size(), 2u);

  Services::ResetStatics();
  Frames();
  // The services are gone, and the late callback has to be ignored.
  phone.Raise(kLifecycle, "onActivityPaused");  // Android never releases its listeners
}

TEST_F(LifecycleTest, OnIosMemoryWarningsAndSourcesDoNotHideAReturn) {
  Phone::Get().Provide(IosAppEventsController::Plugin).Method("QVEnjinAppEvents_GetAppSource", R"({"origin": "url"})");
  Start(Platform::iPhone);
  // Case does not matter. The first "active" follows no absence and says nothing, the unknown "?"
  // is logged, and of the last two only the first means a return. The statuses in between must not
  // make it forget that the game was away.
  for (const char* status : {"active", "WillGoBackground", "MEMORYWARNING", "UPDATEDSOURCE", "?", "ACTIVE", "ACTIVE"}) {
    Phone::Get().Listener(IosAppEventsController::Plugin)->Receive("NotifyStatus", {status});
  }
  EXPECT_EQ(Take(), "away memory Url back ");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

}  // namespace
}  // namespace Veltrane
