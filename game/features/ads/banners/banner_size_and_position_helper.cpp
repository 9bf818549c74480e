/*
 * Makes room for the banner by scaling and lifting a layout. The first layout waits for the safe
 * area, and the object's animation is held back until then. Later, banner requests and wallet
 * changes lead to Reevaluate, which acts only when the manager's answer differs from _isApplied.
 * The forced operations skip that question, so the next such event can undo them.
 */
#include "game/features/ads/banners/banner_size_and_position_helper.h"

#include "engine/motion/animation/animation_player.h"
#include "framework/economy/currency/currency_set.h"
#include "framework/ui/layout/ui_safe_area_view.h"
#include "game/features/ads/banners/banner_ads_manager.h"

namespace Zelkin {

using Engine::Method;

void BannerSizeAndPositionHelper::Describe(Engine::TypeBuilder<BannerSizeAndPositionHelper>& type) {
  using Self = BannerSizeAndPositionHelper;
  type.Base<Component>()
      .Field("applySizeTransform", &Self::_applySizeTransform)
      .Field("baseTransform", &Self::_baseTransform)
      .Field("fakeBannerTransform", &Self::_fakeBannerTransform)
      .Field("movePercentage", &Self::_movePercentage)
      .Required(&Self::_bannerAdsManager)
      .Operation("ForceApplyTransformation", &Self::ForceApplyTransformation)
      .Operation("ForceUnapplyTransformation", &Self::ForceUnapplyTransformation);
}

void BannerSizeAndPositionHelper::OnAwake() {
  _bannerAdsManager->OnBannerVisibilityChanged += Method<&BannerSizeAndPositionHelper::Reevaluate>(this);
  if (Veltrane::CurrencySet* wallet = Veltrane::FindPlayerCurrency()) {
    wallet->Modified += Engine::Tied(this, [this](Veltrane::CurrencySet&) { Reevaluate(); });
  }

  if (auto* animation = Host().GetComponent<Engine::AnimationPlayer>()) {
    // Stopped here and started by OnSafeAreaUpdated, so that it doesn't play before the layout is
    // in place.
    animation->Stop();
    animation->AutoPlay = false;
  }
  auto* safeArea = Host().GetComponentInParent<Veltrane::UISafeAreaView>();
  // Without a safe area, or with one that is already updated, there is nothing to wait for.
  if (!safeArea || safeArea->IsSafeAreaUpdated()) return OnSafeAreaUpdated();
  safeArea->Updated += Method<&BannerSizeAndPositionHelper::OnSafeAreaUpdated>(this);
}

void BannerSizeAndPositionHelper::OnSafeAreaUpdated() {
  // Applies directly, because Reevaluate would skip the first layout without a banner: _isApplied
  // starts as false.
  Apply(_bannerAdsManager->IsBannerActive());
  if (auto* animation = Host().GetComponent<Engine::AnimationPlayer>()) {
    animation->Rewind();
    animation->Play();
  }
  if (auto* safeArea = Host().GetComponentInParent<Veltrane::UISafeAreaView>()) {
    // Only the first update counts; a later one would restart the animation.
    safeArea->Updated -= Method<&BannerSizeAndPositionHelper::OnSafeAreaUpdated>(this);
  }
}

void BannerSizeAndPositionHelper::Reevaluate() {
  if (const bool isActive = _bannerAdsManager->IsBannerActive(); isActive != _isApplied) Apply(isActive);
}

void BannerSizeAndPositionHelper::Apply(bool makeRoom) {
  _isApplied = makeRoom;
  const float scale = makeRoom ? ScaleFactor : 1;
  if (_applySizeTransform) _baseTransform->SetLocalScale({scale, scale, scale});
  // The percentage is a fraction: a banner 100 high with 0.5 lifts the layout by 50.
  const float lift = makeRoom ? _fakeBannerTransform->Size().Y * _movePercentage : 0;
  // Equal offsets at both corners move a stretched rectangle without resizing it, and the zeros
  // clear a sideways offset.
  _baseTransform->SetOffsetMax({0, lift});
  _baseTransform->SetOffsetMin({0, lift});
}

}  // namespace Zelkin
