/*
 * Runs coroutines from the frame loop, once in the Routines phase and once at the end of the
 * frame. Each pass walks _entries, asks IsReady about the current wait, and lets Advance resume
 * the routine until Prepare finds something to wait for. A routine that ends by itself wakes its
 * waiters through End. One that is stopped is only marked, and its waiters notice in a later
 * check. Ended entries mostly stay in the list until Release, so indexes hold during a pass.
 */
#include "engine/frame/routine.h"

#include <algorithm>

#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Engine {

namespace {
constexpr double FixedStepLength = 0.02;
constexpr double Rounding = 1e-6;  // sixty frames of a sixtieth are a second

// Points into the promise, so the result is good only until the next MoveNext overwrites the wait.
// Null when the routine waits for something else.
const Routine* Nested(const Routine& routine) {
  return std::get_if<Routine>(&routine.Current());
}
}  // namespace

Routine::promise_type::~promise_type() = default;

auto Routine::promise_type::yield_value(Wait wait) -> Yield {
  Waits = std::move(wait);
  return Yield(*this);
}

Routine::Routine(Handle handle) : _frame(std::make_shared<Frame>(handle)) {}

const Routine::Wait& Routine::Current() const {
  return _frame->Coroutine.promise().Waits;
}

// A null handle counts as done. An empty Owner means that the routine belongs to no object, not
// that its object is gone.
bool Routine::IsDone() const {
  if (!_frame || _frame->Ended || _frame->Coroutine.done()) return true;
  const Life& owner = _frame->Coroutine.promise().Owner;
  return owner && !*owner;
}

bool Routine::MoveNext() {
  // Running keeps a routine from resuming itself, directly or through others: resuming a coroutine
  // that is not suspended is undefined.
  if (IsDone() || _frame->Running) return false;
  const std::shared_ptr<Frame> kept = _frame;  // it may let go of its own handle
  auto& promise = kept->Coroutine.promise();
  promise.Waits = NextFrame{};  // a routine that runs waits for no other
  kept->Running = true;
  kept->Coroutine.resume();
  kept->Running = false;
  // The promise caught the exception inside the coroutine. It is thrown again only here, after
  // Running is reset, and the exchange leaves none behind.
  if (auto failure = std::exchange(promise.Failure, nullptr)) {
    kept->Ended = true;
    std::rethrow_exception(failure);
  }
  return !kept->Coroutine.done();
}

Routines::Routines() {
  Loop::Current().During(Phase::Routines) += Method<&Routines::RunUpdate>(this);
  Loop::Current().During(Phase::EndOfFrame) += Method<&Routines::RunEndOfFrame>(this);
}

Routines& Routines::Get() {
  return Loop::Current().Part<Routines>();
}

Routine Routines::Start(Routine routine, const Object* owner) {
  // Turning away null and finished routines here lets the rest of the class use Work._frame
  // unchecked.
  if (routine.IsDone()) return routine;
  auto entry = std::make_shared<Entry>();
  entry->Work = routine;
  if (owner) entry->Owner = owner->Alive();
  entry->About = owner;
  Begin(entry);
  return routine;
}

void Routines::Begin(const std::shared_ptr<Entry>& entry) {
  _entries.push_back(entry);
  Advance(entry);
  // If the routine started others that still wait, they lie behind it and it stays until Release:
  // with A ended in [A, B], the back is B.
  if (entry->Ended && _entries.back() == entry) _entries.pop_back();
}

void Routines::Advance(const std::shared_ptr<Entry>& entry) {
  for (;;) {
    try {
      if (!entry->Work.MoveNext()) return End(entry, nullptr);
    } catch (...) {
      return End(entry, std::current_exception());
    }
    // A step may stop its own routine. Ended is then set already, and no wait may be prepared for
    // it.
    if (entry->Ended || Prepare(*entry)) return;
  }
}

bool Routines::Prepare(Entry& entry) {
  const Routine::Wait& wait = entry.Work.Current();
  const int frame = Time::FrameCount();
  // By default the earliest return is the next frame: a wait begun in frame 10 gets 11, so even
  // Seconds{0} does not resume in frame 10.
  entry.ReadyAtFrame = frame + 1;
  if (const auto* scaled = std::get_if<Routine::Seconds>(&wait)) {
    entry.ReadyAt = Time::Now() + static_cast<double>(scaled->Scaled);
  } else if (const auto* real = std::get_if<Routine::RealSeconds>(&wait)) {
    entry.ReadyAt = Time::UnscaledNow() + static_cast<double>(real->Unscaled);
  } else if (std::get_if<Routine::FixedStep>(&wait)) {
    entry.ReadyAt = _fixedSteps + 1;
  } else if (std::get_if<Routine::EndOfFrame>(&wait)) {
    // Before the end of this frame has begun, the wait can still be met in it. A routine that
    // yields this during the end-of-frame pass keeps frame + 1, or it could run twice in one
    // frame.
    if (_endedFrame != frame) entry.ReadyAtFrame = frame;
  } else if (const auto* operation = std::get_if<std::shared_ptr<AsyncOperation>>(&wait)) {
    // A null operation counts as done. For a finished one the failure is handed over first, so
    // that the co_yield throws when Advance resumes at once.
    if (*operation && !(*operation)->IsDone()) return true;
    TakeFailure(entry.Work);
    return false;
  } else if (const auto* nested = std::get_if<Routine>(&wait)) {
    if (nested->IsDone()) return false;
    entry.ReadyAtFrame = frame;
    // It does not become a Child, so stopping this entry leaves it running. End still finds this
    // entry as a waiter by its wait.
    if (Find(*nested)) return true;  // it runs already, on its own
    const auto child = std::make_shared<Entry>();
    child->Work = *nested;
    child->Owner = entry.Owner;
    entry.Child = child;
    // The child may end inside Begin, and End would then advance this entry while Advance is still
    // preparing it. The flag leaves that to the return value: false makes the loop in Advance go
    // on.
    entry.IsPreparing = true;
    Begin(child);
    entry.IsPreparing = false;
    return !child->Ended;
  }
  return true;
}

void Routines::End(const std::shared_ptr<Entry>& entry, std::exception_ptr failure) {
  if (entry->Ended) return;
  entry->Ended = true;
  // The frame is shared by all copies of the handle, so IsDone is true for each of them from here
  // on.
  entry->Work._frame->Ended = true;
  // The waiters are collected first because Advance may start routines, and a push_back would
  // invalidate the loop over _entries.
  Entries waiting;
  for (const auto& other : _entries) {
    if (other->Ended) continue;
    if (const Routine* nested = Nested(other->Work); nested && *nested == entry->Work) waiting.push_back(other);
  }
  // With a waiter the failure is not logged here. It is thrown at the waiter's co_yield, and if
  // nobody catches it there, the waiter's own End decides again.
  if (failure && waiting.empty()) Console::Exception(failure, entry->About.Get());
  for (const auto& other : waiting) {
    other->Child = nullptr;
    other->Work._frame->Coroutine.promise().NestedFailure = failure;
    if (!other->IsPreparing) Advance(other);
  }
}

bool Routines::IsReady(const Entry& entry, bool endOfFrame) const {
  const Routine::Wait& wait = entry.Work.Current();
  if (entry.ReadyAtFrame > Time::FrameCount()) return false;
  // Waits for the end of the frame are met only in that pass, and that pass serves no others, so
  // either one without the other gives false.
  if (endOfFrame || std::get_if<Routine::EndOfFrame>(&wait))
    return endOfFrame && std::get_if<Routine::EndOfFrame>(&wait);
  if (std::get_if<Routine::Seconds>(&wait)) return Time::Now() + Rounding >= entry.ReadyAt;
  if (std::get_if<Routine::RealSeconds>(&wait)) return Time::UnscaledNow() + Rounding >= entry.ReadyAt;
  if (std::get_if<Routine::FixedStep>(&wait)) return _fixedSteps >= entry.ReadyAt;
  if (const auto* until = std::get_if<Routine::Until>(&wait)) return until->Condition();
  if (const auto* operation = std::get_if<std::shared_ptr<AsyncOperation>>(&wait))
    return !*operation || (*operation)->IsDone();
  if (const auto* nested = std::get_if<Routine>(&wait)) return nested->IsDone();  // it was stopped, or lost its object
  return true;
}

void Routines::RunReady(bool endOfFrame) {
  for (std::size_t at = 0, count = _entries.size(); at < count;
       ++at) {  // new ones come behind and took their step already
    // A copy, not a reference: a routine started during Advance may make the vector move its
    // elements.
    const std::shared_ptr<Entry> entry = _entries[at];
    if (entry->Ended || entry->Work._frame->Running) continue;
    // Its waiters are not woken here. They find the nested routine done in IsReady and go on
    // without a failure.
    if ((entry->Owner && !*entry->Owner) || entry->Work.IsDone()) {
      Stop(*entry);
      continue;
    }
    bool ready = true;
    try {
      ready = IsReady(*entry, endOfFrame);
    } catch (...) {  // a condition that fails does so where the routine waits for it
      // ready is still true, so the routine is resumed and the exception comes out of its
      // co_yield.
      entry->Work._frame->Coroutine.promise().NestedFailure = std::current_exception();
    }
    if (!ready) continue;
    TakeFailure(entry->Work);
    Advance(entry);
  }
  Release();
}

void Routines::Release() {
  const auto hasEnded = [](const std::shared_ptr<Entry>& entry) { return entry->Ended; };
  Entries ended;  // they go behind the list's back: what goes with them may start and stop others
  std::copy_if(_entries.begin(), _entries.end(), std::back_inserter(ended), hasEnded);
  std::erase_if(_entries, hasEnded);
}

void Routines::RunUpdate() {
  _fixedTime += static_cast<double>(Time::Delta());
  // At a sixtieth of a second, the first frame makes no step. The second reaches 0.0333, makes one
  // and keeps 0.0133. A long frame makes several, but a waiting routine is still resumed once.
  while (_fixedTime + Rounding >= FixedStepLength) {
    _fixedTime -= FixedStepLength;
    ++_fixedSteps;
  }
  RunReady(false);
}

void Routines::RunEndOfFrame() {
  // Set before the pass, because Prepare compares with it when a routine yields EndOfFrame again.
  _endedFrame = Time::FrameCount();
  RunReady(true);
}

// Only marks. The coroutine and its local variables live on until the last handle goes, so a
// routine can stop itself while it runs.
void Routines::Stop(Entry& entry) {
  entry.Ended = true;
  entry.Work._frame->Ended = true;
  if (entry.Child) Stop(*entry.Child);
}

void Routines::Stop(const Routine& routine) {
  if (const auto entry = Find(routine)) Stop(*entry);
}

void Routines::StopAll(const Object* owner) {
  if (!owner) return;
  const Life life = owner->Alive();
  for (std::size_t at = 0; at < _entries.size(); ++at) {
    if (_entries[at]->Owner == life) Stop(*_entries[at]);
  }
}

// Other waits leave NestedFailure alone, which keeps the exception that RunReady stored for a
// failed condition.
void Routines::TakeFailure(const Routine& routine) {
  const auto* operation = std::get_if<std::shared_ptr<AsyncOperation>>(&routine.Current());
  if (operation && *operation) routine._frame->Coroutine.promise().NestedFailure = (*operation)->Failure();
}

// Ended entries are passed over, so a finished routine is not found even before Release removes
// it.
std::shared_ptr<Routines::Entry> Routines::Find(const Routine& routine) const {
  const auto found = std::find_if(_entries.begin(), _entries.end(),
                                  [&](const auto& entry) { return !entry->Ended && entry->Work == routine; });
  return found == _entries.end() ? nullptr : *found;
}

bool Routines::IsRunning(const Routine& routine) const {
  return Find(routine) != nullptr;
}

std::size_t Routines::Count() const {
  return static_cast<std::size_t>(
      std::count_if(_entries.begin(), _entries.end(), [](const auto& entry) { return !entry->Ended; }));
}

}  // namespace Engine
