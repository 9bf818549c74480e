/*
 * Declares the interface through which the wheel's events are reported, the sources that an event
 * can name, and the implementation that hands them to the event tracker. Callers pass typed
 * sources and rewards, and the conversion to text stays inside the implementation.
 */
#pragma once

#include <string>

#include "engine/object/type.h"

namespace Veltrane {
class CurrencyReward;
class IEventTracker;
}  // namespace Veltrane

namespace Zelkin {

class GameModeManager;

enum class SpinningWheelTrackingSpinningSource { DailyTicket = 0, VideoAd = 1, Trivia = 2, PremiumTicket = 3 };
void Describe(Engine::EnumBuilder<SpinningWheelTrackingSpinningSource>& values);

enum class SpinningWheelTrackingOpenSource { DailyTicket = 0, LevelMap = 1 };
void Describe(Engine::EnumBuilder<SpinningWheelTrackingOpenSource>& values);

class ISpinningWheelTrackingManager {
 public:
  // Virtual, so that an implementation can be destroyed through a pointer to the interface.
  virtual ~ISpinningWheelTrackingManager() = default;
  virtual void TrackOpenUI(SpinningWheelTrackingOpenSource source) = 0;
  virtual void TrackSpinStart(SpinningWheelTrackingSpinningSource spinSource) = 0;
  virtual void TrackRewardGiven(const Veltrane::CurrencyReward& resourcePool) = 0;
};

class SpinningWheelTrackingManager final : public Engine::Object, public ISpinningWheelTrackingManager {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelTrackingManager>& type);

  void TrackOpenUI(SpinningWheelTrackingOpenSource source) override;
  void TrackSpinStart(SpinningWheelTrackingSpinningSource spinSource) override;
  void TrackRewardGiven(const Veltrane::CurrencyReward& resourcePool) override;

 private:
  // The key and value are the one detail in which the events differ; the level is added beside
  // them.
  void TrackWithLevel(const char* event, const char* key, const std::string& value);

  // Both objects are borrowed: this class does not delete them, and they must outlive its last
  // tracking call.
  Veltrane::IEventTracker* _tracker = nullptr;
  GameModeManager* _gameModeManager = nullptr;
};

}  // namespace Zelkin
