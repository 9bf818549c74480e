/*
 * Leaves or ends the game in the way that suits the platform. QuitGame only hides the game on
 * Android, while KillGame lets the quit handlers run before it stops the frame loop.
 */
#include "framework/core/appevents/app_events_extension.h"

#include "engine/device/device.h"
#include "engine/frame/loop.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/native/android_context.h"
#include "framework/util/log/log.h"

namespace Veltrane {

bool AppEventsExtension::QuitGame(IAppEvents&) {
  if (Engine::Device::Get().Platform == Engine::Platform::Android) {
    // True lets this work from an activity that is not the root of its task.
    return AndroidContext::CurrentActivity().Call<bool>("moveTaskToBack", true);
  }
  Engine::Loop::Current().Quit();
  return true;
}

void AppEventsExtension::KillGame(IAppEventsInternal& events) {
  const Engine::Platform platform = Engine::Device::Get().Platform;
  if (platform != Engine::Platform::Other) events.TriggerApplicationQuit();  // else EnjinAppEventsController does
  if (platform == Engine::Platform::Android) {
    // A std::exception from this call is only logged, so that the loop is still told to quit
    // below.
    try {
      AndroidContext::CurrentActivity().Call("finishAndRemoveTask");
    } catch (const std::exception&) {
      LogW("finishAndRemoveTask not available");
    }
  }
  Engine::Loop::Current().Quit();
}

}  // namespace Veltrane
