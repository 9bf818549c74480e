#pragma once

#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

/// What a routine may wait for: `co_yield WaitFor::Seconds(2);`
struct WaitFor {
  static constexpr Engine::Routine::EndOfFrame EndOfFrame{};
  static constexpr Engine::Routine::FixedStep FixedStep{};
  static constexpr Engine::Routine::Seconds Seconds(float seconds) { return {seconds}; }
  static constexpr Engine::Routine::RealSeconds SecondsRealtime(float seconds) { return {seconds}; }
};

/// Calls an action once after a delay in real or scaled seconds; with 0, in the next frame.
Engine::Routine ActionDelayerWithRealSeconds(ICoroutineRunner& runner, Engine::Action action, float time);
Engine::Routine ActionDelayerWithScaledTime(ICoroutineRunner& runner, Engine::Action action, float time);

// The underlying routines, not started yet
Engine::Routine DelayActionWithRealSeconds(Engine::Action action, float time);
Engine::Routine DelayActionWithScaledTime(Engine::Action action, float time);
Engine::Routine DelayOneFrame(Engine::Action action);

using OperationCallback = Engine::Callback<void(Engine::AsyncOperation&)>;
/// Calls `finished` when the operation is done; with `progress`, also every frame until then.
Engine::Routine CheckAsyncOp(std::shared_ptr<Engine::AsyncOperation> op, bool progress, OperationCallback finished);

}  // namespace Veltrane
