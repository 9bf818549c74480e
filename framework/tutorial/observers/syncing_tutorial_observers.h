#pragma once

#include <optional>

#include "engine/object/object.h"
#include "framework/tutorial/contracts.h"

namespace Veltrane {

class ICommandQueue;

/// Sends the player's state as the tutorial begins, at the end of that frame.
class SyncWhenTriggeredTutorialObserver final : public Engine::Object, public ITutorialObserver {
 public:
  explicit SyncWhenTriggeredTutorialObserver(ICommandQueue* commandQueue);
  void OnTriggered(ITutorial& tutorial) override;

 private:
  Engine::Ref<ICommandQueue> _commandQueue;
};

/// Keeps the player's state out of the packets while the tutorial runs.
class NonSyncingTutorialObserver final : public Engine::Object, public ITutorialObserver {
 public:
  explicit NonSyncingTutorialObserver(ICommandQueue* commandQueue);
  void OnTriggered(ITutorial& tutorial) override;
  void OnCompleted(ITutorial&) override { Restore(); }
  void OnReset(ITutorial&) override { Restore(); }

 private:
  void Restore();

  Engine::Ref<ICommandQueue> _commandQueue;
  std::optional<bool> _previousAutoSyncState;
};

}  // namespace Veltrane
