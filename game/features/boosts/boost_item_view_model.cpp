/*
 * Drives one boost button: what it shows, how it comes and goes, and how a use is paid. InitUI
 * binds the item to its bar and to the wallet, and from then on each wallet change leads to
 * UpdateUI. A click goes through the bar to the game, and the inventory is charged after the game
 * reports success. The flag _hasLeft ties the display to the transitions: TransitionOut sets it to
 * stop updates, and TransitionIn clears it and catches up.
 */
#include "game/features/boosts/boost_item_view_model.h"

#include "engine/motion/transform_tweens.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/economy/currency/currency_set.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/ui/hud/game_hud_controller.h"

namespace Zelkin {

using Veltrane::Services;

namespace {

// Items grow from this scale on the way in and shrink back to it on the way out.
constexpr Engine::Vec3 kTransitionInScale{0.4f, 0.4f, 1};

PlayerInventoryProvider& Inventory() {
  return *Services::Get().Resolve<PlayerInventoryProvider>();
}

}  // namespace

void BoostItemViewModel::Describe(Engine::TypeBuilder<BoostItemViewModel>& type) {
  using Self = BoostItemViewModel;
  type.Base<UiComponent>()
      .Field("type", &Self::_type)
      .Field("button", &Self::_button)
      .Field("canvasGroup", &Self::_canvasGroup)
      .Field("boostQuantityGo", &Self::_boostQuantityGo)
      .Field("boostQuantityText", &Self::_boostQuantityText)
      .Field("goldCostView", &Self::_goldCostView)
      .Field("goldText", &Self::_goldText)
      .Field("currencyIcon", &Self::_currencyIcon)
      .Field("shopButton", &Self::_shopButton)
      .Field("isUsingFadeInAnim", &Self::_isUsingFadeInAnim)
      .Field("maxAlphaIndex", &Self::_maxAlphaIndex)
      .Operation("OnClick", &Self::OnClick)
      .Operation("OpenShop", &Self::OpenShop);
}

void BoostItemViewModel::InitUI(BoostViewModel& boostViewModel) {
  _boostViewModel = &boostViewModel;
  _isTestScene = Host().Scene()->Name.find("TestScene") != std::string::npos;
  _hasLeft = false;
  _transition.Kill();
  // An item that fades in starts transparent, at zero scale and deaf to clicks, and stays so until
  // TransitionIn. Others are fully shown at once.
  _canvasGroup->Alpha = _isUsingFadeInAnim ? 0 : _maxAlphaIndex;
  _canvasGroup->BlocksRaycasts = !_isUsingFadeInAnim;
  Transform().SetLocalScale(_isUsingFadeInAnim ? Engine::Vec3{0, 0, 0} : Engine::Vec3{1, 1, 1});
  // A test scene shows the item without asking for unlocks, stock or price, and does not follow
  // the wallet.
  if (_isTestScene) return Host().SetActive(true);

  if (Veltrane::CurrencySet* wallet = Veltrane::FindPlayerCurrency()) {
    // InitUI runs again for each level. Removing the handler before adding it keeps a single
    // subscription, so one wallet change causes one update.
    wallet->Modified -= Engine::Method<&BoostItemViewModel::OnWalletModified>(this);
    wallet->Modified += Engine::Method<&BoostItemViewModel::OnWalletModified>(this);
  }
  UpdateUI();
}

bool BoostItemViewModel::IsUnlocked() const {
  return Services::Get().Resolve<GameModeManager>()->IsBoostUnlocked(_type);
}

std::int64_t BoostItemViewModel::GetQuantity() const {
  return Inventory().GetBoostStock(_type);
}

bool BoostItemViewModel::CanPay() const {
  return Inventory().CanPayForBoost(_type);
}

void BoostItemViewModel::UpdateUI() {
  // A wallet change during the way out must not touch the item, as SetActive below could show it
  // again after it was hidden. TransitionIn makes up for the skipped update.
  if (_hasLeft) return;
  Host().SetActive(IsUnlocked());
  if (!Host().IsActiveSelf()) return;
  const std::int64_t stock = GetQuantity();
  // Stock and price exclude each other: a stock of 3 shows the quantity, a stock of 0 shows the
  // gold cost.
  _boostQuantityGo->SetActive(stock > 0);
  _boostQuantityText->SetText(Engine::ToText(stock));
  _goldCostView->SetActive(stock <= 0);
  _goldText->SetText(Engine::ToText(Inventory().GetBoostPrice(_type)));
  _button->SetInteractable(CanPay());
  _currencyIcon->IsGreyed = !CanPay();
  if (_shopButton) _shopButton->SetActive(!CanPay());
}

void BoostItemViewModel::OnClick() {
  // Null before InitUI, or once the bar is gone.
  if (!_boostViewModel) return;
  if (_isTestScene) {
    _boostViewModel->UseBoost(_type);
  } else {
    CheckQuantityAndUseBoost();
  }
}

// The order is check, apply, pay, save. Any result but SUCCESS returns before the tracking and the
// payment.
UseBoostErrorCode BoostItemViewModel::CheckQuantityAndUseBoost() {
  if (!CanPay()) return UseBoostErrorCode::NOT_ENOUGH;
  const bool hasStock = GetQuantity() > 0;  // asked first: the boost may win the level and with it a reward
  const UseBoostErrorCode result = _boostViewModel->UseBoost(_type);
  if (result != UseBoostErrorCode::SUCCESS) return result;

  Services::Get().Resolve<TrackingManager>()->BoostUsed(_type);
  // Pays by the stock seen before the boost ran. With a stock of 0 and a boost that wins the level
  // and earns one more, hasStock is still false, so the new one is not used up.
  Inventory().PayForBoost(_type, hasStock);
  Services::Get().Resolve<GameDataProxy>()->Save();  // together with the effect, in the same frame
  return result;
}

void BoostItemViewModel::OpenShop() {
  GameHudController::OpenShop();
}

Engine::Sequence BoostItemViewModel::AnimateTo(Engine::Vec3 scale, float alpha) {
  constexpr float kDuration = BoostViewModel::BOOST_TRANSITION_DURATION;
  // Stops the running transition first, so that two animations never pull at the same scale and
  // alpha. The caller has to store the returned sequence in _transition, or the next Kill would
  // miss it.
  _transition.Kill();
  return Engine::Sequence()
      .Append(Engine::ScaleTo(Transform(), scale, kDuration))
      .Join(Engine::FadeTo(*_canvasGroup, alpha, kDuration));
}

void BoostItemViewModel::TransitionIn(float delay) {
  if (!_isTestScene && !IsUnlocked()) return;
  Host().SetActive(true);
  // The flag is cleared before UpdateUI runs, since UpdateUI returns at once while it is set.
  if (std::exchange(_hasLeft, false) && !_isTestScene) UpdateUI();
  _canvasGroup->BlocksRaycasts = !_isUsingFadeInAnim;
  if (_isUsingFadeInAnim) {
    _canvasGroup->Alpha = 0;
    Transform().SetLocalScale(kTransitionInScale);
  }
  // Clicks are accepted from the start of the animation, not from its end.
  _transition = AnimateTo({1, 1, 1}, _maxAlphaIndex).SetDelay(delay).OnStart(Engine::Tied(this, [this] {
    _canvasGroup->BlocksRaycasts = true;
  }));
}

void BoostItemViewModel::TransitionOut(float totalDuration) {
  _hasLeft = true;
  _canvasGroup->BlocksRaycasts = false;
  // The item stays active at least as long as its own animation. In a bar of one, totalDuration is
  // 0 and the 0.2 seconds apply; in a bar of five it is 0.8.
  _transition = AnimateTo(kTransitionInScale, 0)
                    .CallAt(std::max(totalDuration, BoostViewModel::BOOST_TRANSITION_DURATION),
                            Engine::Tied(this, [this] { Host().SetActive(false); }));
}

}  // namespace Zelkin
