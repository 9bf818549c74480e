#include "engine/motion/tween.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <vector>

#include "engine/motion/motion_clock.h"
#include "engine/object/console.h"
#include "engine/object/event.h"

namespace Engine {

namespace {
constexpr double Rounding = 1e-6;  // tolerance, so that 60 steps of 1/60 make a second
constexpr double BeforeStart = -1;
}  // namespace

void Describe(EnumBuilder<LoopType>& values) {
  using enum LoopType;
  values.Values<Restart, Yoyo, Incremental>();
}

/// Every tween that runs on its own.
class Tweens : public Object {
 public:
  Tweens() { Loop::Current().During(Phase::Motion) += Method<&Tweens::Step>(this); }
  static Tweens& Get() { return Loop::Current().Part<Tweens>(); }

  std::vector<std::shared_ptr<Tween::Body>> All;

 private:
  void Step();
  std::vector<std::shared_ptr<Tween::Body>> _ended;
};

/// The state of a tween or sequence: it keeps its current time and moves from there to another.
struct Tween::Body : AsyncOperation {
  struct Part {
    double Start;
    std::shared_ptr<Body> Work;
  };
  enum class Stage { Waiting, Running, Finished };

  std::unique_ptr<TweenChange> Change;  // null for a sequence or a callback
  std::vector<Part> Parts;              // sorted by start
  double LastStart = 0;                 // of the part appended last

  EaseFunction Function = nullptr;
  std::optional<Curve> Shape;
  double Delay = 0, Duration = 0;
  int Loops = 1;
  LoopType Type = LoopType::Restart;
  std::optional<double> Speed;  // if set, the duration follows from the distance
  bool Relative = false, Unscaled = false, AutoKill = true;
  std::string Id;
  Life IdObject, Target;
  Event<> Started, Updated, Completed, Rewound, Killed;

  bool Playing = true, Dead = false, IsPart = false;
  Stage At = Stage::Waiting;
  double Time = 0;  // delay included
  MotionClock Clock;

  bool IsDone() const override { return Dead || At == Stage::Finished; }
  double End() const { return Loops < 0 ? std::numeric_limits<double>::infinity() : Delay + Duration * Loops; }
  bool IsTargetAlive() const {
    if (Target && !*Target) return false;
    return !Change || (Change->Target() && *Change->Target());
  }

  void Begin(bool reversed = false) {
    if (_begun || !IsTargetAlive()) return;
    _begun = true;
    if (!Change) return;
    Try([&] { Change->Begin(Relative, reversed); });
    if (!IsPart) ApplySpeed();  // its sequence has planned with the duration
  }

  /// Reverses it to run from the goal to the current value, and applies the goal at once.
  void TurnAround() {
    Begin(true);
    Place(0, true);
  }

  void TakeDurationAsSpeed() {
    Speed = Duration;
    if (_begun) ApplySpeed();
  }

  void ApplySpeed() {
    if (Speed && Change) Duration = *Speed > 0 ? static_cast<double>(Change->Length()) / *Speed : 0;
  }

  void Add(double start, const std::shared_ptr<Body>& work) {
    if (work->Dead || work->IsPart || work.get() == this) return;
    work->IsPart = true;
    if (work->Loops < 0) work->Loops = 1;
    if (work->Speed && work->Change && !work->_begun) {  // its duration is needed before it starts
      work->Change->Begin(work->Relative, false);
      for (const Part& part : Parts) {
        if (part.Work->Change) work->Change->Follow(*part.Work->Change);
      }
      work->ApplySpeed();
    }
    const auto after = std::find_if(Parts.begin(), Parts.end(), [&](const Part& part) { return part.Start > start; });
    Parts.insert(after, {start, work});
    Duration = std::max(Duration, start + work->End());
  }

  void Step() {
    if (!IsTargetAlive()) return Kill();
    if (!Playing || At == Stage::Finished) return;
    Forward(Time + static_cast<double>(Clock.Passed(Unscaled)), false);
    Settle();
  }

  void Settle() {
    if (At == Stage::Finished && AutoKill) Kill();
  }

  void Go() {
    Playing = true;
    Clock.Start();
  }

  void Complete() {
    if (Dead || At == Stage::Finished || std::exchange(_isCompleting, true)) return;
    const int loops = Loops;
    if (loops < 0) Loops = _round + 1;
    Begin();  // only then is the end of a speed-based one known
    Forward(End(), false);
    Loops = loops;
    _isCompleting = false;
    Settle();
  }

  void Rewind(bool withDelay) {
    if (Dead) return;
    const bool moved = At != Stage::Waiting;
    Back(0);
    if (!withDelay) Time = Delay;
    Playing = false;
    if (moved) Raise(Rewound);
  }

  void GoTo(double time, bool play) {
    if (Dead) return;
    time = time > 0 ? Delay + time : 0;
    if (At == Stage::Finished || time < Time) Back(At == Stage::Finished ? 0 : time);
    if (play) {
      Go();
    } else {
      Playing = false;
    }
    if (time > 0) {
      Begin();
      Forward(time, time + Rounding < End());
    }
    Settle();
  }

  void Kill() {
    if (Dead) return;
    Dead = true;
    for (const Part& part : Parts) part.Work->Kill();
    Raise(Killed);
    // Break reference cycles: handlers may hold the tween.
    for (Event<>* event : {&Started, &Updated, &Completed, &Rewound, &Killed}) event->Clear();
  }

  /// Advances one that has not finished to a later time; if `quiet`, without callbacks.
  void Forward(double time, bool quiet) {
    ++_moves;
    Time = std::min(time, End());
    if (!IsTargetAlive()) {
      if (Time + Rounding >= End()) At = Stage::Finished;
      return;
    }
    if (At == Stage::Waiting) {
      if (Time + Rounding < Delay) return;
      At = Stage::Running;
      Begin();
      Time = std::min(time, End());
      if (!quiet && !Raise(Started)) return;
    }
    for (;;) {
      const double position = Time - Delay - _round * Duration;
      const bool isWhole = position + Rounding >= Duration;
      if (!Place(isWhole ? Duration : std::max(position, 0.0), quiet)) return;
      if (!quiet && !Raise(Updated)) return;
      if (!isWhole) return;
      ++_round;
      const bool isLast = _round == Loops;
      if (isLast) At = Stage::Finished;
      if (isLast && !quiet) Raise(Completed);
      if (isLast) return;
      if (Duration > Rounding ? position - Duration <= Rounding : Loops < 0) return;  // the next one begins later
    }
  }

  /// Goes back to an earlier time, without callbacks.
  void Back(double time) {
    ++_moves;
    Time = std::max(time, 0.0);
    if (!_begun || time <= Delay) {
      if (_begun) {
        SetRound(0);
        Place(0, true);
      }
      At = Stage::Waiting;
      return;
    }
    At = Stage::Running;
    const double position = time - Delay;
    SetRound(Duration > 0 ? std::min(static_cast<int>(position / Duration), Loops < 0 ? _round : Loops - 1) : 0);
    Place(position - _round * Duration, true);
  }

 private:
  void SetRound(int round) {
    if (_round != round && !Parts.empty()) {  // its parts must be where that round left them
      _round = _placedRound = round;
      Place(Duration, true);
    }
    _round = _placedRound = round;
  }

  /// Applies a position in the current loop. False if a callback moved the tween.
  bool Place(double position, bool quiet) {
    if (Type == LoopType::Yoyo && _round % 2 == 1) position = Duration - position;
    float share = Duration > 0 ? static_cast<float>(position / Duration) : 1;
    if (Shape) {
      share = Shape->Evaluate(share);
    } else if (Function) {
      share = Function(share, 0, 1, 1);
    }
    if (Change) {
      if (Type == LoopType::Incremental) share += static_cast<float>(_round);
      const int moves = _moves;
      Try([&] { Change->Apply(share); });
      return !Dead && moves == _moves;
    }
    if (Parts.empty()) return true;
    if (_placedRound != _round) {
      _placedRound = _round;
      if (Type != LoopType::Yoyo) PlaceParts(0, true);
    }
    if (Shape || Function) position = std::clamp(static_cast<double>(share), 0.0, 1.0) * Duration;
    return PlaceParts(position, quiet);
  }

  /// The next time that one of its parts, or a nested one, begins or ends.
  double NextMoment(double after) const {
    double next = std::numeric_limits<double>::infinity();
    for (const Part& part : Parts) {
      const double local = after - part.Start;
      next = std::min(next, part.Start + (local + Rounding < 0 ? 0 : part.Work->NextEdge(local)));
    }
    return next;
  }

  /// The next local time that it, or something inside it, begins or ends a loop.
  double NextEdge(double after) const {
    if (after + Rounding < Delay) return Delay;
    if (after + Rounding >= End()) return std::numeric_limits<double>::infinity();
    const int round = static_cast<int>((after - Delay + Rounding) / Duration);
    const double begin = Delay + round * Duration;
    const bool isPlain = !Shape && !Function && (Type != LoopType::Yoyo || round % 2 == 0);
    return std::min(begin + Duration, isPlain ? begin + NextMoment(after - begin) : begin + Duration);
  }

  /// Forward, callbacks fire unless `quiet`; if one moves the sequence, the next call resumes where this one stopped.
  /// Back is always silent and in reverse order. A quiet 0 resets all parts between two loops.
  bool PlaceParts(double position, bool quiet) {
    if (position + Rounding < _position || (quiet && position <= 0)) {
      for (auto part = Parts.rbegin(); part != Parts.rend(); ++part) {
        const double local = position - part->Start;
        if (local <= 0 || local < part->Work->Time) part->Work->Back(local);
      }
      _isPlacing = false;
      _position = position > 0 ? position : BeforeStart;
      return true;
    }
    if (position <= _position && !_isPlacing) return true;
    position = std::max(position, _position);
    _isPlacing = true;
    const int moves = _moves;
    for (;;) {  // step from boundary to boundary, so that everything happens in order
      const double next = std::min(position, NextMoment(_position));
      _position = next;
      for (std::size_t at = 0; at < Parts.size(); ++at) {
        const double local = next - Parts[at].Start;
        if (local + Rounding < 0) break;
        const std::shared_ptr<Body> work = Parts[at].Work;
        if (!work->Dead && work->At != Stage::Finished) work->Forward(std::max(local, 0.0), quiet);
        if (Dead || moves != _moves) return false;
      }
      if (next == position) break;
    }
    _isPlacing = false;
    return true;
  }

  /// False if a handler killed or moved the tween.
  bool Raise(Event<>& event) {
    const int moves = _moves;
    try {
      event.Raise();
    } catch (...) {
      Console::Exception(std::current_exception());
    }
    return !Dead && moves == _moves;
  }

  /// Logs an exception; a change that has thrown is not run again.
  template <class Work>
  void Try(Work work) {
    try {
      work();
    } catch (...) {
      Console::Exception(std::current_exception());
      Change = nullptr;
    }
  }

  bool _begun = false;             // the start value is captured
  int _round = 0;                  // rounds done
  int _placedRound = 0;            // the one its parts are in
  double _position = BeforeStart;  // of its parts
  bool _isPlacing = false;         // set while placing its parts; stays set if a callback interrupts
  bool _isCompleting = false;
  int _moves = 0;  // move counter, to detect that a callback moved the tween
};

void Tweens::Step() {
  for (std::size_t at = 0, count = All.size(); at < count; ++at) {  // new ones wait for the next frame
    const std::shared_ptr<Tween::Body> body = All[at];
    if (!body->Dead && !body->IsPart) body->Step();
  }
  std::size_t kept = 0;
  for (auto& body : All) {
    if (body->Dead || body->IsPart) {
      _ended.push_back(std::move(body));
    } else if (&All[kept++] != &body) {
      All[kept - 1] = std::move(body);
    }
  }
  All.resize(kept);
  _ended.clear();  // may run code that uses tweens, so only now that the list is consistent
}

std::shared_ptr<Tween::Body> Tween::MakeBody() {
  auto body = std::make_shared<Body>();
  body->Go();
  Tweens::Get().All.push_back(body);
  return body;
}

Tween::Tween(std::unique_ptr<TweenChange> change, float duration) : Tween(MakeBody()) {
  _body->Target = change->Target();
  _body->Change = std::move(change);
  _body->Duration = static_cast<double>(std::max(duration, 0.0f));
  _body->Function = FunctionOf(Ease::OutQuad);
}

Tween Tween::SetEase(Ease ease) const {
  if (!_body) return *this;
  _body->Shape.reset();
  _body->Function = ease == Ease::Linear ? nullptr : FunctionOf(ease);
  return *this;
}
Tween Tween::SetEase(const Curve& curve) const {
  if (_body) _body->Shape = curve;
  return *this;
}
Tween Tween::SetDelay(float seconds) const {
  if (_body) _body->Delay = static_cast<double>(std::max(seconds, 0.0f));
  return *this;
}
Tween Tween::SetLoops(int rounds, LoopType type) const {
  if (!_body) return *this;
  _body->Loops = rounds == 0 ? 1 : std::max(rounds, -1);
  _body->Type = type;
  return *this;
}
Tween Tween::SetSpeedBased() const {
  if (_body) _body->TakeDurationAsSpeed();
  return *this;
}
Tween Tween::SetRelative() const {
  if (_body) _body->Relative = true;
  return *this;
}
Tween Tween::SetUnscaled() const {
  if (_body) _body->Unscaled = true;
  return *this;
}
Tween Tween::SetAutoKill(bool kill) const {
  if (_body) _body->AutoKill = kill;
  return *this;
}
Tween Tween::From() const {
  if (_body) _body->TurnAround();
  return *this;
}
Tween Tween::SetId(std::string_view id) const {
  if (_body) _body->Id = id;
  return *this;
}
Tween Tween::SetId(const Object& id) const {
  if (_body) _body->IdObject = id.Alive();
  return *this;
}
Tween Tween::SetTarget(const Object& target) const {
  if (_body) _body->Target = target.Alive();
  return *this;
}

Tween Tween::OnStart(Action action) const {
  return On(&Body::Started, std::move(action));
}
Tween Tween::OnUpdate(Action action) const {
  return On(&Body::Updated, std::move(action));
}
Tween Tween::OnComplete(Action action) const {
  return On(&Body::Completed, std::move(action));
}
Tween Tween::OnRewind(Action action) const {
  return On(&Body::Rewound, std::move(action));
}
Tween Tween::OnKill(Action action) const {
  return On(&Body::Killed, std::move(action));
}
Tween Tween::On(Event<> Body::*event, Action action) const {
  if (_body && !_body->Dead) (*_body).*event += std::move(action);
  return *this;
}

void Tween::Play() const {
  if (CanMove() && !_body->Playing) _body->Go();
}
void Tween::Pause() const {
  if (CanMove()) _body->Playing = false;
}
void Tween::Restart(bool withDelay) const {
  if (!CanMove()) return;
  _body->Rewind(withDelay);
  _body->Go();
}
void Tween::Rewind(bool withDelay) const {
  if (CanMove()) _body->Rewind(withDelay);
}
void Tween::Complete() const {
  if (CanMove()) _body->Complete();
}
void Tween::Kill(bool complete) const {
  if (!_body) return;
  if (complete) Complete();
  _body->Kill();
}
void Tween::GoTo(float seconds, bool play) const {
  if (CanMove()) _body->GoTo(static_cast<double>(seconds), play);
}

bool Tween::CanMove() const {
  return _body && !_body->Dead && !_body->IsPart;
}
bool Tween::IsActive() const {
  return _body && !_body->Dead;
}
bool Tween::IsPlaying() const {
  return IsActive() && _body->Playing && !IsComplete();
}
bool Tween::IsComplete() const {
  return _body && _body->At == Body::Stage::Finished;
}
float Tween::Duration() const {
  return _body ? static_cast<float>(_body->Duration) : 0;
}
float Tween::Delay() const {
  return _body ? static_cast<float>(_body->Delay) : 0;
}
float Tween::Elapsed() const {
  return _body ? static_cast<float>(std::max(_body->Time - _body->Delay, 0.0)) : 0;
}
Tween::operator std::shared_ptr<AsyncOperation>() const {
  return _body;
}

Sequence::Sequence() : Tween(MakeBody()) {}

Sequence Sequence::Append(const Tween& tween) const {
  _body->LastStart = _body->Duration;
  return Join(tween);
}
Sequence Sequence::Join(const Tween& tween) const {
  if (tween._body) _body->Add(_body->LastStart, tween._body);
  return *this;
}
Sequence Sequence::Insert(float seconds, const Tween& tween) const {
  if (tween._body) _body->Add(static_cast<double>(seconds), tween._body);
  return *this;
}
Sequence Sequence::Wait(float seconds) const {
  _body->LastStart = _body->Duration;
  _body->Duration += static_cast<double>(std::max(seconds, 0.0f));
  return *this;
}
Sequence Sequence::Call(Action action) const {
  return Append(Sequence().OnComplete(std::move(action)));
}
Sequence Sequence::CallAt(float seconds, Action action) const {
  return Insert(seconds, Sequence().OnComplete(std::move(action)));
}

TweensOf::TweensOf(const Object* target) : _target(target ? target->Alive() : nullptr) {}

template <class Work>
int TweensOf::Each(Work work) const {
  const auto& all = Tweens::Get().All;
  int found = 0;
  for (std::size_t at = 0, count = all.size(); at < count; ++at) {
    const Tween tween(all[at]);
    const Tween::Body& body = *all[at];
    if (!tween.CanMove()) continue;
    if (_target ? body.Target != _target && body.IdObject != _target : _id.empty() || body.Id != _id) continue;
    ++found;
    work(tween);
  }
  return found;
}

int TweensOf::Pause() const {
  return Each([](const Tween& tween) { tween.Pause(); });
}
int TweensOf::Restart(bool withDelay) const {
  return Each([&](const Tween& tween) { tween.Restart(withDelay); });
}
int TweensOf::Complete() const {
  return Each([](const Tween& tween) { tween.Complete(); });
}
int TweensOf::Kill(bool complete) const {
  return Each([&](const Tween& tween) { tween.Kill(complete); });
}
int TweensOf::Count() const {
  return Each([](const Tween&) {});
}

}  // namespace Engine
