/*
 * Counts down to an end time on a label, by server time or by the game clock. Both set-ups go
 * through Start, which writes the text and launches the Tick coroutine. _ticking is set while that
 * runs, and _pausedSecondsLeft holds the remainder during a pause.
 */
#include "game/board/timer/counter_component.h"

#include <cmath>

#include "engine/frame/loop.h"
#include "engine/ui/graphics/label.h"
#include "framework/util/time/time_utils.h"
#include "game/model/time/date_utils.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

void CounterComponent::Describe(Engine::TypeBuilder<CounterComponent>& type) {
  type.Base<Component>()
      .Field("timeLeftText", &CounterComponent::_timeLeftText)
      .Field("updateRate", &CounterComponent::_updateRate);
}

double CounterComponent::Now() const {
  // Game time is cut to whole seconds: 90 s set at 12.7 end at 12 + 90 = 102, and 89 are left from
  // 13.0 on.
  return _countsGameTime ? std::floor(Engine::Time::Now()) : static_cast<double>(DateUtils::NowServerTimestamp());
}

double CounterComponent::SecondsLeft() const {
  return _pausedSecondsLeft.value_or(_endTimestamp - Now());
}

void CounterComponent::SetUp(double endTimestamp, bool cutZeroMetrics, DisplayType displayType) {
  _countsGameTime = false;
  Start(endTimestamp, cutZeroMetrics, displayType);
}

void CounterComponent::BoardTimerSetUp(std::int64_t totalTime) {
  _countsGameTime = true;
  Start(Now() + static_cast<double>(totalTime), true, DisplayType::SHORT);
}

void CounterComponent::Start(double endTimestamp, bool cutZeroMetrics, DisplayType displayType) {
  _endTimestamp = endTimestamp;
  _cutZeroMetrics = cutZeroMetrics;
  _displayType = displayType;
  // Cleared before the text is written, or SecondsLeft would still give the old remainder. A Tick
  // already running is not restarted; it picks up the new end by itself.
  _pausedSecondsLeft.reset();
  SetTimeText();
  Host().SetActive(true);
  TryStartTimer();
  // Under a hidden screen Resume starts it, as after a pause
  if (!_ticking && DontResumeOnEnable && SecondsLeft() > 0) _pausedSecondsLeft = SecondsLeft();
}

void CounterComponent::OnEnable() {
  if (!DontResumeOnEnable) TryStartTimer();
}

void CounterComponent::TryStartTimer() {
  // A time that is already up starts nothing, so OnTimeEnded is not raised for it.
  if (!Host().IsActive() || _ticking || _endTimestamp <= Now()) return;
  // Counting goes on from the unchanged end, so a pause left this way has used up time: with end
  // 100, paused at 70 and enabled at 80, 20 s are left.
  _pausedSecondsLeft.reset();
  _ticking = StartCoroutine(Tick());
}

Engine::Routine CounterComponent::Tick() {
  for (;;) {
    SetTimeText();
    co_yield Engine::Routine::Seconds{_updateRate};
    const double left = SecondsLeft();
    // Exactly 0 still raises the updates; the end follows at the first step below it.
    if (left < 0) break;
    OnTimeUpdatedContinuous.Raise(left);
    OnTimeUpdated.Raise(static_cast<std::int64_t>(left));
  }
  _ticking = nullptr;  // first, so that a handler can start it anew
  // Also before the event, or it would wipe the end that a handler sets through Start. At 0,
  // OnEnable does not start the timer again.
  _endTimestamp = 0;
  OnTimeEnded.Raise();
}

void CounterComponent::Stop() {
  if (!_ticking) return;
  _endTimestamp = 0;
  StopCoroutine(std::exchange(_ticking, nullptr));
}

void CounterComponent::Pause() {
  if (!_ticking) return;
  _pausedSecondsLeft = SecondsLeft();
  StopCoroutine(std::exchange(_ticking, nullptr));
}

void CounterComponent::Resume() {
  if (!_pausedSecondsLeft || !Host().IsActive()) return;
  // Moves the end by the length of the pause: 30 s held and resumed at 200 give an end of 230.
  _endTimestamp = Now() + *std::exchange(_pausedSecondsLeft, std::nullopt);
  _ticking = StartCoroutine(Tick());  // also at 0, since the end is still to be told
}

void CounterComponent::SetColor(Engine::Color color) {
  _timeLeftText->Color = color;
}

void CounterComponent::SetTimeText() {
  using enum Veltrane::TimeType;
  const auto left = static_cast<std::int64_t>(std::max(0.0, SecondsLeft()));
  switch (_displayType) {
    case DisplayType::FULL:
      return _timeLeftText->SetText(ZKUtils::GetLocalizedTime(left, _cutZeroMetrics));
    case DisplayType::SHORT:
      return SetShortTimeText({DAY, HOUR}, true);
    case DisplayType::WITH_TYPES:
      return _timeLeftText->SetText(ZKUtils::GetLocalizedTimeWithTypes(left));
    case DisplayType::OFFERS:
      return SetShortTimeText({DAY, HOUR, MIN}, true);
  }
}

// The units count only from a full day on: 86399 s take the plain format, 86400 s the given units.
// _cutZeroMetrics matters only below that.
void CounterComponent::SetShortTimeText(const std::vector<Veltrane::TimeType>& timeTypes, bool separateNumberAndUnit) {
  const std::chrono::seconds left(static_cast<std::int64_t>(std::max(0.0, SecondsLeft())));
  _timeLeftText->SetText(left < std::chrono::days(1)
                             ? ZKUtils::GetLocalizedTime(left.count(), _cutZeroMetrics)
                             : Veltrane::TimeUtils::GetLocalizedTimeWithTypes(
                                   left, timeTypes, 0, Veltrane::RoundingMode::FLOOR, separateNumberAndUnit, false));
}

}  // namespace Zelkin
