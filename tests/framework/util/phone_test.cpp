/*
 * Checks the bridge to the phone's own classes against a Phone that answers from descriptions
 * given in the tests. Provide describes a class, PhoneClass and PhoneObject call it, and TakeCalls
 * returns what was called as text. In the other direction, Raise delivers an event to a listener,
 * and runnables travel between the phone's thread and the main one. Work on another thread has to
 * be finished before its results are read, which is what Settle is for.
 */
#include <thread>

#include "framework/util/phone/phone_side.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using PhoneTest = Testing::EngineTest;
using Lines = std::vector<std::string>;

TEST_F(PhoneTest, ClassesAnswerAndCallsAreRecorded) {
  Phone& phone = Phone::Get();
  phone.Provide("android.os.StatFs")
      .Field("ABIS", std::vector<std::string>{"arm64", "x86"})
      .Method("new", [](const PhoneCall& call) { call.Self.Set("path", call.Arguments.at(0)); })
      .Method("getFreeBytes",
              [](const PhoneCall& call) { return call.Self.Get<std::string>("path") == "/data" ? 1LL << 40 : 0; })
      .Method("getName", nullptr)
      .Method("fail", [](const PhoneCall&) -> PhoneValue { throw PhoneError("java.io.IOException: gone"); });

  const PhoneClass type("android.os.StatFs");
  const PhoneObject statistics = type.New("/data");
  EXPECT_EQ(type.Get<Lines>("ABIS").at(1), "x86");
  EXPECT_EQ(statistics.Call<std::uint64_t>("getFreeBytes"), 1ull << 40);
  EXPECT_EQ(statistics.Call<std::optional<std::string>>("getName"), std::nullopt);
  // "schedule" was not described, yet a call that wants no result is recorded and does not fail.
  // Reading a field, such as ABIS above, leaves no record.
  type.Call("schedule", 7, 0.5f, true, "Hi", Lines{"a", "b"}, nullptr, statistics);
  EXPECT_EQ(phone.TakeCalls(),
            (Lines{"new android.os.StatFs('/data')", "android.os.StatFs.getFreeBytes()", "android.os.StatFs.getName()",
                   "android.os.StatFs.schedule(7, 0.5, true, 'Hi', ['a', 'b'], none, <android.os.StatFs>)"}));

  EXPECT_THROW(statistics.Call("fail"), PhoneError);
  // The value 1 << 40 does not fit an int, and the call fails rather than cutting it down.
  EXPECT_THROW(statistics.Call<int>("getFreeBytes"), PhoneError) << "too large";
  EXPECT_THROW(statistics.Call<bool>("unknown"), PhoneError);
  EXPECT_THROW(statistics.Get<int>("unknown"), PhoneError);
  EXPECT_THROW(PhoneClass("unknown"), PhoneError);
  EXPECT_THROW(PhoneObject().Call("getFreeBytes"), std::logic_error);
}

// Answer ties the phone's method name to a member function, and the arguments are converted to its
// parameter types. A null object tests as false, and a missing last argument arrives as an empty
// optional.
struct ClickListener final : PhoneListener {
  ClickListener() : PhoneListener("AlertViewListener") { Answer("onClick", &ClickListener::OnClick); }
  void OnClick(PhoneObject dialog, int which, std::optional<std::string> input) {
    Thread = std::this_thread::get_id();
    Heard = (dialog ? "dialog " : "none ") + std::to_string(which) + input.value_or("-");
  }
  std::thread::id Thread;
  std::string Heard;
};

TEST_F(PhoneTest, ListenersHearOnAThreadOfThePhone) {
  Phone& phone = Phone::Get();
  EXPECT_THROW(phone.Raise("AlertViewListener", "onClick"), std::logic_error);
  phone.Provide("AlertViewBridge");
  const auto listener = std::make_shared<ClickListener>();
  const PhoneObject bridge = PhoneClass("AlertViewBridge").New();
  // Passing the listener as an argument makes it known to the phone; before that, Raise found
  // nobody to call.
  bridge.Call("show", "title", listener);
  phone.Raise("AlertViewListener", "onClick", bridge, 1, "typed");
  // This is read without Settle, so it relies on Raise returning after the listener has finished
  // on its own thread.
  EXPECT_EQ(listener->Heard, "dialog 1typed");
  EXPECT_NE(listener->Thread, std::this_thread::get_id());
  phone.Raise("AlertViewListener", "onClick", nullptr, 2);
  EXPECT_EQ(listener->Heard, "none 2-");
  // An event the listener has no answer for is passed over, while an argument of the wrong type
  // reaches the caller as an error.
  phone.Raise("AlertViewListener", "onOther", 5);
  EXPECT_THROW(phone.Raise("AlertViewListener", "onClick", nullptr, "two"), PhoneError);
}

TEST_F(PhoneTest, TheActivityHandsWorkToBothThreads) {
  const PhoneObject activity = PhoneClass("engine.Player").Get<PhoneObject>("currentActivity");
  const PhoneObject player = activity.Get<PhoneObject>("player");
  std::string order;
  activity.Call("runOnUiThread", MakeRunnable([&] {
                  order += Engine::Console::IsMainThread() ? "main;" : "phone;";
                  player.Call("runOnGameThread",
                              MakeRunnable([&] { order += Engine::Console::IsMainThread() ? "main;" : "phone;"; }));
                }));
  // Settle lets the phone's thread finish, so order can be read. The inner runnable is only queued
  // by then and runs on the main thread with the next frames.
  Phone::Get().Settle();
  EXPECT_EQ(order, "phone;");
  Frames();
  EXPECT_EQ(order, "phone;main;");
}

}  // namespace
}  // namespace Veltrane
