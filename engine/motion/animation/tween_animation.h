#pragma once

#include <string>
#include <vector>

#include "engine/motion/animation/animated_field.h"
#include "engine/motion/tween.h"
#include "engine/scene/designer_event.h"

namespace Engine {

/// A tween as designers write it: it leads a field of its object, or of one below, from one value to another.
struct DesignedTween {
  std::string Id;
  std::string Field;  // see AnimatedField
  Json From, To;      // the one that is left out is what the field has when it first plays
  float Duration = 0.3f, Delay = 0;
  Engine::Ease Ease = Engine::Ease::OutQuad;
  Engine::Curve Curve;  // in place of the ease, where it has keys
  int Loops = 1;        // -1: without end
  Engine::LoopType LoopType = Engine::LoopType::Restart;
  bool Unscaled = false;
  DesignerEvent<> Completed;
};
void Describe(TypeBuilder<DesignedTween>& type);

/// Tweens that belong to a template and wait to be played, all together or by id.
///
///   "TweenAnimation": { "field": "scale", "from": 0, "duration": 0.4, "ease": "OutBack" }
///   "TweenAnimation": { "tweens": [ { "id": "in",  "field": "CanvasGroup.alpha", "from": 0 },
///                                   { "id": "out", "field": "CanvasGroup.alpha", "to": 0,
///                                     "completed": "@/Card.OnHidden" } ] }
///
/// Each operation takes an id; an empty one means all.
class TweenAnimation : public Component {
 public:
  static void Describe(TypeBuilder<TweenAnimation>& type);

  std::vector<DesignedTween>& Tweens() { return _designs; }

  /// Goes on with what was paused; begins anew what is at its end.
  void Play(const std::string& id = {});
  void Pause(const std::string& id = {});
  void Restart(const std::string& id = {});
  void Rewind(const std::string& id = {});
  void Complete(const std::string& id = {});
  /// To a time counted from the end of the delay; at 0 the delay begins anew.
  void GoTo(float seconds, bool play, const std::string& id = {});
  bool IsPlaying(std::string_view id = {}) const;

  bool AutoPlay = false;      // whenever it is switched on
  DesignerEvent<> Completed;  // nothing of it plays any more

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  template <class Work>
  void Each(std::string_view id, Work work);
  /// Makes a tween when it is first needed; none when its field is not there.
  Tween Prepare(std::size_t index);
  void OnCompleted(std::size_t index);
  void TellOfEnd();
  void PlayAll() { Play(); }
  void RestartAll() { Restart(); }
  void CompleteAll() { Complete(); }

  std::vector<DesignedTween> _designs;
  std::vector<Tween> _tweens;  // of each design, kept; none until it first plays
  bool _isMoving = false;      // several are being set, one after another
  bool _isAtEnd = false;       // one has ended, and that was not told yet
};

}  // namespace Engine
