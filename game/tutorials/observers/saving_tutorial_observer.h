#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/contracts.h"

namespace Zelkin {

/// Has the player saved with what they have learned. Taught again after a kill, a boost would have to be paid.
class SavingTutorialObserver final : public Engine::Object, public Veltrane::ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<SavingTutorialObserver>&) {}
  void OnCheckpointReached(Veltrane::ITutorial&, const std::string&) override { Save(); }
  void OnCompleted(Veltrane::ITutorial&) override { Save(); }

 private:
  static void Save();
};

}  // namespace Zelkin
