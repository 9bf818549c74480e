#pragma once

#include "framework/marketing/ads/tracking/ads_tracker.h"

namespace Zelkin {

class GameModeManager;

/// Adds the word-stack level to ad events.
class AdsTrackingDataProvider final : public Engine::Object, public Veltrane::IAdsTrackingData {
 public:
  static void Describe(Engine::TypeBuilder<AdsTrackingDataProvider>& type);

  int PlayerLevel() const override;

 private:
  GameModeManager* _gameModeManager = nullptr;
};

}  // namespace Zelkin
