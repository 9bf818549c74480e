#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/contracts.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

/// Hides the overlay while another screen covers the one on which the tutorial began, or one that the tutorial has opened.
/// The overlay would block the popup, and the popup what the tutorial waits for.
class YieldToPopupsTutorialObserver final : public Engine::Object, public Veltrane::ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<YieldToPopupsTutorialObserver>&) {}
  void OnTriggered(Veltrane::ITutorial& tutorial) override;

 private:
  void Follow(Veltrane::UIScreen* screen);
  void OnFrontChanged(Veltrane::UIScreen&);

  std::vector<Engine::Ref<Veltrane::UIScreen>> _followed;  // first the one on which it began
};

}  // namespace Zelkin
