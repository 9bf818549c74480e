#pragma once

#include "engine/scene/scene_object.h"
#include "framework/economy/shop/shop_config.h"

namespace Engine {
class Image;
class Label;
class RectTransform;
class TweenAnimation;
}  // namespace Engine

namespace Veltrane {

class EconomyItemViewPlaceholder;
class UiGlowControl;

/// One item of the shop. Its decorations are optional.
class ShopItemView final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ShopItemView>& type);

  Engine::Event<ShopItemView&> ButtonPressed;

  /// Without a background it keeps that of its template.
  void Configure(const ShopItemConfig& itemConfig, const std::shared_ptr<Engine::Sprite>& containerBackground);
  const ShopItemConfig& ItemConfig() const { return _itemConfig; }
  Engine::RectTransform& MainRectTransform() const;

  void OnPressed();
  void Animate();
  /// Animates and glows.
  void Highlight();

 private:
  void ShowOffer(const ShopItemOfferConfig& offer);

  Engine::Ref<Engine::RectTransform> _mainRectTransform;  // its own unless another is named
  Engine::Ref<Engine::Image> _mainBg, _rewardImage;
  Engine::Ref<Engine::Label> _itemName, _circularOfferText, _diagonalOfferText, _oldCostText;
  Engine::Ref<Engine::TweenAnimation> _interactionFeedback;
  Engine::Ref<UiGlowControl> _glowControl;
  Engine::Ref<EconomyItemViewPlaceholder> _rewardsItemViewsInjector, _costsItemViewsInjector;
  Engine::Ref<Engine::SceneObject> _circularOfferBadge, _diagonalOfferBadge, _oldCost, _fallingCurrencies,
      _borderHighlight, _particles;
  ShopItemConfig _itemConfig;
  std::optional<std::shared_ptr<Engine::Sprite>> _ownBackground;  // of its template, which may have none
};

/// A button of the bar that leads to a category.
class ShopScreenCategoryButtonController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ShopScreenCategoryButtonController>& type);

  Engine::Event<ShopScreenCategoryButtonController&> Selected;

  void Init(const ShopCategory& category);
  bool ButtonSelected() const { return _selectedImage->IsActive(); }
  void SetButtonSelected(bool selected) { _selectedImage->SetActive(selected); }
  void OnSelected() { Selected.Raise(*this); }

 private:
  Engine::Ref<Engine::SceneObject> _selectedImage;
  Engine::Ref<Engine::Image> _icon;
  Engine::Ref<Engine::Label> _name;
};

/// Shows the sprite, or hides the image's object when there is none. The image may be null.
void ShowOptionalSprite(Engine::Image* image, std::shared_ptr<Engine::Sprite> sprite);

}  // namespace Veltrane
