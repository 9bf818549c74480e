#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/contracts.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

/// Hides the overlay while another screen covers the one on which the tutorial began. The overlay would block the popup,
/// and the popup what the tutorial waits for.
class YieldToPopupsTutorialObserver final : public Engine::Object, public Veltrane::ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<YieldToPopupsTutorialObserver>&) {}
  void OnTriggered(Veltrane::ITutorial& tutorial) override;

 private:
  void OnCovered(Veltrane::UIScreen&);
  void OnUncovered(Veltrane::UIScreen&);
  void Release();

  Engine::Ref<Veltrane::UIScreen> _screen;
};

}  // namespace Zelkin
