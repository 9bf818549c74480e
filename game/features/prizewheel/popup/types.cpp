/*
 * Names the popup's component classes to the engine in a single call.
 */
#include "engine/scene/class_list.h"
#include "game/features/prizewheel/popup/free_wheel_tutorial_observer.h"
#include "game/features/prizewheel/popup/spinning_wheel_button_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_info_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_theme_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_reward_list.h"
#include "game/features/prizewheel/popup/spinning_wheel_tabs_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_ui_state_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_video_controller.h"

namespace Zelkin {

void RegisterFeaturesPrizewheelPopupTypes() {
  // A new component of the popup needs its header above and its name in this list. One header can
  // bring several classes: spinning_wheel_ui_state_controller.h gives
  // SpinningWheelStateComponentController and SpinningWheelUIStateController. The interfaces
  // beside them stay out, as they are no components and have no Describe.
  Engine::ListClasses<FreeWheelTutorialObserver, SpinningWheelButtonController, SpinningWheelInfoController,
                      SpinningWheelPopupController, SpinningWheelPopupThemeController,
                      SpinningWheelRewardItemController, SpinningWheelRewardList, SpinningWheelRewardListController,
                      SpinningWheelStateComponentController, SpinningWheelTabsController,
                      SpinningWheelUIStateController, SpinningWheelVideoController>();
}

}  // namespace Zelkin
