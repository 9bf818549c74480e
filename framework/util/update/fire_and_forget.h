#pragma once

#include "engine/frame/task.h"
#include "framework/util/log/log.h"

namespace Veltrane {

/// For a task that nobody awaits: a failure is logged, a cancellation is silent.
template <class T>
void FireAndForget(const Engine::Task<T>& task) {
  task.OnCompleted([](const Engine::Task<T>& done) {
    if (done.Status() == Engine::TaskStatus::Failed) LogX(done.Failure());
  });
}

}  // namespace Veltrane
