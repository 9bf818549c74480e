/*
 * Keeps the wheel button in step with the wheels, the tickets and the videos. UpdateStateVisible
 * works everything out afresh from the manager, at the start, when the player's currency changes
 * and when the screen is shown. It stores the result in _freeState and _vipState, from which
 * TriggerIdleAnimation picks the motion. That motion waits for OnAnimationFinished, and disabling
 * the button makes it wait again.
 */
#include "game/features/prizewheel/popup/spinning_wheel_button_controller.h"

#include "engine/motion/animation/animator.h"
#include "engine/sound/sounds.h"
#include "engine/ui/graphics/label.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void SpinningWheelButtonController::Describe(Engine::TypeBuilder<SpinningWheelButtonController>& type) {
  using Self = SpinningWheelButtonController;
  type.Base<Engine::Component>()
      .Field("icon", &Self::_icon)
      .Field("freeState", &Self::_freeObject)
      .Field("videoState", &Self::_videoObject)
      .Field("noSpinState", &Self::_noSpinObject)
      .Field("premiumContainer", &Self::_premiumContainer)
      .Field("premiumCount", &Self::_premiumCount)
      .Field("iconActiveWheel", &Self::_spIconActiveWheel)
      .Field("iconVipWheel", &Self::_spIconVipWheel)
      .Field("atlases", &Self::_atlases)
      .Field("animator", &Self::_animator)
      .Field("openSource", &Self::_openSource)
      .Required(&Self::_manager)
      .Operation("UpdateStateVisible", &Self::UpdateStateVisible)
      .Operation("OnClickButtonSpinningWheel", &Self::OnClickButtonSpinningWheel)
      .Operation("OnAnimationFinished", &Self::OnAnimationFinished);
}

bool SpinningWheelButtonController::ShouldButtonActive() const {
  return _manager->ActiveTheme() && _manager->Model()->FreeSpinningButtonEnabled;
}

void SpinningWheelButtonController::OnStart() {
  if (Veltrane::CurrencySet* wallet = Veltrane::FindPlayerCurrency()) {
    wallet->Modified += Engine::Tied(this, [this](Veltrane::CurrencySet&) { UpdateStateVisible(); });
  }
  // A wheel's time or new videos raise no event.
  if (auto* screen = Host().GetComponentInParent<Veltrane::UIScreen>()) {
    screen->Shown += Engine::Tied(this, [this](Veltrane::UIScreen&) { UpdateStateVisible(); });
  }
  UpdateStateVisible();
}

void SpinningWheelButtonController::UpdateStateVisible() {
  using enum SpinningWheelVisualState;
  // Set on every refresh, so a hidden button can come back. While it is hidden, the states below
  // keep their old values.
  Host().SetActive(ShouldButtonActive());
  if (!Host().IsActiveSelf()) return;

  const ISpinningWheelManager& manager = *_manager;
  // The theme is not null here, as ShouldButtonActive has just required it.
  _freeState = SpinningWheelUIHelper::GetVisualState(manager.ActiveTheme(), manager);
  const bool hasPremium = manager.VipTheme() && manager.IsPremiumWheelUnlocked();
  // A missing or locked premium wheel counts as one without spins, so the helper is not asked
  // about it.
  _vipState = hasPremium ? SpinningWheelUIHelper::GetVisualState(manager.VipTheme(), manager) : NO_MORE_PREMIUM_SPINS;
  const bool isPremium = _vipState == READY_TO_PREMIUM_SPIN;
  // The premium icon also stands in when the free wheel has nothing left. With no free spin and a
  // locked premium wheel, for example, the premium icon appears together with _noSpinObject, not
  // with the premium container.
  if (isPremium || _freeState == NO_MORE_SPINS) {
    LoadIcon(manager.VipTheme(), _spIconVipWheel);
  } else {
    LoadIcon(manager.ActiveTheme(), _spIconActiveWheel);
  }
  _premiumContainer->SetActive(isPremium);
  _premiumCount->SetText(
      Veltrane::LocalizeTextKey("vip_wheel_button_quantity_text").AddParamValue(manager.VipTicket()).Localize());
  // A ready premium wheel turns all three off, and otherwise _freeState matches at most one of
  // them.
  _freeObject->SetActive(!isPremium && _freeState == READY_TO_SPIN);
  _videoObject->SetActive(!isPremium && _freeState == WATCH_AD_TO_SPIN);
  _noSpinObject->SetActive(!isPremium && _freeState == NO_MORE_SPINS);
  // During the entrance no trigger is set. OnAnimationFinished sets it later from the states
  // stored here.
  if (_isAnimationFinished) TriggerIdleAnimation();
}

void SpinningWheelButtonController::LoadIcon(const WheelTheme& theme,
                                             const std::shared_ptr<Engine::Sprite>& defaultIcon) {
  if (theme) {
    Veltrane::TextureLoadManager::LoadTextureIfNoDefault(theme->AssetWheelButtonIcon, *_icon, _atlases);
  } else {
    // Without a theme there is no asset name to load.
    _icon->Sprite = defaultIcon;
  }
}

void SpinningWheelButtonController::OnAnimationFinished() {
  _isAnimationFinished = true;
  TriggerIdleAnimation();
}

void SpinningWheelButtonController::TriggerIdleAnimation() {
  using enum SpinningWheelVisualState;
  // A ready premium wheel goes before whatever the free wheel offers, as it does for the icon and
  // the state objects.
  _animator->SetTrigger(_vipState == READY_TO_PREMIUM_SPIN ? "PremiumState"
                        : _freeState == WATCH_AD_TO_SPIN   ? "WatchAdsState"
                        : _freeState == READY_TO_SPIN      ? "FreeState"
                                                           : "GetMoreState");
}

void SpinningWheelButtonController::OnClickButtonSpinningWheel() {
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  SpinningWheelPopupController::Open(_openSource);
}

}  // namespace Zelkin
