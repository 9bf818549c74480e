#pragma once

#include "engine/device/phone.h"

namespace Veltrane {

/// The one way to the Android activity and its threads. What is read once is kept; any thread may ask. Where the
/// phone's side refuses, callers get its PhoneError.
class AndroidContext {
 public:
  static Engine::PhoneObject CurrentActivity();
  static Engine::PhoneObject EnjinPlayer();
  static Engine::PhoneObject CurrentApplication();
  static Engine::PhoneObject PackageManager();  // not cached
  static Engine::PhoneObject ContentResolver();
  static int SDKVersion();

  /// Runs an action on the thread of Android's own dialogs, which is not the game's: no engine objects there.
  static void RunOnMainThread(Engine::Action runnable);
  /// Runs an action in the game's thread, in one of its next frames.
  static void RunOnGameThread(Engine::Action runnable);
};

}  // namespace Veltrane
