#pragma once

#include "engine/frame/task.h"
#include "framework/util/update/main_thread_action_dispatcher.h"

namespace Veltrane {

/// The task outcomes for which a continuation runs. For any other, the continuation's task is cancelled.
enum class TaskContinuationOptions { None, OnlyOnRanToCompletion, OnlyOnFaulted, OnlyOnCanceled };

/// Runs a callback on the main thread in the next frame and returns its result as a task. Thread-safe. The task is
/// cancelled if the token is cancelled by then, or if no services are running.
template <class Method>
auto RunOnMainThreadAsync(Method callback, Engine::CancellationToken token = {}) {
  using Result = std::invoke_result_t<Method>;
  Engine::TaskSource<Result> source;
  const auto dispatcher = MainThreadActionDispatcher::Current();
  if (!dispatcher) {
    source.SetCancelled();
    return source.Task();
  }
  dispatcher->Add([source, callback = std::move(callback), token]() mutable {
    if (token.IsCancelled()) {
      source.SetCancelled();
      return;
    }
    try {
      if constexpr (std::is_void_v<Result>) {
        callback();
        source.SetResult();
      } else {
        source.SetResult(callback());
      }
    } catch (...) {  // reported through the task
      source.SetFailure(std::current_exception());
    }
  });
  return source.Task();
}

namespace Detail {

/// Forwards a task's outcome to a task source.
template <class T>
void Mirror(const Engine::Task<T>& from, const Engine::TaskSource<T>& to) {
  from.OnCompleted([to](const Engine::Task<T>& task) {
    if (task.Status() == Engine::TaskStatus::Cancelled) {
      to.SetCancelled();
    } else if (const std::exception_ptr failure = task.Failure()) {
      to.SetFailure(failure);
    } else if constexpr (std::is_void_v<T>) {
      to.SetResult();
    } else {
      to.SetResult(task.Result());
    }
  });
}

inline bool Allows(TaskContinuationOptions options, Engine::TaskStatus status) {
  switch (options) {
    case TaskContinuationOptions::OnlyOnRanToCompletion:
      return status == Engine::TaskStatus::Succeeded;
    case TaskContinuationOptions::OnlyOnFaulted:
      return status == Engine::TaskStatus::Failed;
    case TaskContinuationOptions::OnlyOnCanceled:
      return status == Engine::TaskStatus::Cancelled;
    default:
      return true;
  }
}

template <class T, class Method>
auto ContinueOnMainThread(const Engine::Task<T>& task, Method continuation, Engine::CancellationToken token,
                          TaskContinuationOptions options) {
  using Result = std::invoke_result_t<Method, const Engine::Task<T>&>;
  Engine::TaskSource<Result> source;
  const Engine::Action giveUp = [source] { source.SetCancelled(); };
  token.Register(giveUp);  // the task may never end
  task.OnCompleted(
      [source, continuation = std::move(continuation), token, options, giveUp](const Engine::Task<T>& done) {
        token.Unregister(giveUp);
        if (token.IsCancelled() || !Allows(options, done.Status())) {
          source.SetCancelled();
          return;
        }
        Mirror(RunOnMainThreadAsync([continuation, done] { return continuation(done); }, token), source);
      });
  return source.Task();
}

}  // namespace Detail

/// Continues a finished task on the main thread:
///
///   ContinueWithOnMainThread(task, [](const Task<int>& done) { ... });
///
/// The continuation receives the task whatever its outcome; its own result or exception completes the returned task.
template <class T, class Method>
auto ContinueWithOnMainThread(const Engine::Task<T>& task, Method continuation, Engine::CancellationToken token = {}) {
  return Detail::ContinueOnMainThread(task, std::move(continuation), std::move(token), TaskContinuationOptions::None);
}
template <class T, class Method>
auto ContinueWithOnMainThread(const Engine::Task<T>& task, Method continuation, TaskContinuationOptions options) {
  return Detail::ContinueOnMainThread(task, std::move(continuation), {}, options);
}

}  // namespace Veltrane
