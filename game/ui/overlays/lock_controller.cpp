/*
 * Shows an object as locked and plays its unlocking. Init must come first, since it stores the
 * object and the callback that the other methods use. PlayUnlock starts a chain: the opening
 * animation, then a shrink and fade, OnOpened at the turning point, and a bounce back, after which
 * the caller's action runs. The lock state has no field of its own; it is read from whether the
 * blocked visuals are active.
 */
#include "game/ui/overlays/lock_controller.h"

#include "engine/motion/particles/particle_system.h"
#include "engine/motion/transform_tweens.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/assets/skeletons/skelda_animation_controller.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void LockController::Describe(Engine::TypeBuilder<LockController>& type) {
  type.Base<Engine::Component>()
      .Field("blockedVisuals", &LockController::_blockedVisuals)
      .Field("lockImage", &LockController::_lockImage)
      .Field("unlockSkelda", &LockController::_unlockSkelda)
      .Field("unlockParticles", &LockController::_unlockParticles);
}

void LockController::Init(Engine::Transform& lockedObject, Engine::Callback<void(bool)> onSetLock) {
  _lockedObject = &lockedObject;
  _onSetLock = std::move(onSetLock);
  _unlockParticles->Host().SetActive(false);
  // Starts out unlocked without telling onSetLock, which hears only of changes made through
  // SetLocked.
  _blockedVisuals->Host().SetActive(false);
}

void LockController::SetLocked(bool locked) {
  _onSetLock(locked);
  _blockedVisuals->Host().SetActive(locked);
}

bool LockController::IsLocked() const {
  return _blockedVisuals->Host().IsActive();
}

void LockController::PlayUnlock(Engine::Action onAnimFinished) {
  // When nothing is locked, onAnimFinished is not called either.
  if (!IsLocked()) return;
  // The animated lock takes the place of the still image until OnOpened swaps them back.
  _lockImage->SetActive(false);
  _unlockSkelda->Host().SetActive(true);
  _unlockParticles->Host().SetActive(true);
  Engine::Sounds::Get().Play(AudioIds::kSfxRegionUnlocked);
  _unlockSkelda->Play("SkeldaAnimation")
      .DoAnimation("openning", false, 0.2f)
      .DoCallback(Engine::Tied(this, [this, onAnimFinished] { BouncePanel(onAnimFinished); }));
}

void LockController::BouncePanel(const Engine::Action& onAnimFinished) {
  constexpr float kSeconds = 0.2f;
  // Only X is read, so the object is taken to be scaled evenly. At a scale of 1.5 it shrinks to
  // 1.2 and bounces back to 1.5, each in 0.2 seconds.
  const float scale = _lockedObject->LocalScale().X;
  Engine::Sequence()
      .Append(Engine::ScaleTo(*_lockedObject, 0.8f * scale, kSeconds))
      .Join(Engine::FadeTo(*_blockedVisuals, 0, kSeconds))
      .Call(Engine::Method<&LockController::OnOpened>(this))
      .Append(Engine::ScaleTo(*_lockedObject, scale, kSeconds).SetEase(Engine::Ease::OutBounce))
      .SetId("WheelUnlocking")
      .SetTarget(*this)
      .OnComplete(onAnimFinished);
}

void LockController::OnOpened() {
  // The image and the alpha are restored for the next lock: the fade has left the alpha at 0, and
  // SetLocked(true) only activates the visuals.
  _lockImage->SetActive(true);
  _unlockSkelda->Host().SetActive(false);
  _blockedVisuals->Alpha = 1;
  _unlockParticles->Play();
  // Done in the same call that sets the alpha back to 1, so the visuals do not reappear. IsLocked
  // turns false here, before the bounce back and the caller's action.
  SetLocked(false);
}

}  // namespace Zelkin
