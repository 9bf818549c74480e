#pragma once

#include <string>
#include <vector>

#include "engine/motion/animation/animated_field.h"
#include "engine/motion/tween.h"
#include "engine/scene/designer_event.h"

namespace Engine {

/// A tween defined in a template: it animates a field of its object or of a descendant.
struct DesignedTween {
  std::string Id;
  std::string Field;  // see AnimatedField
  Json From, To;      // if omitted: the field's value when first played
  float Duration = 0.3f, Delay = 0;
  Engine::Ease Ease = Engine::Ease::OutQuad;
  Engine::Curve Curve;  // overrides the ease if it has keys
  int Loops = 1;        // -1: endless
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

  /// Resumes paused tweens and restarts finished ones.
  void Play(const std::string& id = {});
  void Pause(const std::string& id = {});
  void Restart(const std::string& id = {});
  void Rewind(const std::string& id = {});
  void Complete(const std::string& id = {});
  /// Seeks to a time after the delay; 0 restarts the delay.
  void GoTo(float seconds, bool play, const std::string& id = {});
  bool IsPlaying(std::string_view id = {}) const;

  bool AutoPlay = false;      // each time it is enabled
  DesignerEvent<> Completed;  // raised once no tween is playing any more

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  template <class Work>
  void Each(std::string_view id, Work work);
  /// Creates the tween on first use; null if its field does not exist.
  Tween Prepare(std::size_t index);
  void OnCompleted(std::size_t index);
  void TellOfEnd();
  void PlayAll() { Play(); }
  void RestartAll() { Restart(); }
  void CompleteAll() { Complete(); }

  std::vector<DesignedTween> _designs;
  std::vector<Tween> _tweens;  // one per design; null until first played
  bool _isMoving = false;      // inside an operation on several tweens
  bool _isAtEnd = false;       // a tween has ended and Completed is pending
};

}  // namespace Engine
