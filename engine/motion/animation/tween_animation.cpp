/*
 * Builds tweens from designs on first use and passes the component's operations on to them.
 * Operations that move tweens go through Each, where Prepare creates or reuses the tween at the
 * design's index; Pause and IsPlaying look only at tweens already made. Completion comes back
 * through OnCompleted, and TellOfEnd raises the overall Completed once no tween is playing and no
 * Each is running.
 */
#include "engine/motion/animation/tween_animation.h"

#include "engine/object/console.h"
#include "engine/object/record.h"

namespace Engine {

namespace {

class FieldChange : public TweenChange {
 public:
  FieldChange(AnimatedField field, const Json& from, const Json& to) : _field(std::move(field)) {
    if (!from.IsNull()) _from = _field.Read(from);
    if (!to.IsNull()) _to = _field.Read(to);
  }
  // An end left open takes the field's value when the tween first begins, and keeps it from then
  // on.
  void Begin(bool, bool) override {
    if (!_from) _from = _field.Now();
    if (!_to) _to = _field.Now();
  }
  void Apply(float share) override { _field.Set(_from, _to, share); }
  const Life& Target() const override { return _field.Owner(); }

 private:
  AnimatedField _field;
  AnimatedField::Value _from, _to;
};

/// A single tween is shorthand for a list of one.
std::optional<Json> ExpandTween(const Json& json) {
  if (!json.Find("field")) return std::nullopt;
  // {"field": "scale", "to": 2, "autoPlay": true} becomes {"autoPlay": true, "tweens": [{"field":
  // "scale", "to": 2}]}: two names belong to the component, the others to the tween.
  Json::Members tween, own;
  for (const auto& [name, value] : *json.Get<Json::Members>()) {
    (name == "autoPlay" || name == "enabled" ? own : tween).emplace_back(name, value);
  }
  Json one(std::move(tween));
  one.Line = json.Line;
  own.emplace_back("tweens", Json(Json::List{std::move(one)}));
  return Json(std::move(own));
}

}  // namespace

void Describe(TypeBuilder<DesignedTween>& type) {
  type.Field("id", &DesignedTween::Id)
      .Field("field", &DesignedTween::Field)
      .Field("from", &DesignedTween::From)
      .Field("to", &DesignedTween::To)
      .Field("duration", &DesignedTween::Duration)
      .Field("delay", &DesignedTween::Delay)
      .Field("ease", &DesignedTween::Ease)
      .Field("curve", &DesignedTween::Curve)
      .Field("loops", &DesignedTween::Loops)
      .Field("loopType", &DesignedTween::LoopType)
      .Field("unscaled", &DesignedTween::Unscaled)
      .Field("completed", &DesignedTween::Completed);
}

void TweenAnimation::Describe(TypeBuilder<TweenAnimation>& type) {
  type.Base<Component>()
      .Field("tweens", &TweenAnimation::_designs)
      .Field("autoPlay", &TweenAnimation::AutoPlay)
      .Field("completed", &TweenAnimation::Completed)
      .Short(&ExpandTween)
      .Operation("Play", &TweenAnimation::PlayAll)
      .Operation("PlayId", &TweenAnimation::Play)
      .Operation("Restart", &TweenAnimation::RestartAll)
      .Operation("RestartId", &TweenAnimation::Restart)
      .Operation("Complete", &TweenAnimation::CompleteAll);
}

void TweenAnimation::OnEnable() {
  if (AutoPlay) Restart();
}
void TweenAnimation::OnDisable() {
  if (AutoPlay) Pause();
}
void TweenAnimation::OnDestroy() {
  for (const Tween& tween : _tweens) tween.Kill();
}

Tween TweenAnimation::Prepare(std::size_t index) {
  const DesignedTween& design = _designs[index];
  _tweens.resize(_designs.size());
  Tween& tween = _tweens[index];
  // Only the delay is set again on a live tween; the rest of the design was read when it was made.
  if (tween.IsActive()) return tween.SetDelay(design.Delay);
  try {
    auto change = std::make_unique<FieldChange>(AnimatedField(Host(), design.Field), design.From, design.To);
    tween = Tween(std::move(change), design.Duration);
  } catch (const RecordError& error) {
    Console::ErrorOnce(error.what());
    // The slot stays inactive, so the next operation tries again.
    return nullptr;
  }
  tween.SetDelay(design.Delay).SetEase(design.Ease).SetLoops(design.Loops, design.LoopType).SetAutoKill(false);
  if (!design.Curve.Keys().empty()) tween.SetEase(design.Curve);
  if (design.Unscaled) tween.SetUnscaled();
  if (!design.From.IsNull()) tween.From();  // shows the start value during the delay too
  // The callback holds a Ref and an index, so it does nothing once the component is gone.
  tween.OnComplete([self = Ref(this), index] {
    if (self) self->OnCompleted(index);
  });
  // Handed out paused, so that the operation which asked for it decides whether it runs.
  tween.Pause();
  return tween;
}

// The end is told even if the design's own handler throws, and the failure is rethrown afterwards.
// That handler runs first, so a tween it starts still holds back the overall Completed.
void TweenAnimation::OnCompleted(std::size_t index) {
  FirstFailure failure;
  failure.Guard([&] { _designs[index].Completed.Raise(); });
  _isAtEnd = true;
  failure.Guard([&] { TellOfEnd(); });
  failure.Rethrow();
}

// Of two tweens, the first to end sets _isAtEnd, but the flag waits while the other plays. It is
// cleared as it is used, so Completed is raised once.
void TweenAnimation::TellOfEnd() {
  if (!_isMoving && !IsPlaying() && std::exchange(_isAtEnd, false)) Completed.Raise();
}

template <class Work>
void TweenAnimation::Each(std::string_view id, Work work) {
  // Completing the first of two tweens would otherwise announce the end before the second was
  // reached. A nested call restores true, so only the outermost one tells.
  const bool wasMoving = std::exchange(_isMoving, true);  // handlers may re-enter
  for (std::size_t index = 0; index < _designs.size(); ++index) {
    if (id.empty() || _designs[index].Id == id) work(Prepare(index));
  }
  _isMoving = wasMoving;
  TellOfEnd();
}

void TweenAnimation::Play(const std::string& id) {
  Each(id, [](const Tween& tween) {
    // A finished tween starts over, while a paused one resumes.
    if (tween.IsComplete()) {
      tween.Restart();
    } else {
      tween.Play();
    }
  });
}
void TweenAnimation::Pause(const std::string& id) {
  // _tweens is empty until the first Prepare, so pausing before that creates nothing.
  for (std::size_t index = 0; index < _tweens.size(); ++index) {
    if (id.empty() || _designs[index].Id == id) _tweens[index].Pause();
  }
}
void TweenAnimation::Restart(const std::string& id) {
  Each(id, [](const Tween& tween) { tween.Restart(); });
}
void TweenAnimation::Rewind(const std::string& id) {
  Each(id, [](const Tween& tween) { tween.Rewind(); });
}
void TweenAnimation::Complete(const std::string& id) {
  Each(id, [](const Tween& tween) { tween.Complete(); });
}
void TweenAnimation::GoTo(float seconds, bool play, const std::string& id) {
  Each(id, [&](const Tween& tween) { tween.GoTo(seconds, play); });
}

bool TweenAnimation::IsPlaying(std::string_view id) const {
  for (std::size_t index = 0; index < _tweens.size(); ++index) {
    if ((id.empty() || _designs[index].Id == id) && _tweens[index].IsPlaying()) return true;
  }
  return false;
}

}  // namespace Engine
