/*
 * Drives the popups around a purchase and colours a cost by what the player can pay.
 * BuyScreenControl shows an item and reports the tap through BuyAction; it buys nothing itself,
 * and the subscriber closes it afterwards. The insufficient-currency popup is given a cost and, on
 * confirmation, raises an event with its value. BuyControl leads to that popup when its cost does
 * not validate.
 */
#include "framework/economy/shop/purchase_popups.h"

#include "engine/object/text.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/economy/shop/purchase_control.h"
#include "framework/economy/shop/shop_item_view.h"
#include "framework/economy/views/basic_economy_item_view.h"
#include "framework/economy/views/economy_item_view_injector.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void BuyScreenControl::Describe(Engine::TypeBuilder<BuyScreenControl>& type) {
  type.Base<Engine::Component>()
      .Field("titleLabel", &BuyScreenControl::_titleLabel)
      .Field("buyButton", &BuyScreenControl::_buyButton)
      .Field("rewardImage", &BuyScreenControl::_rewardImage)
      .Field("rewardPlaceholder", &BuyScreenControl::_rewardPlaceholder)
      .Field("costPlaceholder", &BuyScreenControl::_costPlaceholder)
      .Operation("Close", &BuyScreenControl::Close);
}

// Needs an item with a transaction. Call it once per popup, since each call adds another listener
// to the button. The labels and placeholders may be unset, the button may not.
void BuyScreenControl::Setup(const ShopItemConfig& item) {
  _itemConfig = item;
  if (_titleLabel) _titleLabel->SetText(item.Title);
  ShowOptionalSprite(_rewardImage.Get(), item.RewardSprite);
  if (_rewardPlaceholder) _rewardPlaceholder->Inject(item.Transaction->Reward().get(), true);
  if (_costPlaceholder) _costPlaceholder->Inject(item.Transaction->Cost().get(), true);
  _buyButton->Clicked += Engine::Method<&BuyScreenControl::OnBuy>(this);
}

// Raises BuyAction at most once per popup: the first tap sets _hasBought, the second finds it
// true. It is not reset after a failure, as PurchaseControl::Buy closes the popup either way.
void BuyScreenControl::OnBuy() {
  // The closing is only queued, so further taps arrive.
  if (!_isClosing && !std::exchange(_hasBought, true)) BuyAction.Raise(*this);
}

void BuyScreenControl::Close() {
  if (std::exchange(_isClosing, true)) return;
  // Goes through the screen manager only if the control sits on the screen's own object; otherwise
  // that object is destroyed directly.
  Host().GetComponent<UIScreen>() ? UIScreenManagerExtension::CloseScreenOf(*this) : Engine::Destroy(&Host());
}

void BuyCurrencyCostView::Describe(Engine::TypeBuilder<BuyCurrencyCostView>& type) {
  type.Base<CostCurrencyView>()
      .Field("sufficientCurrencyColor", &BuyCurrencyCostView::_sufficientCurrencyColor)
      .Field("insufficientCurrencyColor", &BuyCurrencyCostView::_insufficientCurrencyColor);
}

void BuyCurrencyCostView::Load(const CurrencyCost& cost) {
  CostCurrencyView::Load(cost);
  const CurrencySet* wallet = FindPlayerCurrency();
  // Without a wallet the cost counts as payable. With 3 in the wallet and a cost of 5, the amount
  // takes the insufficient colour. This is decided at load, so a later change of the wallet does
  // not recolour it here.
  const bool canPay = !wallet || wallet->CanSubstract(cost.Value.ToSet());
  if (Engine::Label* amount = ItemView->AmountText()) {
    amount->Color = canPay ? _sufficientCurrencyColor : _insufficientCurrencyColor;
  }
}

void InsufficientCurrencyPopupControl::Describe(Engine::TypeBuilder<InsufficientCurrencyPopupControl>& type) {
  using Self = InsufficientCurrencyPopupControl;
  type.Base<Engine::Component>()
      .Field("titleLabel", &Self::_titleLabel)
      .Field("descriptionLabel", &Self::_descriptionLabel)
      .Field("closeButton", &Self::_closeButton)
      .Operation("OnConfirm", &Self::OnConfirm)
      .Operation("Close", &Self::Close);
}

void InsufficientCurrencyPopupControl::SetCost(const CurrencyCost& cost) {
  _cost = cost;
  const ICurrencyConfig* config = cost.Value.Currency.Get();
  // The id stands in when the currency has no config. A name of "Coins" gives the title "Not
  // enough coins".
  const std::string name = Engine::ToLower(config ? config->Name() : cost.Value.Currency.Id());
  SetTitle("Not enough " + name);
  SetDescription("You're out of " + name + ". Go to the Shop to get some more!");
}

void InsufficientCurrencyPopupControl::SetTitle(std::string title) {
  if (_titleLabel) _titleLabel->SetText(std::move(title));
}

void InsufficientCurrencyPopupControl::SetDescription(std::string description) {
  if (_descriptionLabel) _descriptionLabel->SetText(std::move(description));
}

// Without a cost, or without a dispatcher, it only closes the popup.
void InsufficientCurrencyPopupControl::OnConfirm() {
  auto* events = Services::Get().Resolve<IGameEventDispatcher>();
  if (_cost && events) events->Raise(ShowRequiredCurrencyEvent(_cost->Value));
  Close();
}

// The closing is left to the listeners of the button, as if the player had tapped it. Without a
// button nothing happens.
void InsufficientCurrencyPopupControl::Close() {
  if (_closeButton) _closeButton->Clicked.Raise();
}

void BuyControl::Describe(Engine::TypeBuilder<BuyControl>& type) {
  type.Base<Engine::Component>().Field("cost", &BuyControl::_cost).Operation("OnActivate", &BuyControl::OnActivate);
}

// Takes nothing from the player: it validates the cost and opens the popup on a refusal. Without a
// spender or a cost it ends silently.
Engine::Task<> BuyControl::Check() {
  auto* spender = Services::Get().Resolve<ICostSpender>();
  if (!spender || !_cost) co_return;
  const bool canSpend = co_await spender->Validate(_cost);
  const CurrencyValue& value = _cost->Value;
  if (canSpend) {
    LogD(Engine::Format("CAN spend {0} {1}", value.Amount, value.Currency.Id()));
    co_return;
  }
  LogW(Engine::Format("can NOT spend {0} {1}", value.Amount, value.Currency.Id()));
  if (auto* purchases = Services::Get().Resolve<IPurchaseControl>()) purchases->ShowInsufficientCurrencyPopup(*_cost);
}

}  // namespace Veltrane
