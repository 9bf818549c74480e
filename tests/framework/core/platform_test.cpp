/*
 * Drives the Android context, the logcat source and the class walk against a phone that lives
 * inside the test. A test provides Java classes with their methods and fields, runs the framework
 * code, then takes the recorded calls as text and compares them. Events travel the other way
 * through Raise, which plays a call from Java into a listener. Work handed between the phone's
 * thread and the game's is brought to its end with Settle and Frames.
 */
#include "framework/core/native/android_context.h"
#include "framework/extras/core/morvex_assemblies.h"
#include "framework/util/log/log_source.h"
#include "framework/util/phone/phone_side.h"
#include "tests/support/engine_test.h"

namespace Veltrane {

// The pure Work makes this type abstract, and the walk at the end leaves it out for that reason.
class WalkedBase : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<WalkedBase>&) {}
  virtual void Work() = 0;
};
class Walked : public WalkedBase {
 public:
  static void Describe(Engine::TypeBuilder<Walked>& type) { type.Base<WalkedBase>(); }
  void Work() override {}
};

namespace {

using PlatformTest = Testing::EngineTest;
using Engine::LogType;
using Lines = std::vector<std::string>;

TEST_F(PlatformTest, TheContextAsksThePhoneOnce) {
  Phone& phone = Phone::Get();
  // The first call finds 1, throws and leaves 0; the second finds 0 and answers. A failed question
  // must not be kept as the answer.
  int failures = 1;
  phone.Provide("engine.Activity").Method("getApplication", [&](const PhoneCall&) -> PhoneValue {
    if (failures-- > 0) throw PhoneError("not yet");
    return PhoneClass("android.app.Application").New();
  });
  EXPECT_THROW(AndroidContext::CurrentApplication(), PhoneError);
  EXPECT_EQ(AndroidContext::CurrentApplication(), AndroidContext::CurrentApplication());
  AndroidContext::PackageManager();
  AndroidContext::PackageManager();
  // Three calls to CurrentApplication leave two lines: the one that threw and the one whose answer
  // was kept. The package manager, for which no answer is provided, is asked both times.
  EXPECT_EQ(phone.TakeCalls(), (Lines{"engine.Activity.getApplication()", "engine.Activity.getApplication()",
                                      "new android.app.Application()", "engine.Activity.getPackageManager()",
                                      "engine.Activity.getPackageManager()"}));
  phone.Provide("android.os.Build$VERSION").Field("SDK_INT", 25);
  EXPECT_EQ(AndroidContext::SDKVersion(), 25);
  // The version was kept at the first reading, so a later change of the field goes unseen.
  phone.Provide("android.os.Build$VERSION").Field("SDK_INT", 26);
  EXPECT_EQ(AndroidContext::SDKVersion(), 25);
  // Clearing the pointer first destroys the old loop before the new one is built; assigning
  // directly would construct the second while the first still lived.
  Loop = nullptr;
  Loop = std::make_unique<Engine::Loop>();
  EXPECT_EQ(AndroidContext::SDKVersion(), 30) << "another game, another phone";
}

TEST_F(PlatformTest, WorkMovesToThePhonesThreadAndBack) {
  // Atomic because the phone's thread writes it while the test's thread reads it.
  std::atomic<int> order = 0;
  AndroidContext::RunOnMainThread([&] {
    if (!Engine::Console::IsMainThread()) order = 1;
    // Reaches 2 only from 1 and on the game's thread; a wrong thread or a wrong order gives -1.
    AndroidContext::RunOnGameThread([&] { order = order == 1 && Engine::Console::IsMainThread() ? 2 : -1; });
  });
  Phone::Get().Settle();
  // Still 1 although the phone has settled: work for the game's thread waits for a frame.
  EXPECT_EQ(order, 1);
  Frames();
  EXPECT_EQ(order, 2);
}

TEST_F(PlatformTest, LogcatLinesAreSortedByTheirPriority) {
  Phone& phone = Phone::Get();
  phone.Provide("com.veltrane.morvex.log.LogcatRunner");
  std::vector<LogType> types;
  const ILogSource::Handler handler = [&](const std::string&, const std::string&, LogType type) {
    types.push_back(type);
  };
  const char* listener = "com.veltrane.morvex.log.LogcatListener";
  const std::string header(LogcatLogSource::LogMessageHeaderLength, 'E');
  {
    LogcatLogSource source;
    // Comes before a handler is registered and must not turn up in the list checked below.
    phone.Raise(listener, "onLogReceived", "dropped", "e");
    source.RegisterMessageHandler(handler);
    // The priority is the first letter after the header. E and F count as errors, W as a warning;
    // I, an empty line and a bare header fall back to Log.
    phone.Raise(listener, "onLogsReceived",
                Lines{"", header, header + "E/x", header + "F", header + "W", header + "I"});
    EXPECT_EQ(types, (std::vector{LogType::Log, LogType::Log, LogType::Error, LogType::Error, LogType::Warning,
                                  LogType::Log}));
    types.clear();
    // Single lines carry their marker as a separate argument; an unknown or empty one means Log.
    for (const char* marker : {"e", "a", "w", "x", "q", ""}) phone.Raise(listener, "onLogReceived", "line", marker);
    EXPECT_EQ(types, (std::vector{LogType::Error, LogType::Assert, LogType::Warning, LogType::Exception, LogType::Log,
                                  LogType::Log}));
    // Emptied before the source goes out of scope, so that whatever is found afterwards came after
    // its end.
    types.clear();
  }
  phone.Raise(listener, "onLogReceived", "after its end", "e");
  EXPECT_TRUE(types.empty());
  // The listener is set before start, so no line can arrive without one to take it.
  EXPECT_EQ(phone.TakeCalls(),
            (Lines{"new com.veltrane.morvex.log.LogcatRunner()",
                   "com.veltrane.morvex.log.LogcatRunner.setLogcatListener(<com.veltrane.morvex.log.LogcatListener>)",
                   "com.veltrane.morvex.log.LogcatRunner.start()"}));
}

TEST_F(PlatformTest, ClassesAreWalkedByModule) {
  // Asked for before the walk, since nothing else in this test names Walked as a type.
  Engine::Type::Of<Walked>();
  Lines names;
  MorvexAssemblies::Select([](const Engine::Type& type) {
    return type.Is(Engine::Type::Of<WalkedBase>());
  }).Do([&](const Engine::Type& type) { names.push_back(type.Name); });
  EXPECT_EQ(names, Lines{"Veltrane.Walked"}) << "the abstract one is left out";
  bool engine = false;
  MorvexAssemblies::Select().Do([&](const Engine::Type& type) { engine |= type.Name.starts_with("Engine."); });
  EXPECT_FALSE(engine);
  // The question is answered from the name alone; no such type is declared here.
  EXPECT_TRUE(MorvexAssemblies::IsInspected("Game.Board"));
  EXPECT_FALSE(MorvexAssemblies::IsInspected("Morvex.Framework.Tests"));
}

}  // namespace
}  // namespace Veltrane
