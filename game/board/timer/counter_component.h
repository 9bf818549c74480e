#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/event.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class Label;
}
namespace Veltrane {
enum class TimeType;
}

namespace Zelkin {

/// Counts down and writes the time left into a label.
class CounterComponent final : public Engine::Component {
 public:
  enum class DisplayType {
    FULL = 0,        // "26:00:05"
    SHORT = 1,       // "1 day 2 hours"; below a day like FULL
    WITH_TYPES = 2,  // the two largest units
    OFFERS = 3       // like SHORT, with minutes
  };
  static void Describe(Engine::TypeBuilder<CounterComponent>& type);

  /// Shows the counter and starts it, towards a moment of the server's time. Cutting leaves out the hours of the clock
  /// form while they are 0.
  void SetUp(double endTimestamp, bool cutZeroMetrics, DisplayType displayType);
  /// Counts the game's time instead, which stands still while the machine sleeps.
  void BoardTimerSetUp(std::int64_t totalTime);
  /// A countdown that was paused goes on towards the same end.
  void TryStartTimer();
  /// Forgets the end of a running countdown.
  void Stop();
  bool IsRunning() const { return static_cast<bool>(_ticking); }
  /// The time between the two does not count.
  void Pause();
  void Resume();

  void SetColor(Engine::Color color);
  void SetTimeText();
  void SetShortTimeText(const std::vector<Veltrane::TimeType>& timeTypes, bool separateNumberAndUnit);

  bool DontResumeOnEnable = false;
  Engine::Event<> OnTimeEnded;
  Engine::Event<std::int64_t> OnTimeUpdated;  // each tick, with the seconds left
  Engine::Event<double> OnTimeUpdatedContinuous;

 protected:
  void OnEnable() override;
  void OnDisable() override { Stop(); }

 private:
  void Start(double endTimestamp, bool cutZeroMetrics, DisplayType displayType);
  /// In whole seconds.
  double Now() const;
  double SecondsLeft() const;
  Engine::Routine Tick();

  Engine::Ref<Engine::Label> _timeLeftText;
  float _updateRate = 1;  // seconds between ticks

  bool _cutZeroMetrics = false;
  DisplayType _displayType = DisplayType::FULL;
  bool _countsGameTime = false;
  double _endTimestamp = 0;
  std::optional<double> _pausedSecondsLeft;
  Engine::Routine _ticking;
};

}  // namespace Zelkin
