#pragma once

#include "engine/scene/component.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "framework/util/update/update_scheduler.h"

namespace Veltrane {

/// The services' scheduler and routine runner, driven by the engine's frames.
class EnjinUpdateRunner final : public Engine::Component, public ICoroutineRunner, public UpdateScheduler {
 public:
  static void Describe(Engine::TypeBuilder<EnjinUpdateRunner>& type) {
    type.Base<Engine::Component>().Name("Veltrane.Utils.EnjinUpdateRunner");
  }

  static constexpr float kMaxUnscaledDelta = 0.5f;  // seconds; no catching up after a longer frame

  Engine::Routine StartCoroutine(Engine::Routine routine) override;
  void StopCoroutine(const Engine::Routine& routine) override;

 private:
  using UpdateScheduler::Update;
  void OnUpdate() override;
};

}  // namespace Veltrane
