/*
 * Fills the views of currency costs, currency rewards and packs. A single currency hands its id
 * and amount to an item view, and a reward also sets up its particle controls. A pack gives its
 * rewards in order to the views already under its placeholder, and injects new ones from the first
 * that does not fit.
 */
#include "framework/economy/views/currency_views.h"

#include "framework/economy/feedback/particle_feedback_service.h"
#include "framework/economy/views/basic_economy_item_view.h"
#include "framework/economy/views/economy_item_view_injector.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void CostCurrencyView::Describe(Engine::TypeBuilder<CostCurrencyView>& type) {
  type.Base<CostView>().Field("itemView", &CostCurrencyView::ItemView);
}

void CostCurrencyView::Load(const CurrencyCost& cost) {
  ItemView->Load(cost.Value.Currency.Id(), cost.Value.Amount);
}

void RewardCurrencyView::Describe(Engine::TypeBuilder<RewardCurrencyView>& type) {
  type.Base<RewardView>()
      .Field("itemView", &RewardCurrencyView::_itemView)
      .Field("currencyParticleFeedbackControls", &RewardCurrencyView::_currencyParticleFeedbackControls);
}

void RewardCurrencyView::Load(const CurrencyReward& reward) {
  _itemView->Load(reward.Value.Currency.Id(), reward.Value.Amount);
  for (const auto& control : _currencyParticleFeedbackControls) {
    // Empty slots in the list are skipped.
    if (control) control->Init(reward);
  }
}

void PackRewardView::Describe(Engine::TypeBuilder<PackRewardView>& type) {
  type.Base<RewardView>().Field("rewardsPlaceholder", &PackRewardView::_rewardsPlaceholder);
}

void PackRewardView::Load(const PackReward& pack) {
  Engine::Transform& parent = _rewardsPlaceholder->Placeholder();
  // Taken before the first injection, so the clean-up at the end does not count new views as
  // former ones.
  const auto former = parent.Children();
  // The former views serve again for as long as they fit, since lists load packs while they scroll.
  std::size_t reused = 0;
  // Once false it stays false, because no further view is then looked up. With former views A, B,
  // C and a second reward that B cannot load, A is kept, the second and third rewards get new
  // views, and B and C are destroyed. Reusing C could put it ahead of the new second view.
  bool fits = true;
  for (const auto& reward : pack.Rewards) {
    if (dynamic_cast<const CurrencySetReward*>(reward.get())) {
      LogE("CurrencySets are not supported by Packs. Use different CurrencyReward entries instead", this);
      // A skipped set uses up no former view, so the next reward tries the same one.
      continue;
    }
    auto* view = fits && reused < former.size() ? former[reused]->Host().GetComponent<RewardView>() : nullptr;
    fits = view && view->TryLoad(reward.get());
    if (fits) {
      former[reused++]->Host().SetActive(true);
    } else {
      _rewardsPlaceholder->Inject(reward.get(), false);
    }
  }
  // Removes what is left, including the view that did not fit, since reused counts successful
  // loads alone.
  for (; reused < former.size(); ++reused) Engine::DestroyNow(&former[reused]->Host());
}

void PackRewardListEntryView::Describe(Engine::TypeBuilder<PackRewardListEntryView>& type) {
  type.Base<Engine::Component>()
      .Field("rewardsItemViewsInjector", &PackRewardListEntryView::_rewardsItemViewsInjector)
      .Operation("Init", &PackRewardListEntryView::Init);
}

void PackRewardListEntryView::Init(const std::shared_ptr<IReward>& reward) {
  _rewardsItemViewsInjector->Inject(reward.get(), true);
}

}  // namespace Veltrane
