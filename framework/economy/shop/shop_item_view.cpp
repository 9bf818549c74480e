/*
 * Fills the view of one shop item, and the button of one category, from their configuration.
 * Configure keeps a copy of the item, then sets background, title, reward image, reward and cost
 * views, and finally the offer's decorations. Those decorations are switched off as well as on, so
 * a view can be configured again for another item. A press plays the feedback and raises
 * ButtonPressed with the view, from which a listener can read ItemConfig.
 */
#include "framework/economy/shop/shop_item_view.h"

#include "engine/motion/animation/tween_animation.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/economy/views/economy_item_view_injector.h"
#include "framework/ui/widgets/ui_glow_control.h"

namespace Veltrane {

void ShowOptionalSprite(Engine::Image* image, std::shared_ptr<Engine::Sprite> sprite) {
  if (!image) return;
  // Must come before the move below, which empties the pointer; tested afterwards, the object
  // would always be hidden.
  image->Host().SetActive(sprite != nullptr);
  image->Sprite = std::move(sprite);
}

void ShopItemView::Describe(Engine::TypeBuilder<ShopItemView>& type) {
  type.Base<Engine::Component>()
      .Field("mainRectTransform", &ShopItemView::_mainRectTransform)
      .Field("mainBg", &ShopItemView::_mainBg)
      .Field("itemName", &ShopItemView::_itemName)
      .Field("rewardImage", &ShopItemView::_rewardImage)
      .Field("interactionFeedback", &ShopItemView::_interactionFeedback)
      .Field("glowControl", &ShopItemView::_glowControl)
      .Field("rewardsItemViewsInjector", &ShopItemView::_rewardsItemViewsInjector)
      .Field("costsItemViewsInjector", &ShopItemView::_costsItemViewsInjector)
      .Field("circularOfferBadge", &ShopItemView::_circularOfferBadge)
      .Field("circularOfferText", &ShopItemView::_circularOfferText)
      .Field("diagonalOfferBadge", &ShopItemView::_diagonalOfferBadge)
      .Field("diagonalOfferText", &ShopItemView::_diagonalOfferText)
      .Field("oldCost", &ShopItemView::_oldCost)
      .Field("oldCostText", &ShopItemView::_oldCostText)
      .Field("fallingCurrencies", &ShopItemView::_fallingCurrencies)
      .Field("borderHighlight", &ShopItemView::_borderHighlight)
      .Field("particles", &ShopItemView::_particles)
      .Operation("OnPressed", &ShopItemView::OnPressed)
      .Operation("Animate", &ShopItemView::Animate)
      .Operation("Highlight", &ShopItemView::Highlight);
}

Engine::RectTransform& ShopItemView::MainRectTransform() const {
  return _mainRectTransform ? *_mainRectTransform : *Engine::Ref(Engine::RectTransform::Of(&Transform()));
}

void ShopItemView::Configure(const ShopItemConfig& itemConfig,
                             const std::shared_ptr<Engine::Sprite>& containerBackground) {
  // The copy still shares the transaction and the sprite with the configuration, since both are
  // shared pointers.
  _itemConfig = itemConfig;
  if (_mainBg) {
    // Saved once, before the first overwrite. If the template has T and the calls pass A and then
    // null, the first saves T and shows A, and the second shows T again; saving on each call would
    // keep A. The optional tells "not saved yet" from a template whose sprite is null.
    if (!_ownBackground) _ownBackground = _mainBg->Sprite;
    _mainBg->Sprite = containerBackground ? containerBackground : *_ownBackground;
  }
  if (_itemName) _itemName->SetText(_itemConfig.Title);
  ShowOptionalSprite(_rewardImage.Get(), _itemConfig.RewardSprite);
  // Without a transaction the reward and cost views stay as they were. With one, both placeholders
  // are used unchecked, so the template has to name them.
  if (const auto& transaction = _itemConfig.Transaction) {
    _rewardsItemViewsInjector->Inject(transaction->Reward().get(), true);
    _costsItemViewsInjector->Inject(transaction->Cost().get(), true);
  }
  // An item without an offer gets a default one, whose badge is None and whose flags are false, so
  // all decorations are hidden.
  ShowOffer(_itemConfig.Offer.value_or(ShopItemOfferConfig()));
}

void ShopItemView::ShowOffer(const ShopItemOfferConfig& offer) {
  const auto show = [](const Engine::Ref<Engine::SceneObject>& part, bool isShown) {
    if (part) part->SetActive(isShown);
  };
  show(_circularOfferBadge, offer.Badge == ShopItemOfferConfig::BadgeType::Circular);
  show(_diagonalOfferBadge, offer.Badge == ShopItemOfferConfig::BadgeType::Diagonal);
  show(_oldCost, offer.ShowOldCost);
  show(_fallingCurrencies, offer.ShowFallingCurrencies);
  show(_borderHighlight, offer.ShowBorderHighlight);
  show(_particles, offer.ShowParticles);
  // Both labels get the text whichever badge is chosen, because at most one badge object is
  // active.
  if (_circularOfferText) _circularOfferText->SetText(offer.BadgeText);
  if (_diagonalOfferText) _diagonalOfferText->SetText(offer.BadgeText);
  // The old cost is written only when shown, since its object is hidden otherwise.
  if (_oldCostText && offer.ShowOldCost) _oldCostText->SetText(Engine::ToText(offer.OldCurrencyCost));
}

void ShopItemView::OnPressed() {
  // The feedback starts before the listeners run, so a press is answered even if none of them acts
  // on it.
  Animate();
  ButtonPressed.Raise(*this);
}

void ShopItemView::Animate() {
  if (_interactionFeedback) _interactionFeedback->Restart();
}

void ShopItemView::Highlight() {
  Animate();
  if (_glowControl) _glowControl->PlayGlow();
}

void ShopScreenCategoryButtonController::Describe(Engine::TypeBuilder<ShopScreenCategoryButtonController>& type) {
  using Self = ShopScreenCategoryButtonController;
  type.Base<Engine::Component>()
      .Field("selectedImage", &Self::_selectedImage)
      .Field("icon", &Self::_icon)
      .Field("name", &Self::_name)
      .Operation("OnSelected", &Self::OnSelected);
}

void ShopScreenCategoryButtonController::Init(const ShopCategory& category) {
  ShowOptionalSprite(_icon.Get(), category.Icon);
  _name->SetText(category.Name);
  // A new button starts unselected, so a caller must set the selection after Init, as
  // ShopController does. The name label and the selection image are required here, while the icon
  // may be missing.
  SetButtonSelected(false);
}

}  // namespace Veltrane
