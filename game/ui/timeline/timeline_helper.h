#pragma once

#include <vector>

#include "engine/motion/timeline/timeline_director.h"

namespace Zelkin {

/// Runs beside a timeline director: it calls handlers every frame and moves a director that is in manual mode on, at
/// any speed. TimelineExtensions adds one where it is needed.
class TimelineHelper : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TimelineHelper>& type) { type.Base<Engine::Component>(); }

  /// Called every frame with the director's time.
  Engine::Event<double> OnUpdate;
  std::vector<Engine::Callback<void(double)>> RegisteredActions() const { return OnUpdate.Handlers(); }

  float TimeScale() const { return _timeScale; }
  /// Another speed than 1 takes the director into manual mode.
  void SetTimeScale(float timeScale);

  // As PlayTimeScale was given them; nothing stops at the end.
  double StartTime = 0, EndTime = 0;

  /// Pauses the director in the first frame that is there or past it. Any other handler goes.
  void PauseAt(double time);

  /// None when the object has none.
  Engine::TimelineDirector* Director() const;

 protected:
  void OnLateUpdate() override;

 private:
  void CheckPause(double time);

  mutable Engine::Ref<Engine::TimelineDirector> _director;
  float _timeScale = 1;
  double _pauseAt = 0;
};

}  // namespace Zelkin
