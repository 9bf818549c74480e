#pragma once

#include "engine/ui/layout/rect_transform.h"

namespace Zelkin {

class BannerAdsManager;

/// Shrinks and lifts a layout that fills its parent while a banner is active, so that the banner covers none of it.
class BannerSizeAndPositionHelper final : public Engine::Component {
 public:
  static constexpr float ScaleFactor = 0.9f;

  static void Describe(Engine::TypeBuilder<BannerSizeAndPositionHelper>& type);

  void ForceApplyTransformation() { Apply(true); }
  void ForceUnapplyTransformation() { Apply(false); }

 protected:
  void OnAwake() override;

 private:
  void OnSafeAreaUpdated();
  void Reevaluate();
  void Apply(bool makeRoom);

  bool _applySizeTransform = true;
  Engine::Ref<Engine::RectTransform> _baseTransform;
  Engine::Ref<Engine::RectTransform> _fakeBannerTransform;  // as high as the banner
  float _movePercentage = 1;                                // of that height

  Engine::Ref<BannerAdsManager> _bannerAdsManager;
  bool _isApplied = false;
};

}  // namespace Zelkin
