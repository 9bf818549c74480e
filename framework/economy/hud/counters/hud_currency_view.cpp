/*
 * Keeps a counter in step with the player's wallet and plays the effects of gains and costs.
 * Wallet changes arrive through UpdateCurrencies and TryLoad, which either sets the text or starts
 * Count; view events arrive separately through OnReward and OnCost, which spawn floaters and
 * particles but do not change the amount. The two paths meet in the trigger: a waiting count goes
 * on when a particle arrives, a cost effect starts or the wait runs out. _currentAmount is the
 * last loaded amount, even while the text is still counting toward it.
 */
#include "framework/economy/hud/counters/hud_currency_view.h"

#include "engine/motion/animation/tween_animation.h"
#include "framework/core/services/services.h"
#include "framework/economy/currency/wrapping.h"
#include "framework/economy/events/hud_events.h"
#include "framework/economy/events/shop_events.h"
#include "framework/economy/hud/hud_config.h"
#include "framework/economy/views/basic_economy_item_view.h"
#include "framework/economy/views/floater.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/ui/widgets/ui_glow_control.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void HudCurrencyView::Describe(Engine::TypeBuilder<HudCurrencyView>& type) {
  type.Base<RewardView>()
      .Field("currency", &HudCurrencyView::_currencyReference)
      .Field("icon", &HudCurrencyView::_icon)
      .Field("amountText", &HudCurrencyView::_amountText)
      .Field("amountFloater", &HudCurrencyView::_amountFloater)
      .Field("amountFloaterColor", &HudCurrencyView::_amountFloaterColor)
      .Field("amountFloaterCostColor", &HudCurrencyView::_amountFloaterCostColor)
      .Field("rewardFeedback", &HudCurrencyView::_rewardFeedback)
      .Field("costFeedback", &HudCurrencyView::_costFeedback)
      .Field("countingCurve", &HudCurrencyView::_countingCurve)
      .Field("waitsUntilOnTop", &HudCurrencyView::_waitsUntilOnTop)
      .Operation("OnClick", &HudCurrencyView::OnClick);
  CountingTrigger::DescribeIn(type, &HudCurrencyView::_trigger);
}

void HudCurrencyView::OnStart() {
  FollowWallet(true);
  // The subscription brings only later changes, so the present amount is loaded by hand. Being the
  // first load, it shows without a count.
  if (CurrencySet* wallet = FindPlayerCurrency()) UpdateCurrencies(*wallet);
  _listeners = GameEventListenerList(Services::Get().Resolve<IGameEventDispatcher>());
  _listeners.Register<ViewCurrencyRewardEvent>(Engine::Method<&HudCurrencyView::OnReward>(this));
  _listeners.Register<ViewCurrencyCostEvent>(Engine::Method<&HudCurrencyView::OnCost>(this));
}

void HudCurrencyView::FollowWallet(bool follows) {
  CurrencySet* wallet = FindPlayerCurrency();
  if (!wallet) return;
  // Removing first, even when about to add, makes repeated calls end with one subscription.
  wallet->Modified -= Engine::Method<&HudCurrencyView::UpdateCurrencies>(this);
  if (follows) wallet->Modified += Engine::Method<&HudCurrencyView::UpdateCurrencies>(this);
}

void HudCurrencyView::UpdateCurrencies(CurrencySet& set) {
  TryLoad(set.GetValue(_currencyReference));
}

bool HudCurrencyView::TryLoad(const CurrencyValue& value) {
  // An unchanged amount returns here without disturbing a count that is still running toward it.
  if (_initialized && value.Amount == _currentAmount) return true;
  if (_currencyReference.IsEmpty()) _currencyReference = value.Currency;
  auto* provider = Services::Get().Resolve<IHudCurrencyConfigProvider>();
  if (!provider) {
    LogE("could not resolve IHudCurrencyConfigProvider, HUD will not show currency icons");
    return false;
  }
  const IHudCurrencyConfig* config = HudCurrencyConfigProviderExtensions::Load(*provider, _currencyReference);
  if (!config) return false;

  SetIcon(config->Icon());
  // The exchange yields the old flag, so the first load never counts. After that 100 to 150 counts
  // up, while 150 to 120 is set at once.
  if (std::exchange(_initialized, true) && value.Amount > _currentAmount) {
    AnimateAmount(value.Amount);
  } else {
    // Stopping writes the old count's end into the text, so it must come before the new amount is
    // set.
    StopCounting();
    SetAmount(value.Amount);
  }
  // Stored only now, because AnimateAmount reads the old value as the start of its count.
  _currentAmount = value.Amount;
  return true;
}

void HudCurrencyView::SetAmount(std::int64_t amount) {
  _amountText->SetText(FormatAmount(amount));
}

void HudCurrencyView::SetIcon(std::shared_ptr<Engine::Sprite> icon) {
  if (_icon) _icon->Sprite = std::move(icon);
}

void HudCurrencyView::AnimateAmount(std::int64_t amount) {
  // Must precede the next line, since stopping shows the old _previousAmount. If 180 arrives
  // during a count from 100 to 150, the text jumps to 150 and then counts from 150 to 180.
  StopCounting();
  _previousAmount = amount;
  // An inactive view gets the amount at once instead of a count.
  if (!IsActiveAndEnabled()) return SetAmount(amount);
  _countingCoroutine = Count(_currentAmount, amount);
  StartCoroutine(_countingCoroutine);
}

Engine::Routine HudCurrencyView::Count(std::int64_t start, std::int64_t end) {
  const Engine::Callback<void(std::int64_t)> show = Engine::Method<&HudCurrencyView::SetAmount>(this);
  if (_waitsUntilOnTop) co_yield UIScreenManagerExtension::UntilOnTop(*this);
  // If no particle effect releases the trigger, the count still starts after the longest wait.
  co_yield _trigger.Wait();
  co_yield CountAlong(_countingCurve, start, end, show);
  // CountAlong stops short of the end, so the exact amount is set here.
  SetAmount(end);
  // Marks the count as finished; otherwise IsCounting would stay true and a later stop would write
  // this end again.
  _countingCoroutine = nullptr;
}

void HudCurrencyView::StopCounting() {
  if (!_countingCoroutine) return;
  StopCoroutine(std::exchange(_countingCoroutine, nullptr));
  // OnDisable also leads here, possibly during teardown, so the text is left alone once the label
  // or the services are gone.
  if (_amountText && Services::Instance()) SetAmount(_previousAmount);
}

void HudCurrencyView::OnClick() {
  // A floating bar takes touches while the screens below it change.
  if (_currencyReference.IsEmpty() || !UIScreenManagerHandler::IsAtRest()) return;
  Services::Get().Resolve<IGameEventDispatcher>()->Raise(ShowRequiredCurrencyEvent(_currencyReference));
}

std::shared_ptr<IPositionProvider> HudCurrencyView::ParticlesTarget() {
  // Also serves as the source of cost particles; a view without an icon uses its own position.
  return std::make_shared<TransformPositionProvider>(_icon ? &_icon->Transform() : &Transform());
}

// Zero amounts and inactive views are refused. A view that has no currency yet accepts any.
bool HudCurrencyView::Concerns(const CurrencyValue& value) const {
  return value.Amount != 0 && IsActiveAndEnabled() &&
         (_currencyReference.IsEmpty() || value.Currency == _currencyReference);
}

void HudCurrencyView::OnReward(const ViewCurrencyRewardEvent& event) {
  const CurrencyValue& value = event.Reward.Value;
  if (event.Tag != ViewCurrencyRewardEvent::HudTag || !Concerns(value) || !event.StartTransform) return;
  // The floater appears where the reward came from, even if no particle effect is set. In that
  // case no finished event is raised either.
  ShowFloater(value.Amount, *event.StartTransform, _amountFloaterColor);
  if (!_rewardFeedback) return;
  _rewardFeedback->Spawn(*this).Init(value.Amount, event.StartTransform.Get(), *this,
                                     Engine::Method<&HudCurrencyView::OnFeedbackEffectFinished>(this));
}

void HudCurrencyView::OnCost(const ViewCurrencyCostEvent& event) {
  const CurrencyValue& value = event.Cost.Value;
  if (!Concerns(value)) return;
  // A cost of 50 shows as -50. A plain minus would be undefined for the lowest 64-bit value.
  ShowFloater(WrappingSubtract(0, value.Amount), _icon ? _icon->Transform() : Transform(), _amountFloaterCostColor);
  if (!_costFeedback) return;
  // Init calls OnCostFeedbackStarted on this view, which releases a gain that is still waiting.
  _costFeedback->Spawn(*this).Init(value.Amount,
                                   std::make_shared<TransformPositionProvider>(event.TargetTransform.Get()), *this,
                                   Engine::Method<&HudCurrencyView::OnFeedbackEffectFinished>(this));
}

void HudCurrencyView::ShowFloater(std::int64_t amount, Engine::Transform& parent, Engine::Color color) const {
  if (_amountFloater) Floater::Spawn(*_amountFloater, parent, Floater::SignedAmount(amount)).Color = color;
}

// Runs when an effect's lifetime is over, which says nothing about whether the count has reached
// its end.
void HudCurrencyView::OnFeedbackEffectFinished() {
  Services::Get().Resolve<IGameEventDispatcher>()->Raise(HudCurrencyFeedbackFinishedEvent(_currencyReference));
}

}  // namespace Veltrane
