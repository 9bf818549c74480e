#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/contracts.h"

namespace Zelkin {

class GUITutorialController;

/// Brings the overlay when a tutorial triggers, and removes it when that ends.
class GUITutorialSpawner final : public Engine::Object, public Veltrane::ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<GUITutorialSpawner>&) {}
  static constexpr const char* kTutorialPrefabPath = "Screens/Tutorials/GUITutorial";

  void OnTriggered(Veltrane::ITutorial& tutorial) override;
  void OnCompleted(Veltrane::ITutorial& tutorial) override;
  void OnReset(Veltrane::ITutorial& tutorial) override;

 private:
  Engine::Ref<GUITutorialController> _guiTutorialController;
  Engine::Ref<Veltrane::ITutorial> _madeFor;
};

}  // namespace Zelkin
