#pragma once

#include "framework/util/phone/phone.h"

namespace Veltrane {

/// Access to the Android activity and its threads. Values are cached; thread-safe. A failed platform call throws
/// PhoneError.
class AndroidContext {
 public:
  static PhoneObject CurrentActivity();
  static PhoneObject EnjinPlayer();
  static PhoneObject CurrentApplication();
  static PhoneObject PackageManager();  // not cached
  static PhoneObject ContentResolver();
  static int SDKVersion();
  static std::string PackageName();

  /// Runs an action on Android's UI thread, which is not the game thread: do not use engine objects there.
  static void RunOnMainThread(Engine::Action runnable);
  /// Runs an action on the game thread, in a later frame.
  static void RunOnGameThread(Engine::Action runnable);
};

}  // namespace Veltrane
