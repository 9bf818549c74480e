/*
 * Hands the widget components and the audio event classes to the engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/widgets/audio_events.h"
#include "framework/ui/widgets/badge.h"
#include "framework/ui/widgets/buttons.h"
#include "framework/ui/widgets/tab_group_control.h"
#include "framework/ui/widgets/ui_glow_control.h"

namespace Veltrane {

void RegisterUiWidgetsTypes() {
  // AudioEvent is abstract and AudioEventOf is a template, so the final classes made from them are
  // listed instead. The order is alphabetical with capitals before small letters, which puts
  // UIToggleController ahead of UiGlowControl.
  Engine::ListClasses<ActivableItem, Badge, ButtonAudioEvent, ButtonWithTextController,
                      CurrencyParticlesBurstAudioEvent, CurrencyParticlesHitAudioEvent, GachaContainerAppearEvent,
                      GachaContainerOpenEvent, GachaContainerTapEvent, GachaContainerUnlockEvent,
                      GenericParticlesBurstAudioEvent, GenericParticlesHitAudioEvent,
                      HardCurrencyParticlesBurstAudioEvent, HardCurrencyParticlesHitAudioEvent, InteractabilityAction,
                      MainButtonAudioEvent, MenuButtonAudioEvent, OpeningSound, PageSwipeAudioEvent, PopupInAudioEvent,
                      TabButtonView, TabGroupControl, UIToggleController, UiGlowControl>();
}

}  // namespace Veltrane
