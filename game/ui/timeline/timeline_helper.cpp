/*
 * Moves a manual director on by scaled frame time and then tells the handlers its time; the pause
 * is itself such a handler, which removes itself once it has fired.
 */
#include "game/ui/timeline/timeline_helper.h"

#include <cmath>

#include "engine/frame/loop.h"

namespace Zelkin {

void TimelineHelper::SetTimeScale(float timeScale) {
  _timeScale = timeScale;
  Engine::TimelineDirector* director = Director();
  // Going back to a speed of 1 does not leave manual mode.
  if (director && std::abs(timeScale - 1) > 0.001f) director->UpdateMode = Engine::DirectorUpdateMode::Manual;
}

Engine::TimelineDirector* TimelineHelper::Director() const {
  if (!_director) _director = Host().GetComponent<Engine::TimelineDirector>();
  return _director.Get();
}

void TimelineHelper::PauseAt(double time) {
  _pauseAt = time;
  OnUpdate.Clear();
  OnUpdate += Engine::Method<&TimelineHelper::CheckPause>(this);
}

void TimelineHelper::CheckPause(double time) {
  if (time < _pauseAt) return;
  OnUpdate -= Engine::Method<&TimelineHelper::CheckPause>(this);
  Director()->Pause();
}

void TimelineHelper::OnLateUpdate() {
  Engine::TimelineDirector* director = Director();
  if (!director) return;
  if (director->UpdateMode == Engine::DirectorUpdateMode::Manual) {
    // At a scale of 2 and a frame of 0.02 seconds, time 1.00 becomes 1.04.
    director->SetTime(director->Time() + static_cast<double>(Engine::Time::Delta() * _timeScale));
    director->Evaluate();
  }
  OnUpdate.Raise(director->Time());
}

}  // namespace Zelkin
