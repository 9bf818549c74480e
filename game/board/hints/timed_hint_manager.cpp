/*
 * Counts down on a frame event and calls the given action each time the interval runs out. The
 * interval is looked up by level type, and with a value of 0 or less, as for a mode that is not
 * allowed, Update is not subscribed.
 */
#include "game/board/hints/timed_hint_manager.h"

#include "engine/frame/loop.h"
#include "framework/data/attr/attr.h"

namespace Zelkin {

// _timer is initialised from _interval, so _interval must stay declared before it.
TimedHintManager::TimedHintManager(Engine::Action giveHint, Engine::Event<>& update, const Veltrane::Attr& intervals,
                                   LevelType levelType, bool isAllowedGameMode)
    : _giveHint(std::move(giveHint)),
      _update(update),
      _interval(isAllowedGameMode ? ParseInterval(intervals, levelType) : 0),
      _timer(_interval) {
  ScheduleUpdate();
}

float TimedHintManager::ParseInterval(const Veltrane::Attr& intervals, LevelType levelType) {
  const std::string key = Engine::ToLower(Engine::ToText(levelType));
  return intervals.IsDic() && intervals.AsDic().ContainsKey(key) ? intervals[key].ToFloat() : -1;
}

void TimedHintManager::ScheduleUpdate() {
  // Unsubscribing first keeps repeated calls from adding Update twice, which would double the
  // countdown's speed.
  UnscheduleUpdate();
  if (_interval > 0) _update += Engine::Method<&TimedHintManager::Update>(this);
}

void TimedHintManager::UnscheduleUpdate() {
  _update -= Engine::Method<&TimedHintManager::Update>(this);
}

void TimedHintManager::Update() {
  _timer -= Engine::Time::Delta();
  if (_timer > 0) return;
  // The overshoot is dropped: with an interval of 30, a timer at -0.02 restarts at 30, not 29.98.
  _timer = _interval;
  _giveHint();
}

}  // namespace Zelkin
