/*
 * Gives a step its progress and its start; with an expected duration, progress follows the time
 * and not the work.
 */
#include "framework/loading/loading_operation.h"

namespace Veltrane {

LoadingOperation::LoadingOperation(float duration, Engine::Action start) : _expectedDuration(duration) {
  if (start) _start = [start](LoadingOperation&) { start(); };
}

float LoadingOperation::Progress() const {
  // With a duration of 2, an elapsed 0.5 gives 0.25; beyond 2 it stays at 1, finished or not.
  if (_expectedDuration > 0) return std::min(_currentTimeProgress / _expectedDuration, 1.0f);
  return _hasFinished ? 1 : 0;
}

void LoadingOperation::Start() {
  _start ? _start(*this) : Finish();
}

}  // namespace Veltrane
