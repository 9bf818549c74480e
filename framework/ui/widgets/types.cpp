#include "engine/scene/class_list.h"
#include "framework/ui/widgets/audio_events.h"
#include "framework/ui/widgets/badge.h"
#include "framework/ui/widgets/buttons.h"
#include "framework/ui/widgets/hud_sync_indicator.h"
#include "framework/ui/widgets/scrolling_background_controller.h"
#include "framework/ui/widgets/tab_group_control.h"
#include "framework/ui/widgets/ui_glow_control.h"

namespace Veltrane {

void RegisterUiWidgetsTypes() {
  Engine::ListClasses<ActivableItem, Badge, ButtonWithTextController, HUDSyncIndicator, InteractabilityAction,
                      ScrollingBackgroundController, TabButtonView, TabGroupControl, UiGlowControl,
                      UIToggleController>();
  Engine::ListClasses<
      ButtonAudioEvent, MainButtonAudioEvent, MenuButtonAudioEvent, PageSwipeAudioEvent, PopupInAudioEvent,
      GenericParticlesBurstAudioEvent, GenericParticlesHitAudioEvent, CurrencyParticlesBurstAudioEvent,
      CurrencyParticlesHitAudioEvent, HardCurrencyParticlesBurstAudioEvent, HardCurrencyParticlesHitAudioEvent,
      GachaContainerAppearEvent, GachaContainerOpenEvent, GachaContainerTapEvent, GachaContainerUnlockEvent>();
}

}  // namespace Veltrane
