/*
 * Runs the shop screen, from queuing its push to handing a clicked item to the purchase control.
 * OnStart subscribes to the list, fills it through UpdateItems and then registers with the
 * purchase control; OnDestroy withdraws that registration. Buttons and list are built from the
 * same filtered categories, so one index means the same category in both.
 */
#include "framework/economy/shop/shop_controller.h"

#include "engine/frame/loop.h"
#include "framework/core/services/services.h"
#include "framework/economy/events/shop_events.h"
#include "framework/economy/shop/purchase_control.h"
#include "framework/economy/shop/shop_lisko.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

constexpr const char* kLogTag = "ShopController";

/// The queued push owns the token, so it expires however that push ends: run, failed or cleared.
struct QueuedShop : Engine::Object {
  std::weak_ptr<bool> Token;
};

}  // namespace

void ShowShopEvent::Describe(Engine::TypeBuilder<ShowShopEvent>& type) {
  type.Field("shopScreen", &ShowShopEvent::ShopScreen);
}

void ShopController::Describe(Engine::TypeBuilder<ShopController>& type) {
  type.Base<Engine::Component>()
      .Field("categoryButtonPrefab", &ShopController::_categoryButtonPrefab)
      .Field("lisko", &ShopController::_lisko)
      .Field("categoriesButtonsLayout", &ShopController::_categoriesButtonsLayout)
      .Optional(&ShopController::_purchaseControl);
}

void ShopController::Open(const UIScreen* screen, bool skipAnim) {
  IUIScreenManager* manager = UIScreenManagerHandler::TryResolveUIScreenManager();
  if (!screen || !manager || IsOpen()) return;
  const auto token = std::make_shared<bool>();
  Engine::Loop::Current().Part<QueuedShop>().Token = token;
  // The callback does nothing but carry the token: once Open returns, its capture keeps the token
  // alive, and IsOpen reports true for that long.
  manager->PushAndShow(screen, skipAnim, [token](UIScreen&) {});
}

// The token covers the time before the screen is stacked, so a second Open in that gap does not
// push another shop.
bool ShopController::IsOpen() {
  return !Engine::Loop::Current().Part<QueuedShop>().Token.expired() ||
         UIScreenManagerExtension::FindStacked<ShopController>();
}

// Each check relies on the ones before it, and only the first failure is logged. The purchase
// control is tested here because its injection is optional.
const IShopConfig* ShopController::FindShop() {
  auto* provider = Services::Get().Resolve<IShopConfigProvider>();
  const IShopConfig* shop = provider ? provider->Shop() : nullptr;
  if (!provider) {
    LogE(kLogTag, "IShopConfigProvider not available while displaying the Shop.");
  } else if (!shop) {
    LogE(kLogTag, "Shop configuration not available while displaying the Shop.");
  } else if (shop->Categories().empty()) {
    LogE(kLogTag, "No shop categories definitions found while displaying the Shop.");
  } else if (!_purchaseControl) {
    LogE(kLogTag, "Purchase Control not available while displaying the Shop.");
  } else {
    return shop;
  }
  return nullptr;
}

void ShopController::OnStart() {
  _lisko->FocusedCategoryChanged += Engine::Method<&ShopController::OnFocusedCategoryChanged>(this);
  _lisko->ItemClicked += Engine::Method<&ShopController::OnItemClicked>(this);
  UpdateItems();
  if (_purchaseControl) _purchaseControl->SetShopController(this);
}

void ShopController::OnDestroy() {
  if (_purchaseControl) _purchaseControl->SetShopController(nullptr);
}

void ShopController::Show(const IShopConfig& shop) {
  std::vector<ShopCategory> categories = OfferedCategories(shop);
  const bool hasButtons = shop.ShowCategorySelectorButtons() && _categoriesButtonsLayout;
  // The buttons come first because the categories are moved into the list below. An empty vector
  // still removes the old buttons.
  ShowCategoryButtons(hasButtons ? categories : std::vector<ShopCategory>());
  _lisko->ShowCategoryTitles = shop.ShowCategoryTitles();
  _lisko->Data().UpdateItems(std::move(categories));
  const int last = _lisko->Count() - 1;
  // Keeps the focused category where it still exists: with focus on 4 and three categories left,
  // it becomes 2. Without a focus it is 0, and an empty list is left alone.
  if (last >= 0) _lisko->SetCategory(std::min(_lisko->FocusedCategory().value_or(0), last));
}

void ShopController::ShowCategoryButtons(const std::vector<ShopCategory>& categories) {
  for (const auto& button : std::exchange(_categoriesButtons, {})) {
    button->Host().SetActive(false);  // the layout must not place it once more beside the new ones
    Engine::Destroy(&button->Host());
  }
  for (const ShopCategory& category : categories) {
    auto& button = Engine::Instantiate(*_categoryButtonPrefab, _categoriesButtonsLayout.Get());
    button.Init(category);
    // Taken before the button is added, so the current size is the position it will get.
    const int index = static_cast<int>(_categoriesButtons.size());
    button.SetButtonSelected(_lisko->FocusedCategory() == index);
    button.Selected +=
        Engine::Tied(this, [this, index](ShopScreenCategoryButtonController&) { _lisko->ScrollToCategory(index); });
    _categoriesButtons.emplace_back(&button);
  }
}

// Every button is set, not just the two that change, so the previous index is not needed. With
// next at 1, three buttons get false, true, false.
void ShopController::OnFocusedCategoryChanged(int, int next) {
  for (int index = 0; const auto& button : _categoriesButtons) button->SetButtonSelected(index++ == next);
}

void ShopController::OnItemClicked(ShopItemView& view) {
  // The shop may be about to close, and the popup would be left over the screen below.
  if (!UIScreenManagerHandler::IsAtRest()) return;
  // The view may be gone by the time the purchase completes, hence the checked reference. The
  // reward is fetched now, so it does not depend on what the view shows later. OfferedCategories
  // lets no item through without a transaction, so it can be dereferenced.
  const auto purchaseFeedback = [this, item = Engine::Ref(&view), reward = view.ItemConfig().Transaction->Reward()] {
    if (!item) return;
    item->Animate();
    _purchaseControl->ShowRewardFeedback(&item->Transform(), reward);
  };
  _purchaseControl->ShowPurchaseScreen(view.ItemConfig(), Engine::Tied(this, purchaseFeedback));
}

// If the value is 50, the wallet holds 30 and the rewards are 10, 25 and 100 of that currency, 10
// gives only 40 and is passed over, 25 gives 55 and is taken, and 100 is no smaller than 25. On
// equal amounts the first item stays. Rewards that are not a plain CurrencyReward are skipped, and
// without a match nothing scrolls.
void ShopController::GoToItemRewardAtLeast(const CurrencyValue& value) {
  const ShopItemConfig* best = nullptr;
  std::int64_t bestAmount = 0;
  int bestCategory = 0;
  for (int index = 0; index < _lisko->Count(); ++index) {
    for (const ShopItemConfig& item : _lisko->Data()[index].Items) {
      const auto reward = std::dynamic_pointer_cast<CurrencyReward>(item.Transaction->Reward());
      if (!reward || (best && reward->Value.Amount >= bestAmount)) continue;
      if (!CouldSpendIf(value.ToSet(), reward->Value.ToSet())) continue;
      best = &item;
      bestAmount = reward->Value.Amount;
      bestCategory = index;
    }
  }
  if (best) _lisko->ScrollToCategoryItem(bestCategory, best->Id);
}

// The Contains test matters when the wallet alone would suffice: with 100 gems in hand and a
// target of 50 gems, a reward of coins must still be refused. Without a wallet the answer is
// false.
bool ShopController::CouldSpendIf(const CurrencySet& target, const CurrencySet& reward) {
  const CurrencySet* wallet = FindPlayerCurrency();
  return wallet && CurrencySetExtension::Contains(reward, target) && (*wallet + reward).CanSubstract(target);
}

void ShopController::GoToItemWithId(const std::string& itemId, Engine::Action onFinished) {
  _lisko->ScrollToCategoryItem(itemId, std::move(onFinished));
}

void ShopController::UpdateItems() {
  if (const IShopConfig* shop = FindShop()) return Show(*shop);
  // Clears buttons and list together, so nothing from an earlier configuration stays clickable.
  ShowCategoryButtons({});
  _lisko->Data().UpdateItems({});
}

void ShopController::SetLiskoDragEnabled(bool enabled) {
  _lisko->IsDragEnabled = enabled;
}

}  // namespace Veltrane
