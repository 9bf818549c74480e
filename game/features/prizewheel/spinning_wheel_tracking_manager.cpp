/*
 * Reports what happens on the wheels as analytics events. Each event carries one nested dictionary
 * under the same key, and the details lie inside it. Spin starts and rewards go through
 * TrackWithLevel, which adds the current level, while the opening of the wheel is sent directly
 * with its source alone.
 */
#include "game/features/prizewheel/spinning_wheel_tracking_manager.h"

#include "engine/object/type_builder.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/economy/models/reward.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {
namespace {

constexpr const char* kDictionaryId = "spinningwheel";

}  // namespace

void Describe(Engine::EnumBuilder<SpinningWheelTrackingSpinningSource>& values) {
  using enum SpinningWheelTrackingSpinningSource;
  values.Values<DailyTicket, VideoAd, Trivia, PremiumTicket>();
}

void Describe(Engine::EnumBuilder<SpinningWheelTrackingOpenSource>& values) {
  using enum SpinningWheelTrackingOpenSource;
  values.Values<DailyTicket, LevelMap>();
}

void SpinningWheelTrackingManager::Describe(Engine::TypeBuilder<SpinningWheelTrackingManager>& type) {
  // The tracking methods use both pointers without a null check, so they must be filled in before
  // the first event.
  type.Required(&SpinningWheelTrackingManager::_tracker).Required(&SpinningWheelTrackingManager::_gameModeManager);
}

void SpinningWheelTrackingManager::TrackOpenUI(SpinningWheelTrackingOpenSource source) {
  _tracker->TrackEvent("spinningwheel.open", {{kDictionaryId, Veltrane::AttrDic{{"source", Engine::ToText(source)}}}});
}

void SpinningWheelTrackingManager::TrackSpinStart(SpinningWheelTrackingSpinningSource spinSource) {
  TrackWithLevel("spinningwheel.spinstarted", "spin_source", Engine::ToText(spinSource));
}

void SpinningWheelTrackingManager::TrackRewardGiven(const Veltrane::CurrencyReward& resourcePool) {
  TrackWithLevel("spinningwheel.rewards_given", "resources", resourcePool.Value.ToString());
}

void SpinningWheelTrackingManager::TrackWithLevel(const char* event, const char* key, const std::string& value) {
  // The level is read at the moment of sending, so a reward carries the level at which it is
  // given, which need not be that of the spin's start.
  const Veltrane::AttrDic attributes{{key, value}, {"level", _gameModeManager->GameMode()->CurrentLevel()}};
  _tracker->TrackEvent(event, {{kDictionaryId, attributes}});
}

}  // namespace Zelkin
