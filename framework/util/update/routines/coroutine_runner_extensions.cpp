/*
 * Runs an action after a delay, or a callback when an engine operation is done, by building
 * routines that wait across frames. The two delayers differ only in the clock: each hands its own
 * delay routine to a shared helper, which checks the arguments and starts the chosen routine on
 * the runner.
 */
#include "framework/util/update/routines/coroutine_runner_extensions.h"

#include "engine/object/text.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

Engine::Routine DelayAction(ICoroutineRunner& runner, Engine::Action action, float time, std::string_view name,
                            Engine::Routine (*delay)(Engine::Action, float)) {
  if (!action) {
    LogW(Engine::Format("Trying to execute a null action for '{0}'", name));
    return nullptr;
  }
  if (time < 0) LogW(Engine::Format("Trying to execute a '{0}' with negative time", name));
  // A time of 2 goes to the given delay; 0 and -1 both go to DelayOneFrame, so a negative time is
  // warned about but the action still runs.
  return runner.StartCoroutine(time > 0 ? delay(std::move(action), time) : DelayOneFrame(std::move(action)));
}

}  // namespace

Engine::Routine ActionDelayerWithRealSeconds(ICoroutineRunner& runner, Engine::Action action, float time) {
  return DelayAction(runner, std::move(action), time, "Delayed Action With Real Seconds Time",
                     &DelayActionWithRealSeconds);
}

Engine::Routine ActionDelayerWithScaledTime(ICoroutineRunner& runner, Engine::Action action, float time) {
  return DelayAction(runner, std::move(action), time, "Delayed Action With Scaled Time", &DelayActionWithScaledTime);
}

Engine::Routine DelayActionWithRealSeconds(Engine::Action action, float time) {
  co_yield WaitFor::SecondsRealtime(time);
  action();
}

Engine::Routine DelayActionWithScaledTime(Engine::Action action, float time) {
  co_yield WaitFor::Seconds(time);
  action();
}

Engine::Routine DelayOneFrame(Engine::Action action) {
  co_yield Engine::Routine::NextFrame{};
  action();
}

Engine::Routine CheckAsyncOp(std::shared_ptr<Engine::AsyncOperation> op, bool progress, OperationCallback finished) {
  while (!op->IsDone()) {
    // An operation that is already done skips the loop, so finished gets just the one call below,
    // with or without progress.
    if (progress) finished(*op);
    co_yield Engine::Routine::NextFrame{};
  }
  finished(*op);
}

}  // namespace Veltrane
