#pragma once

#include "framework/backend/crash/contracts.h"
#include "framework/marketing/ads/contracts.h"

namespace Veltrane {

/// Marks the crash record while an ad is on the screen.
class CrashAdsGameStateNotifier final : public Engine::Object, public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<CrashAdsGameStateNotifier>& type);

  void OnAdStarted() { _crashReporter->GameStateStart(CrashGameStateType::AdRunning); }
  void OnAdFinished() { _crashReporter->GameStateEnd(CrashGameStateType::AdRunning); }
  void Dispose() override;

 private:
  void Init();

  IAdsManager* _adsManager = nullptr;
  ICrashReporter* _crashReporter = nullptr;
};

}  // namespace Veltrane
