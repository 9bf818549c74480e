/*
 * Passes the events of a tutorial on to the wheel popup. The popup is looked up once, when the
 * tutorial is triggered, and held in _popup for the later events. If none is on the screen stack
 * at that moment, the later events do nothing.
 */
#pragma once

#include "framework/tutorial/contracts.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"

namespace Zelkin {

/// Tells the wheel popup how far its tutorial has come.
class FreeWheelTutorialObserver final : public Engine::Object, public Veltrane::ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<FreeWheelTutorialObserver>& type) {
    type.Field("introStep", &FreeWheelTutorialObserver::_introStep);
  }

  void OnTriggered(Veltrane::ITutorial&) override {
    _popup = Veltrane::UIScreenManagerExtension::FindStacked<SpinningWheelPopupController>();
    if (_popup) _popup->OnFreeWheelTutorialStart();
  }
  void OnStepCompleted(Veltrane::ITutorial&, Veltrane::ITutorialStep& step) override {
    if (_popup && step.Name() == _introStep) _popup->OnFreeWheelTutorialIntroStepCompleted();
  }
  void OnCompleted(Veltrane::ITutorial& tutorial) override { OnReset(tutorial); }
  void OnReset(Veltrane::ITutorial&) override {
    // _popup is emptied before the call, so a reset that follows completion finds null and the
    // popup is told once per trigger.
    if (const auto popup = std::exchange(_popup, nullptr)) popup->OnFreeWheelTutorialCompleted();
  }

 private:
  std::string _introStep;
  Engine::Ref<SpinningWheelPopupController> _popup;
};

}  // namespace Zelkin
