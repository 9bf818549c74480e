/*
 * Fetches Android objects and values through the current activity and caches most of them for the
 * phone they came from. The getters pass a fetch function to Once, which guards the shared cache
 * with a lock; the two Run methods post an action to the thread concerned.
 */
#include "framework/core/native/android_context.h"

#include "framework/util/phone/phone_side.h"

namespace Veltrane {

namespace {

struct Answers {
  Engine::Life Phone;  // the phone that these values are cached for
  PhoneObject CurrentActivity, EnjinPlayer, CurrentApplication, ContentResolver;
  int SDKVersion = 0;
  std::optional<std::string> PackageName;
};

std::mutex answersLock;
Answers kept;

/// A cached value, fetched on first use. The lock is released during the fetch, which may need another cached value.
template <class T, class Ask>
T Once(T Answers::*answer, const Ask& ask) {
  const Engine::Life phone = Phone::Get().Alive();
  {
    std::lock_guard guard(answersLock);
    // A different phone discards all cached values together, as they belong to the former one.
    if (kept.Phone != phone) kept = {phone};
    // A value that tests false counts as not fetched, such as an SDKVersion of 0. PackageName is
    // optional so that even an empty name would count as fetched.
    if (kept.*answer) return kept.*answer;
  }
  // Two threads may both get here and fetch the same value; the later one overwrites the cache.
  const T asked = ask();
  std::lock_guard guard(answersLock);
  return kept.*answer = asked;
}

}  // namespace

PhoneObject AndroidContext::CurrentActivity() {
  return Once(&Answers::CurrentActivity,
              [] { return PhoneClass("engine.Player").Get<PhoneObject>("currentActivity"); });
}

PhoneObject AndroidContext::EnjinPlayer() {
  return Once(&Answers::EnjinPlayer, [] { return CurrentActivity().Get<PhoneObject>("player"); });
}

PhoneObject AndroidContext::CurrentApplication() {
  return Once(&Answers::CurrentApplication, [] { return CurrentActivity().Call<PhoneObject>("getApplication"); });
}

PhoneObject AndroidContext::PackageManager() {
  return CurrentActivity().Call<PhoneObject>("getPackageManager");
}

PhoneObject AndroidContext::ContentResolver() {
  return Once(&Answers::ContentResolver, [] { return CurrentActivity().Call<PhoneObject>("getContentResolver"); });
}

int AndroidContext::SDKVersion() {
  return Once(&Answers::SDKVersion, [] { return PhoneClass("android.os.Build$VERSION").Get<int>("SDK_INT"); });
}

std::string AndroidContext::PackageName() {
  return *Once(&Answers::PackageName, [] { return CurrentActivity().Call<std::string>("getPackageName"); });
}

void AndroidContext::RunOnMainThread(Engine::Action runnable) {
  CurrentActivity().Call("runOnUiThread", MakeRunnable(std::move(runnable)));
}

void AndroidContext::RunOnGameThread(Engine::Action runnable) {
  EnjinPlayer().Call("runOnGameThread", MakeRunnable(std::move(runnable)));
}

}  // namespace Veltrane
