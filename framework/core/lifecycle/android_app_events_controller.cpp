/*
 * Turns Android lifecycle and memory callbacks into application events. The two listeners only put
 * prepared actions on a shared queue; DispatchPending later runs them, on late update or on pause,
 * and they call the controller's Dispatched methods. App sources are collected after the start and
 * after each resume.
 */
#include "framework/core/lifecycle/android_app_events_controller.h"

#include "framework/core/appevents/app_events.h"
#include "framework/core/native/android_context.h"
#include "framework/util/update/compound_exception.h"

namespace Veltrane {

using Engine::Method;

// The actions are bound once in the constructor, so a callback does nothing but add one to the
// queue and never touches the controller directly.
class AndroidAppEventsController::ApplicationLifecycleDelegate final : public PhoneListener {
 public:
  explicit ApplicationLifecycleDelegate(AndroidAppEventsController* controller)
      : PhoneListener("android.app.Application$ActivityLifecycleCallbacks"),
        _queue(controller->_dispatched),
        _paused(Method<&AndroidAppEventsController::OnActivityPausedDispatched>(controller)),
        _resumed(Method<&AndroidAppEventsController::OnActivityResumedDispatched>(controller)) {
    Answer("onActivityPaused", &ApplicationLifecycleDelegate::OnActivityPaused);
    Answer("onActivityResumed", &ApplicationLifecycleDelegate::OnActivityResumed);
  }

 private:
  void OnActivityPaused() { _queue->Add(_paused); }
  void OnActivityResumed() { _queue->Add(_resumed); }

  const std::shared_ptr<Engine::ActionQueue> _queue;
  const Engine::Action _paused, _resumed;
};

class AndroidAppEventsController::MemoryTrimListener final : public PhoneListener {
 public:
  explicit MemoryTrimListener(AndroidAppEventsController* controller)
      : PhoneListener("android.content.ComponentCallbacks2"),
        _queue(controller->_dispatched),
        _warning(Method<&AndroidAppEventsController::OnMemoryWarningDispatched>(controller)),
        _levelMemoryComplete(PhoneClass(Interface()).Get<int>("TRIM_MEMORY_COMPLETE")) {
    Answer("onTrimMemory", &MemoryTrimListener::OnTrimMemory);
  }

 private:
  void OnTrimMemory(int level) {
    // Other trim levels are ignored, including less severe ones.
    if (level == _levelMemoryComplete) _queue->Add(_warning);
  }

  const std::shared_ptr<Engine::ActionQueue> _queue;
  const Engine::Action _warning;
  const int _levelMemoryComplete;
};

void AndroidAppEventsController::Describe(Engine::TypeBuilder<AndroidAppEventsController>& type) {
  type.Base<AppEventsController>();
}

void AndroidAppEventsController::OnAwake() {
  // Registered on the application, so a pause or resume of any of its activities is reported, not
  // just the current one's.
  AndroidContext::CurrentApplication().Call("registerActivityLifecycleCallbacks",
                                            std::make_shared<ApplicationLifecycleDelegate>(this));
  AndroidContext::CurrentActivity().Call("registerComponentCallbacks", std::make_shared<MemoryTrimListener>(this));
}

void AndroidAppEventsController::OnStart() {
  // Queued rather than called, so the sources are raised by the next dispatch and not within
  // OnStart.
  DispatchMainThread(Method<&AndroidAppEventsController::UpdateSource>(this));
}

void AndroidAppEventsController::DispatchPending() {
  CompoundException::Trigger(_dispatched->Run());
}

void AndroidAppEventsController::OnActivityPausedDispatched() {
  Events->TriggerWillGoBackground();
}

void AndroidAppEventsController::OnActivityResumedDispatched() {
  // Raised before the sources are collected, so listeners hear of the return first.
  Events->TriggerWasOnBackground();
  UpdateSource();
}

void AndroidAppEventsController::OnMemoryWarningDispatched() {
  Events->TriggerMemoryWarning();
}

void AndroidAppEventsController::UpdateSource() {
  const auto text = AndroidContext::CurrentActivity().Call<std::string>("collectAppSources");
  std::vector<AppSource> sources;
  // Empty or unreadable text raises no event at all.
  if (text.empty() || !AppSource::TryJsonList(text, sources)) return;
  for (const AppSource& source : sources) Events->TriggerAppSource(source);
}

}  // namespace Veltrane
