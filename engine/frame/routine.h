#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/object/callback.h"

namespace Engine {

/// Background work: loading a scene, fetching a file. A routine that yields one waits until it is done.
class AsyncOperation : public Object {
 public:
  virtual bool IsDone() const = 0;
  /// From 0 to 1.
  virtual float Progress() const { return IsDone() ? 1.0f : 0.0f; }
  /// The exception that it failed with; rethrown in whoever waits for it.
  virtual std::exception_ptr Failure() const { return nullptr; }
};

/// A resumable per-frame routine: a step runs it to its next yield.
///
///   Routine HomeScreen::Appear() {
///     co_yield Routine::Seconds{0.1f};
///     co_yield Blink(2);               // runs to its end before the next line; if it fails, so does this line
///     co_yield Routine::NextFrame{};
///   }
///
/// A handle: copies are the same routine, it compares, and it can be null. It is a member or a free function, never a
/// lambda with captures, and takes its arguments by value. A member's routine ends with its object.
/// Inside co_yield and co_await a closure may capture plain values only (this, references, numbers): GCC 12 destroys
/// the others twice. One that has a name is safe.
class Routine {
 public:
  struct NextFrame {
    bool operator==(const NextFrame&) const = default;
  };
  struct EndOfFrame {
    bool operator==(const EndOfFrame&) const = default;
  };
  struct FixedStep {  // 50 times a second of game time
    bool operator==(const FixedStep&) const = default;
  };
  struct Seconds {  // of game time, which may be slowed or stopped
    float Scaled;
    bool operator==(const Seconds&) const = default;
  };
  struct RealSeconds {
    float Unscaled;
    bool operator==(const RealSeconds&) const = default;
  };
  struct Until {  // polled once a frame
    template <std::convertible_to<Callback<bool()>> Question>
    explicit Until(Question&& condition) : Condition(std::forward<Question>(condition)) {
      static_assert(std::is_lvalue_reference_v<Question> || std::is_trivially_destructible_v<Question>,
                    "GCC 12 destroys the captures of a closure inside co_yield twice: give the closure a name first");
    }
    Callback<bool()> Condition;
    bool operator==(const Until&) const = default;
  };
  using Wait = std::variant<NextFrame, EndOfFrame, FixedStep, Seconds, RealSeconds, Until,
                            std::shared_ptr<AsyncOperation>, Routine>;

  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  Routine(std::nullptr_t) {}

  /// One step; false once it has ended. An exception inside is rethrown here and ends it.
  bool MoveNext();
  /// What it waits for since its last step.
  const Wait& Current() const;
  bool IsDone() const;

  explicit operator bool() const { return _frame != nullptr; }
  bool operator==(const Routine&) const = default;
  bool operator==(std::nullptr_t) const { return _frame == nullptr; }

 private:
  friend class Routines;
  struct Frame;
  explicit Routine(Handle handle);
  std::shared_ptr<Frame> _frame;
};

struct Routine::promise_type {
  Wait Waits = NextFrame{};
  std::exception_ptr Failure;        // of the last step
  std::exception_ptr NestedFailure;  // of the routine it waited for
  Life Owner;

  promise_type() = default;
  ~promise_type();
  template <class First, class... Rest>
  explicit promise_type(First& first, Rest&...) {  // for a member, the first argument is its object
    using Self = std::remove_cvref_t<First>;
    if constexpr (std::is_base_of_v<Object, Self>) Owner = first.Alive();
    static_assert(!(requires { &Self::operator(); } && std::is_class_v<Self> && !std::is_default_constructible_v<Self>),
                  "a lambda that captures cannot be a routine: its captures die first; pass values as arguments");
  }
  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { Failure = std::current_exception(); }

  struct Yield : std::suspend_always {
    promise_type& Promise;
    explicit Yield(promise_type& promise) : Promise(promise) {}
    void await_resume() const {
      if (auto failure = std::exchange(Promise.NestedFailure, nullptr)) std::rethrow_exception(failure);
    }
  };
  Yield yield_value(Wait wait);
  void await_transform() = delete;  // a routine yields; it does not await
};

struct Routine::Frame {
  explicit Frame(Handle coroutine) : Coroutine(coroutine) {}
  Frame(const Frame&) = delete;
  ~Frame() { Coroutine.destroy(); }
  Handle Coroutine;
  bool Ended = false;
  bool Running = false;
};

/// Steps routines, one step a frame, in the order in which they were started.
class Routines : public Object {
 public:
  Routines();
  static Routines& Get();

  /// Runs a routine to its first wait at once and returns the same handle. With an owner it ends with it, and
  /// StopAll finds it. An empty routine starts nothing. A failure is logged; a routine that waits for this one gets it instead.
  Routine Start(Routine routine, const Object* owner = nullptr);
  /// Ends a routine, and what it waits for when it began that itself. Nothing happens to one that has ended.
  void Stop(const Routine& routine);
  void StopAll(const Object* owner);
  /// Frees finished routines, and with them their local variables.
  void Release();
  bool IsRunning(const Routine& routine) const;
  std::size_t Count() const;

 private:
  struct Entry {
    Routine Work;  // never null
    Life Owner;
    Ref<const Object> About;       // named in the log when the routine fails
    std::shared_ptr<Entry> Child;  // started because this one waits for it, and ends with it
    double ReadyAt = 0;            // a time or a number of steps, as the wait counts
    int ReadyAtFrame = 0;          // the first frame in which it may go on
    bool Ended = false;
    bool IsPreparing = false;  // it goes on by itself when its child ends at once
  };
  using Entries = std::vector<std::shared_ptr<Entry>>;

  void RunUpdate();
  void RunEndOfFrame();
  void RunReady(bool endOfFrame);
  bool IsReady(const Entry& entry, bool endOfFrame) const;
  void Begin(const std::shared_ptr<Entry>& entry);
  /// Steps it until it has to wait.
  void Advance(const std::shared_ptr<Entry>& entry);
  /// Sets up what it waits for now. False: nothing to wait for, it may go on at once.
  bool Prepare(Entry& entry);
  void End(const std::shared_ptr<Entry>& entry, std::exception_ptr failure);
  void Stop(Entry& entry);
  /// Hands the failure of the operation it waited for to the line that waited.
  static void TakeFailure(const Routine& routine);
  std::shared_ptr<Entry> Find(const Routine& routine) const;

  Entries _entries;
  double _fixedTime = 0;
  double _fixedSteps = 0;
  int _endedFrame = 0;  // the last frame whose end has begun
};

}  // namespace Engine
