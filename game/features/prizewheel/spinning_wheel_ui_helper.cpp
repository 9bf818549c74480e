/*
 * Translates a wheel's situation into the state its views show, and puts currency icons into
 * images. Nothing is stored between calls, so a view has to ask again once a spin or an ad may
 * have changed the answer.
 */
#include "game/features/prizewheel/spinning_wheel_ui_helper.h"

#include "engine/ui/graphics/image.h"
#include "framework/core/services/services.h"
#include "game/model/inventory/player_inventory_provider.h"

namespace Zelkin {

void Describe(Engine::EnumBuilder<SpinningWheelVisualState>& values) {
  using enum SpinningWheelVisualState;
  values.Values<READY_TO_SPIN, WATCH_AD_TO_SPIN, NO_MORE_SPINS, READY_TO_PREMIUM_SPIN, NO_MORE_PREMIUM_SPINS>();
}

SpinningWheelVisualState SpinningWheelUIHelper::GetVisualState(const WheelTheme& theme,
                                                               const ISpinningWheelManager& manager) {
  using enum SpinningWheelVisualState;
  const bool isPremium = theme == manager.VipTheme();
  if (manager.CanSpin(theme)) return isPremium ? READY_TO_PREMIUM_SPIN : READY_TO_SPIN;
  if (isPremium) return NO_MORE_PREMIUM_SPINS;
  // An ad comes up only when a wheel that is not premium cannot spin; a premium wheel has already
  // returned above.
  return manager.CanWatchAd() ? WATCH_AD_TO_SPIN : NO_MORE_SPINS;
}

void SpinningWheelUIHelper::ShowIcon(Engine::Image& image, const Veltrane::CurrencyValue& prize) {
  image.Sprite = Veltrane::Services::Get().Resolve<PlayerInventoryProvider>()->GetCurrencyIcon(prize.Currency.Id());
  image.SetEnabled(image.Sprite != nullptr);
}

}  // namespace Zelkin
