/*
 * Scripts the answers to native calls, so that Android code paths run in a test without a device.
 * ProvideAndroid switches the platform, then fills the one shared Phone in three groups: system
 * classes, the engine's bridges and outside SDKs. TakePhoneCalls later reads the calls which that
 * same Phone has recorded.
 */
#include "tests/support/framework/android_phone.h"

#include "engine/device/device.h"

namespace Testing {

namespace {

using Veltrane::Phone;
using Veltrane::PhoneCall;

/// An object of a class; its methods and fields are those that the class has at the time of a call.
Veltrane::PhoneObject NewObject(const char* name) {
  // Locale and the crash kit are passed here while they are being provided themselves, so this
  // relies on a repeated Provide keeping the answers given so far.
  Phone::Get().Provide(name);
  return Veltrane::PhoneClass(name).New();
}

void ProvideSystem(Phone& phone) {
  phone.Provide("android.os.Build")
      .Field("MANUFACTURER", "Google")
      .Field("MODEL", "Pixel 3")
      .Field("SUPPORTED_ABIS", std::vector<std::string>{"arm64-v8a", "armeabi-v7a"});
  phone.Provide("android.os.Build$VERSION").Field("RELEASE", "11");
  phone.Provide("android.provider.Settings$Secure").Method("getString", "0123456789abcdef");
  phone.Provide("android.provider.Settings$Global").Method("getString", nullptr);
  phone.Provide("java.lang.System").Method("getProperty", nullptr);
  phone.Provide("android.net.Proxy").Method("getHost", nullptr);
  // getDefault returns an object of this same class, so getLanguage and getCountry on it answer
  // "en" and "IE".
  phone.Provide("java.util.Locale")
      .Method("getLanguage", "en")
      .Method("getCountry", "IE")
      .Method("getDefault", NewObject("java.util.Locale"));

  phone.Provide("android.content.Context").Field("ACTIVITY_SERVICE", "activity");
  phone.Provide("android.content.ComponentCallbacks2").Field("TRIM_MEMORY_COMPLETE", 80);
  // 4 GiB in total and 1.5 GiB available. The LL suffix matters: 4 << 30 is 2^32, which does not
  // fit an int.
  phone.Provide("android.app.ActivityManager$MemoryInfo").Field("totalMem", 4LL << 30).Field("availMem", 3LL << 29);
  phone.Provide("engine.Activity")
      .Method("getPackageName", "com.example.app")
      .Method("getSystemService", NewObject("android.app.ActivityManager"));
  phone.Provide("android.content.pm.PackageInfo").Field("versionCode", 1234).Field("versionName", "2.3.1");
  phone.Provide("android.content.pm.PackageManager")
      .Method("getPackageInfo", NewObject("android.content.pm.PackageInfo"))
      .Method("getLaunchIntentForPackage", nullptr);

  phone.Provide("java.io.File").Method("getAbsolutePath", "/data");
  phone.Provide("android.os.Environment").Method("getDataDirectory", NewObject("java.io.File"));
  phone.Provide("android.os.StatFs").Method("getTotalBytes", 64LL << 30).Method("getFreeBytes", 400LL << 20);

  phone.Provide("com.google.android.gms.common.GoogleApiAvailability").Method("isGooglePlayServicesAvailable", 0);
  phone.Provide("AdvertisingIdClient$Info").Method("getId", "ad-id").Method("isLimitAdTrackingEnabled", false);
  phone.Provide("com.google.android.gms.ads.identifier.AdvertisingIdClient")
      .Method("getAdvertisingIdInfo", NewObject("AdvertisingIdClient$Info"));
}

void ProvideBridges(Phone& phone) {
  phone.Provide("com.veltrane.morvex.log.LogcatRunner");
  phone.Provide("com.veltrane.morvex.hardware.ShareUtils")
      .Method("shareByWhatsapp", true)
      .Method("sendFacebookMessengerWithLink", true);
  phone.Provide("com.veltrane.morvex.alert.AlertViewBridge").Method("show", NewObject("android.app.Dialog"));
  phone.Provide("com.veltrane.morvex.notifications.NotificationBridge").Method("areNotificationsEnabled", true);
}

void ProvideKits(Phone& phone) {
  const char* const crashKit = "com.google.firebase.crashlytics.FirebaseCrashlytics";
  phone.Provide(crashKit).Method("didCrashOnPreviousExecution", false).Method("getInstance", NewObject(crashKit));
  phone.Provide("Firebase.Crashlytics");
  // Completes at once: the listener, which must be the first argument, hears onComplete with 0
  // before the native call returns.
  phone.Provide("Firebase.FirebaseApp").Method("CheckAndFixDependenciesAsync", [](const PhoneCall& call) {
    call.Get<std::shared_ptr<Veltrane::PhoneListener>>(0)->Receive("onComplete", {0});
  });
  phone.Provide("com.veltrane.morvex.extensions.firebaseanalytics.FirebaseAnalyticsService");
  phone.Provide("Helpshift.HelpshiftSdk").Method("getInstance", NewObject("Helpshift.HelpshiftSdk"));
  phone.Provide("Helpshift.HelpshiftUser.Builder").Method("build", NewObject("Helpshift.HelpshiftUser"));
}

}  // namespace

Phone& ProvideAndroid() {
  Engine::Device::Get().Platform = Engine::Platform::Android;
  Phone& phone = Phone::Get();
  ProvideSystem(phone);
  ProvideBridges(phone);
  ProvideKits(phone);
  // Drops whatever the setup itself recorded, so that a test sees only the calls of the code it
  // runs.
  phone.TakeCalls();
  return phone;
}

std::vector<std::string> TakePhoneCalls(std::string_view containing) {
  std::vector<std::string> calls;
  // Taking empties the record, so calls without the text are dropped too, and a later call cannot
  // find them.
  for (const std::string& call : Phone::Get().TakeCalls()) {
    // The text may match anywhere, also in the class name. The cut is at the last dot before the
    // first parenthesis, so dots in arguments do no harm: "a.B.show(1.5)" gives "show(1.5)".
    if (call.find(containing) != std::string::npos) calls.push_back(call.substr(call.rfind('.', call.find('(')) + 1));
  }
  return calls;
}

}  // namespace Testing
