/*
 * Runs a purchase from the request to the message at its end. ShowPurchaseScreen opens a popup
 * whose BuyAction leads to Buy; that awaits Transact, clears away the popup and the wait screen,
 * and then calls the success callback or lets ReportFailure choose what the player sees. Events
 * also lead in here: a need for energy opens a popup, and a required currency sends the open shop
 * to a matching item, or waits in _pendingRequiredCurrency until a shop controller is set.
 */
#include "framework/economy/shop/purchase_control.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/economy/events/hud_events.h"
#include "framework/economy/rewards/pending_rewards_manager.h"
#include "framework/economy/shop/purchase_popups.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/ui/messages/stacked_messages_service.h"
#include "framework/ui/messages/wait_screen.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "framework/util/log/guarded.h"
#include "framework/util/update/cancellation_token_utils.h"

namespace Veltrane {

namespace {

constexpr const char* kOperationContextOrigin = "shop";

/// Opens a popup and hands over its controller. One that has none goes before it is shown.
template <class Control>
void OpenPopup(const UIScreen* popup, Engine::Callback<void(Control&)> setup) {
  IUIScreenManager* manager = UIScreenManagerHandler::TryResolveUIScreenManager();
  if (!popup || !manager) return;
  manager->PushAndShow(popup, false, [setup](UIScreen& screen) {
    auto* control = screen.Host().GetComponent<Control>();
    control ? setup(*control) : Engine::Destroy(&screen.Host());
  });
}

}  // namespace

void PurchaseControl::Describe(Engine::TypeBuilder<PurchaseControl>& type) {
  type.Required(&PurchaseControl::_transactionHandler)
      .Required(&PurchaseControl::_gameEventDispatcher)
      .Required(&PurchaseControl::_energyItemProvider)
      .Required(&PurchaseControl::_waitScreenManager)
      .Optional(&PurchaseControl::_stackedMessages)
      .Optional(&PurchaseControl::_rewardsFeedbackDisplayer)
      .Initializer(&PurchaseControl::RegisterEvents);
}

void PurchaseControl::RegisterEvents() {
  _listeners = GameEventListenerList(_gameEventDispatcher);
  _listeners.Register<ShowShopEvent>(Engine::Method<&PurchaseControl::OnShowShop>(this));
  _listeners.Register<ShowMinimumSufficientShopItemEvent>(Engine::Method<&PurchaseControl::OnRequiredShopItem>(this));
  _listeners.Register<NeedEnergyEvent>(Engine::Method<&PurchaseControl::OnNeedEnergy>(this));
}

void PurchaseControl::OnShowShop(const ShowShopEvent& event) {
  if (!_shopController) ShopController::Open(event.ShopScreen.Get());  // one may also be a page of another screen
}

void PurchaseControl::OnRequiredShopItem(const ShowMinimumSufficientShopItemEvent& event) {
  // A newer request replaces one that is still waiting.
  _pendingRequiredCurrency = event.Currency;
  TryShowRequiredShopItem();
}

void PurchaseControl::SetShopController(ShopController* shopController) {
  _shopController = shopController;
  TryShowRequiredShopItem();
}

// Called from both sides, by the event and by the arrival of a controller, so their order does not
// matter. The exchange clears the request as it is served, so a later shop does not jump to it
// again.
void PurchaseControl::TryShowRequiredShopItem() {
  if (!_shopController || !_pendingRequiredCurrency) return;
  _shopController->GoToItemRewardAtLeast(*std::exchange(_pendingRequiredCurrency, std::nullopt));
}

void PurchaseControl::OnNeedEnergy(const NeedEnergyEvent& event) {
  ShopItemConfig& item = _energyItemProvider->EnergyShopItem();
  // Writes to the provider's own item through the reference, so the title stays there after this
  // popup.
  item.Title = event.ShopItemTitle;
  const auto reward = std::dynamic_pointer_cast<EnergyReward>(item.Transaction ? item.Transaction->Reward() : nullptr);
  // The position is read when the purchase has succeeded. Buy has closed the popup by then, which
  // is why ShowPurchaseScreen stores it during the setup. A reward of another type raises no
  // event.
  const auto energyFeedback = [this, reward] {
    if (reward) _gameEventDispatcher->Raise(EnergyRewardEvent(reward->Amount, _buyScreenPosition));
  };
  ShowPurchaseScreen(item, Engine::Tied(this, energyFeedback), EnergyPurchasePopup.Get());
}

void PurchaseControl::ShowPurchaseScreen(const ShopItemConfig& item, Engine::Action onPurchaseSuccess,
                                         const UIScreen* customPurchaseScreen) {
  // BuyScreenControl::Setup uses the transaction without a check, so an item that has none must
  // stop here.
  if (!item.Transaction) {
    LogE("Shop", Engine::Format("The item \"{0}\" cannot be bought: it has no transaction", item.Id));
    return;
  }
  const auto setup = [this, item, onPurchaseSuccess](BuyScreenControl& control) {
    _buyScreenPosition = control.Transform().Position();
    control.Setup(item);
    control.BuyAction += Engine::Tied(
        this, [this, onPurchaseSuccess](BuyScreenControl& popup) { (void)Buy(&popup, onPurchaseSuccess); });
  };
  // A null custom screen, such as an unset EnergyPurchasePopup, falls back to the generic popup.
  OpenPopup<BuyScreenControl>(customPurchaseScreen ? customPurchaseScreen : GenericPurchasePopup.Get(),
                              Engine::Tied(this, setup));
}

Engine::Task<> PurchaseControl::Buy(Engine::Ref<BuyScreenControl> popup, Engine::Action onSuccess) {
  // Copied, since the popup may go while the transaction is awaited. For the same reason the popup
  // is tested before it is closed.
  const ShopItemConfig item = popup->ItemConfig();
  std::exception_ptr failure;
  try {
    CancellationTokenUtils::Refresh(_buyTransactionTokenSource);
    _waitScreenManager->Show(&*_buyTransactionTokenSource);
    co_await Transact(item);
  } catch (...) {
    // Kept for later instead of handled here, so that success and failure share the cleanup below
    // and the failure's popup or message comes after it.
    failure = std::current_exception();
  }
  if (popup) popup->Close();  // first, so that it has gone when the next popup comes
  CancellationTokenUtils::Release(_buyTransactionTokenSource);
  _waitScreenManager->Hide();

  // The purchase stands, whatever its feedback does.
  RunGuarded([&] { failure ? ReportFailure(item, failure) : onSuccess(); });
}

Engine::Task<> PurchaseControl::Transact(ShopItemConfig item) {
  // A false from either step becomes an exception, which leaves Buy a single failure path. As
  // these are neither CostException nor RewardException, ReportFailure logs them and shows its
  // general warning.
  const bool isValid = co_await _transactionHandler->Validate(item.Transaction);
  if (!isValid) throw std::runtime_error("Undefined cost error");
  // Carries the origin and the item id into Handle along with the transaction.
  const auto ctxt = std::make_shared<OperationContext>(kOperationContextOrigin);
  ctxt->GetOrAddDataObject<ResourceOperation>().ItemId = item.Id;
  const bool isBought = co_await _transactionHandler->Handle(item.Transaction, ctxt);
  if (!isBought) throw std::runtime_error("Undefined reward error");
}

// A CostException on a currency cost opens the insufficient-currency popup, a RewardException
// shows its own text, and other exceptions are logged. A CostException on another kind of cost
// leaves the message empty, as does a refusal without text, and both end in the general warning.
void PurchaseControl::ReportFailure(const ShopItemConfig& item, std::exception_ptr failure) {
  std::string message;
  try {
    std::rethrow_exception(failure);
  } catch (const CostException&) {
    if (const auto cost = std::dynamic_pointer_cast<CurrencyCost>(item.Transaction->Cost())) {
      return ShowInsufficientCurrencyPopup(*cost);
    }
  } catch (const RewardException& refusal) {
    message = refusal.what();
  } catch (...) {
    LogX(failure);
  }
  if (!_stackedMessages) return;
  message.empty() ? _stackedMessages->ShowWarningMessage("Purchase failed!") : _stackedMessages->ShowMessage(message);
}

void PurchaseControl::ShowInsufficientCurrencyPopup(const CurrencyCost& cost) {
  // The cost is captured by value, so the setup does not depend on the caller's object still being
  // there.
  OpenPopup<InsufficientCurrencyPopupControl>(InsufficientCurrencyPopup.Get(),
                                              [cost](InsufficientCurrencyPopupControl& popup) { popup.SetCost(cost); });
}

void PurchaseControl::ShowRewardFeedback(Engine::Transform* source, std::shared_ptr<IReward> reward) {
  (void)DisplayReward(source, std::move(reward));
}

Engine::Task<> PurchaseControl::DisplayReward(Engine::Ref<Engine::Transform> source, std::shared_ptr<IReward> reward) {
  // True also covers feedback that failed and was logged, so the success message is for rewards
  // whose kind has no displayer.
  const bool hasFeedback = co_await TryDisplayFeedback(_rewardsFeedbackDisplayer, reward, source);
  if (!hasFeedback && _stackedMessages) _stackedMessages->ShowMessage("Purchased Successfully!");
}

}  // namespace Veltrane
