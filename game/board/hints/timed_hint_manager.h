#pragma once

#include "engine/object/event.h"
#include "game/model/levels/level_model_shared.h"

namespace Veltrane {
class Attr;
}

namespace Zelkin {

/// Gives a free hint every so many seconds, whatever the player finds meanwhile.
class TimedHintManager final : public Engine::Object {
 public:
  /// Starts at once, on an event that is raised every frame. Without an interval above 0 it never gives one.
  TimedHintManager(Engine::Action giveHint, Engine::Event<>& update, const Veltrane::Attr& intervals,
                   LevelType levelType, bool isAllowedGameMode);

  /// The seconds under the type's name in lower case; -1 when there are none.
  static float ParseInterval(const Veltrane::Attr& intervals, LevelType levelType);

  void ScheduleUpdate();
  /// The countdown stands still until it is scheduled again.
  void UnscheduleUpdate();

 private:
  void Update();

  Engine::Action _giveHint;
  Engine::Event<>& _update;
  float _interval, _timer;
};

}  // namespace Zelkin
