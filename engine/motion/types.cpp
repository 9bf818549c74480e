#include "engine/motion/types.h"

#include "engine/motion/animation/animation_player.h"
#include "engine/motion/animation/animator.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "engine/motion/timeline/timeline_director.h"

namespace Engine {

void RegisterMotionTypes() {
  Type::Of<AnimationClip>();
  Type::Of<AnimationPlayer>();
  Type::Of<AnimatorController>();
  Type::Of<Animator>();
  Type::Of<TweenAnimation>();
  Type::Of<Timeline>();
  Type::Of<TimelineTrack>();
  Type::Of<GroupTrack>();
  Type::Of<ActivationTrack>();
  Type::Of<AnimationTrack>();
  Type::Of<SoundTrack>();
  Type::Of<ParticleTrack>();
  Type::Of<SignalTrack>();
  Type::Of<TimelineDirector>();
  Type::Of<SignalReceiver>();
  Type::Of<ParticleSystem>();
}

}  // namespace Engine
