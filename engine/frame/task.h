#pragma once

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/frame/loop.h"
#include "engine/frame/routine.h"
#include "engine/object/console.h"

namespace Engine {

/// What awaiting a cancelled task throws.
class TaskCancelled : public std::runtime_error {
 public:
  TaskCancelled() : std::runtime_error("A task was canceled.") {}
};

/// Signals running work that it was cancelled.
class CancellationToken {
 public:
  CancellationToken() = default;  // one that is never cancelled
  bool IsCancelled() const { return _state && _state->Cancelled; }
  /// Called once, inside Cancel; at once when it is cancelled already.
  void Register(Action callback) const;
  /// Undoes Register, for work that ends before the token does.
  void Unregister(const Action& callback) const;

 private:
  friend class CancellationSource;
  struct State {
    std::atomic<bool> Cancelled = false;
    std::mutex Lock;
    std::vector<Action> Callbacks;
  };
  std::shared_ptr<State> _state;
};

class CancellationSource {
 public:
  CancellationSource() { _token._state = std::make_shared<CancellationToken::State>(); }
  CancellationToken Token() const { return _token; }
  bool IsCancelled() const { return _token.IsCancelled(); }
  void Cancel();

 private:
  CancellationToken _token;
};

enum class TaskStatus { Running, Succeeded, Failed, Cancelled };

/// What all handles of one task share. Any thread may complete it.
class TaskState : public AsyncOperation {
 public:
  TaskState();
  /// Logs a failure that nobody has asked for, while the game runs.
  ~TaskState() override;

  TaskStatus Status() const { return _status; }
  bool IsDone() const override { return _status != TaskStatus::Running; }
  std::exception_ptr Failure() const override;

  /// Runs where the task completes; at once when it has completed already.
  void OnCompleted(Action continuation);
  /// The first outcome counts; false for any later one, which is not kept either.
  bool Complete(TaskStatus status, std::exception_ptr failure = nullptr, const std::function<void()>& keep = {});

 private:
  std::mutex _lock;
  std::atomic<TaskStatus> _status = TaskStatus::Running;
  std::exception_ptr _failure;
  mutable std::atomic<bool> _isObserved = false;
  std::vector<Action> _continuations;
};

template <class T>
class TaskResult : public TaskState {
 public:
  std::optional<T> Value;
};
template <>
class TaskResult<void> : public TaskState {};

/// Resumes a coroutine on the main thread, or destroys it when its object or the whole game is gone.
class Resumption {
 public:
  Resumption(std::coroutine_handle<> coroutine, Life owner) : _coroutine(coroutine), _owner(std::move(owner)) {}
  Resumption(const Resumption&) = delete;
  ~Resumption() {
    if (_coroutine) _coroutine.destroy();
  }
  void Run() {
    if (_owner && !*_owner) return;
    std::exchange(_coroutine, nullptr).resume();
  }
  /// In this call when it is the main thread, else at the start of the next frame. Takes the only reference, so that
  /// a coroutine whose object is gone is destroyed on the main thread too.
  static void Schedule(std::shared_ptr<Resumption> resumption) {
    if (Console::IsMainThread()) {
      resumption->Run();
    } else {
      Loop::RunOnMainThread([resumption = std::move(resumption)] { resumption->Run(); });
    }
  }
  /// Schedules the coroutine once the task is complete. The awaiter that holds the task may be gone by the return.
  static void After(std::shared_ptr<TaskState> task, std::coroutine_handle<> coroutine, Life owner);

 private:
  std::coroutine_handle<> _coroutine;
  Life _owner;
};

template <class T>
struct TaskPromise;

/// Work with one outcome: a result, a failure or a cancellation. Whoever awaits it resumes on the main thread.
///
///   Task<int> Shop::Buy(std::string item) {
///     const Price price = co_await _prices->Ask(item);   // throws what failed there
///     co_return price.Coins;
///   }
///
/// A task runs at once up to its first wait. If nobody awaits it, its failure is logged. A method's task ends with its
/// object. A routine yields a task to wait for it.
///
/// Inside co_await make no closure that captures values and no plain struct with braces: GCC 12 destroys them twice.
/// Give them a name first; a test looks for it.
template <class T = void>
class [[nodiscard]] Task {
 public:
  using promise_type = TaskPromise<T>;

  Task() : Task(std::make_shared<TaskResult<T>>()) { _state->Complete(TaskStatus::Cancelled); }
  explicit Task(std::shared_ptr<TaskResult<T>> state) : _state(std::move(state)) {}

  TaskStatus Status() const { return _state->Status(); }
  bool IsDone() const { return _state->IsDone(); }
  bool IsSuccess() const { return Status() == TaskStatus::Succeeded; }
  /// The failure, TaskCancelled for a cancelled one, null else.
  std::exception_ptr Failure() const { return _state->Failure(); }
  /// The result of a task that succeeded; throws what it failed with.
  decltype(auto) Result() const {
    if (!IsDone()) throw std::logic_error("The task still runs");
    if (auto failure = Failure()) std::rethrow_exception(failure);
    if constexpr (!std::is_void_v<T>) return static_cast<const T&>(*_state->Value);
  }

  /// Runs where the task completes, on any thread; at once when it has completed already.
  void OnCompleted(Callback<void(const Task&)> continuation) const {
    _state->OnCompleted([continuation, task = *this] { continuation(task); });
  }

  operator std::shared_ptr<AsyncOperation>() const { return _state; }
  bool operator==(const Task&) const = default;

  static Task FromResult(auto&&... value);
  static Task FromFailure(std::exception_ptr failure) {
    auto state = std::make_shared<TaskResult<T>>();
    state->Complete(TaskStatus::Failed, std::move(failure));
    return Task(std::move(state));
  }

  struct Awaiter {
    Task Awaited;
    bool await_ready() const { return Awaited.IsDone() && Console::IsMainThread(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> coroutine) const {
      Resumption::After(Awaited._state, coroutine, coroutine.promise().Owner);
    }
    T await_resume() const {
      if (auto failure = Awaited.Failure()) std::rethrow_exception(failure);
      if constexpr (!std::is_void_v<T>) return *Awaited._state->Value;
    }
  };
  Awaiter operator co_await() const { return {*this}; }

 private:
  std::shared_ptr<TaskResult<T>> _state;
};

/// Completes a task by hand.
template <class T = void>
class TaskSource {
 public:
  Engine::Task<T> Task() const { return Engine::Task<T>(_state); }
  /// Each is false when the task has its outcome already.
  template <class... Args>
  bool SetResult(Args&&... value) const {
    if constexpr (!std::is_void_v<T>) {
      return _state->Complete(TaskStatus::Succeeded, nullptr,
                              [&] { _state->Value.emplace(std::forward<Args>(value)...); });
    } else {
      return _state->Complete(TaskStatus::Succeeded);
    }
  }
  bool SetFailure(std::exception_ptr failure) const { return _state->Complete(TaskStatus::Failed, std::move(failure)); }
  template <class Exception>
  requires std::is_base_of_v<std::exception, Exception>
  bool SetFailure(Exception exception) const { return SetFailure(std::make_exception_ptr(std::move(exception))); }
  bool SetCancelled() const { return _state->Complete(TaskStatus::Cancelled); }

 private:
  std::shared_ptr<TaskResult<T>> _state = std::make_shared<TaskResult<T>>();
};

template <class T>
Task<T> Task<T>::FromResult(auto&&... value) {
  TaskSource<T> source;
  source.SetResult(std::forward<decltype(value)>(value)...);
  return source.Task();
}

namespace Detail {

struct TaskPromiseBase {
  Life Owner;
  TaskStatus Outcome = TaskStatus::Cancelled;  // a coroutine that never reaches its end was given up
  std::exception_ptr Problem;

  TaskPromiseBase() = default;
  template <class First, class... Rest>
  explicit TaskPromiseBase(First& first, Rest&...) {
    using Self = std::remove_cvref_t<First>;
    if constexpr (std::is_base_of_v<Object, Self>) Owner = first.Alive();
    static_assert(!(requires { &Self::operator(); } && std::is_class_v<Self> && !std::is_default_constructible_v<Self>),
                  "a lambda that captures cannot be a task: its captures die first; pass values as arguments");
  }
  std::suspend_never initial_suspend() noexcept { return {}; }
  std::suspend_never final_suspend() noexcept { return {}; }  // the promise's destructor completes the task
  void unhandled_exception() {
    Problem = std::current_exception();
    Outcome = TaskStatus::Failed;
    try {
      throw;
    } catch (const TaskCancelled&) {
      Outcome = TaskStatus::Cancelled;
    } catch (...) {
    }
  }
};

}  // namespace Detail

template <class T>
struct TaskPromise : Detail::TaskPromiseBase {
  using TaskPromiseBase::TaskPromiseBase;
  ~TaskPromise() { State->Complete(Outcome, Problem); }
  Task<T> get_return_object() { return Task<T>(State); }
  template <class Value>
  void return_value(Value&& value) {
    State->Value.emplace(std::forward<Value>(value));
    Outcome = TaskStatus::Succeeded;
  }
  std::shared_ptr<TaskResult<T>> State = std::make_shared<TaskResult<T>>();
};

template <>
struct TaskPromise<void> : Detail::TaskPromiseBase {
  using TaskPromiseBase::TaskPromiseBase;
  ~TaskPromise() { State->Complete(Outcome, Problem); }
  Task<> get_return_object() { return Task<>(State); }
  void return_void() { Outcome = TaskStatus::Succeeded; }
  std::shared_ptr<TaskResult<void>> State = std::make_shared<TaskResult<void>>();
};

}  // namespace Engine
