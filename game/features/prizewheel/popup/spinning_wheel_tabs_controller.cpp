/*
 * Shows which tab of the wheel popup is open, runs the timeline that swaps the wheels and explains
 * a closed premium tab. ChangeTo starts one of two timeline groups, whose signals come back
 * through OnAwake's handlers as WheelLeft and TransitionFinished. Update draws the tabs on its
 * own, so a change of section needs both calls.
 */
#include "game/features/prizewheel/popup/spinning_wheel_tabs_controller.h"

#include "engine/motion/timeline/signal_receiver.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/ui/timeline/timeline_extensions.h"
#include "game/ui/tutorial/overlay/gui_tutorial_highlight_object.h"

namespace Zelkin {

using Engine::Method;

namespace {
constexpr const char* kPremiumToFree = "PremiumToFree";
constexpr const char* kFreeToPremium = "FreeToPremium";
constexpr float kToastFadeTime = 2;
}  // namespace

void SpinningWheelTabsController::Describe(Engine::TypeBuilder<SpinningWheelTabsController>& type) {
  using Self = SpinningWheelTabsController;
  type.Base<Engine::Component>()
      .Field("freeTabButton", &Self::_freeTabButton)
      .Field("freeTabActive", &Self::_freeTabActive)
      .Field("freeTabInactive", &Self::_freeTabInactive)
      .Field("freeNewBadge", &Self::_freeNewBadge)
      .Field("premiumTabActive", &Self::_premiumTabActive)
      .Field("premiumTabInactive", &Self::_premiumTabInactive)
      .Field("premiumNewBadge", &Self::_premiumNewBadge)
      .Field("premiumTabGraphics", &Self::_premiumTabGraphics)
      .Field("tabTimeline", &Self::_tabTimeline)
      .Field("tabSignals", &Self::_tabSignals)
      .Field("toastText", &Self::_toastText)
      .Field("toastGroup", &Self::_toastGroup);
}

void SpinningWheelTabsController::OnAwake() {
  const auto bringNext = Engine::Tied(this, [this] { WheelLeft.Raise(); });
  _tabSignals->Reaction("ChangeToFree") += bringNext;
  _tabSignals->Reaction("ChangeToPremium") += bringNext;
  _tabSignals->Reaction("TransitionFinished") += Method<&SpinningWheelTabsController::OnTransitionFinished>(this);
}

void SpinningWheelTabsController::Update(SpinningWheelSection section, bool hasFreeSpin, bool hasPremiumSpin) {
  const bool isPremium = section == SpinningWheelSection::Premium;
  _freeTabActive->SetActive(!isPremium);
  _freeTabInactive->SetActive(isPremium);
  _premiumTabActive->SetActive(isPremium);
  _premiumTabInactive->SetActive(!isPremium);
  // A badge shows only on the tab that is not open: with Premium open and both spins waiting, the
  // free badge is on and the premium one off.
  _freeNewBadge->SetActive(isPremium && hasFreeSpin);
  _premiumNewBadge->SetActive(!isPremium && hasPremiumSpin);
}

void SpinningWheelTabsController::ChangeTo(SpinningWheelSection section) {
  _tabTimeline->Stop();
  TimelineExtensions::PlayGroup(*_tabTimeline,
                                section == SpinningWheelSection::Premium ? kFreeToPremium : kPremiumToFree);
}

void SpinningWheelTabsController::OnTransitionFinished() {
  // Both groups are muted before the event goes out; a listener that starts the next change at
  // once would otherwise have its group muted right after.
  for (const char* group : {kFreeToPremium, kPremiumToFree})
    TimelineExtensions::MuteGroup(*_tabTimeline, group, true, true);
  TransitionFinished.Raise();
}

void SpinningWheelTabsController::ShowLockedToast(const ISpinningWheelManager& manager) {
  // While a toast is up, further calls leave its text and its fade alone.
  if (_toastGroup->Host().IsActiveSelf()) return;
  const SpinningWheelModel* model = manager.Model();
  Veltrane::LocalizeTextKey text("vip_wheel_not_available_toast");
  // The unlock level is named only if there is a premium wheel to unlock; otherwise the general
  // text stays. The player's own level is not checked, so the caller decides that the tab is
  // locked.
  if (model && model->PremiumWheelEnabled && manager.VipTheme()) {
    text = Veltrane::LocalizeTextKey("vip_wheel_not_unlock_toast").AddParamValue(model->PremiumWheelUnlockLevel);
  }
  _toastText->SetText(text.Localize());
  // The previous fade ended at 0, so the alpha has to be put back before the group shows.
  _toastGroup->Alpha = 1;
  _toastGroup->Host().SetActive(true);
  // InExpo keeps the text readable for most of the time: halfway, the fade has done 2^-5, about 3
  // percent, and alpha is still near 0.97. Switching the object off at the end lets the next toast
  // through.
  Engine::FadeTo(*_toastGroup, 0, kToastFadeTime).SetEase(Engine::Ease::InExpo).OnComplete(Engine::Tied(this, [this] {
    _toastGroup->Host().SetActive(false);
  }));
}

void SpinningWheelTabsController::SetPremiumTabGrey(bool grey) {
  const float light = grey ? 0.4627451f : 1;
  for (const auto& graphic : _premiumTabGraphics) graphic->Tint = {light, light, light, 1};
}

void SpinningWheelTabsController::RemoveHighlight() {
  if (auto* highlight = _freeTabButton->GetComponent<GUITutorialHighlightObject>()) highlight->CleanUp();
}

}  // namespace Zelkin
