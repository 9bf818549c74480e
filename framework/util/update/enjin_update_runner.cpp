/*
 * Feeds the engine's frames to the update scheduler and hands routines to the component.
 */
#include "framework/util/update/enjin_update_runner.h"

#include "engine/frame/loop.h"

namespace Veltrane {

Engine::Routine EnjinUpdateRunner::StartCoroutine(Engine::Routine routine) {
  return Component::StartCoroutine(std::move(routine));
}

void EnjinUpdateRunner::StopCoroutine(const Engine::Routine& routine) {
  if (routine && !IsDestroyed()) Component::StopCoroutine(routine);
}

void EnjinUpdateRunner::OnUpdate() {
  // After a 2 s frame the unscaled delta is 0.5 s; the scaled one is not capped here.
  Update(Engine::Time::Delta(), std::min(Engine::Time::UnscaledDelta(), kMaxUnscaledDelta));
}

}  // namespace Veltrane
