#pragma once

#include <cstdint>

#include "game/features/boosts/boost_view_model.h"

namespace Engine {
class Button;
class CanvasGroup;
class Image;
}  // namespace Engine
namespace Veltrane {
class CurrencySet;
}

namespace Zelkin {

/// One boost of the bar. It shows the player's stock, or the price when there is none, and follows the wallet.
class BoostItemViewModel final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<BoostItemViewModel>& type);

  CommodityType Type() const { return _type; }
  bool IsUnlocked() const;
  std::int64_t GetQuantity() const;

  /// Applies the boost, then pays with the stock or else with gold. One that fails costs nothing.
  UseBoostErrorCode CheckQuantityAndUseBoost();
  void OnClick();
  void OpenShop();

  // Called by the bar
  void InitUI(BoostViewModel& boostViewModel);
  void TransitionIn(float delay);
  /// It is deactivated after so many seconds.
  void TransitionOut(float totalDuration);

 private:
  void UpdateUI();
  void OnWalletModified(Veltrane::CurrencySet&) { UpdateUI(); }
  bool CanPay() const;
  Engine::Sequence AnimateTo(Engine::Vec3 scale, float alpha);

  CommodityType _type = CommodityType::BOOST_HINT;
  Engine::Ref<Engine::Button> _button;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  Engine::Ref<Engine::SceneObject> _boostQuantityGo, _goldCostView;
  Engine::Ref<Engine::SceneObject> _shopButton;  // shown while the player cannot pay
  Engine::Ref<Engine::Label> _boostQuantityText, _goldText;
  Engine::Ref<Engine::Image> _currencyIcon;
  bool _isUsingFadeInAnim = true;
  float _maxAlphaIndex = 1;

  Engine::Ref<BoostViewModel> _boostViewModel;
  Engine::Tween _transition;
  bool _isTestScene = false;  // boosts are free there
  bool _hasLeft = false;
};

}  // namespace Zelkin
