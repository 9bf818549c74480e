/*
 * Passes the animation, timeline and particle classes to one ListClasses call; the headers
 * included here declare the types it names.
 */
#include "engine/motion/types.h"

#include "engine/motion/animation/animation_player.h"
#include "engine/motion/animation/animator.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "engine/motion/timeline/timeline_director.h"
#include "engine/scene/class_list.h"

namespace Engine {

void RegisterMotionTypes() {
  // The classes are template arguments, fixed at compile time, so this call covers a new class
  // only once it is added here.
  ListClasses<AnimationClip, AnimationPlayer, AnimatorController, Animator, TweenAnimation, Timeline, TimelineTrack,
              GroupTrack, ActivationTrack, AnimationTrack, SoundTrack, ParticleTrack, SignalTrack, TimelineDirector,
              SignalReceiver, ParticleSystem>();
}

}  // namespace Engine
