/*
 * Declares the memory breadcrumbs behind a small interface, through which the crash service turns
 * them on once its kit runs and off when it is disposed.
 */
#pragma once

#include "framework/core/appevents/app_events.h"

namespace Veltrane {

class IFirebaseCrashlytics;
class IMemoryInfo;

class IFirebaseCrashlyticsEvents {
 public:
  virtual ~IFirebaseCrashlyticsEvents() = default;
  virtual void Register() = 0;
  // Can come without a Register before it, since the crash service calls it on disposal even if
  // the kit never started.
  virtual void Unregister() = 0;
};

/// Leaves a breadcrumb with the free memory at each moment of the application's life.
class FirebaseCrashlyticsEvents final : public Engine::Object, public IFirebaseCrashlyticsEvents {
 public:
  static void Describe(Engine::TypeBuilder<FirebaseCrashlyticsEvents>& type);
  void Register() override;
  void Unregister() override;

 private:
  void LogFreeMemory(const std::string& id);
  Engine::Routine OnAfterGameWasLoaded();
  void OnReceivedAppSource(AppSource source);

  IFirebaseCrashlytics* _crashlytics = nullptr;
  Engine::Ref<IAppEvents> _appEvents;
  IMemoryInfo* _memoryInfo = nullptr;
  // What Unregister needs to undo the subscriptions made with lambdas.
  std::vector<std::pair<IAppEvents::Handler*, Engine::Action>> _handlers;
};

}  // namespace Veltrane
