/*
 * Fills the list of a wheel's prizes. At its start the list takes copies of the theme's slices
 * from the manager, sorts them and sizes itself to their number; UpdateItem then draws the entry
 * at a row's index. The slices must exist by then, as GetRewardList is empty before
 * GenerateNewRewards has run for the theme.
 */
#include "game/features/prizewheel/popup/spinning_wheel_reward_list.h"

#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/features/prizewheel/spinning_wheel_ui_helper.h"

namespace Zelkin {

void SpinningWheelRewardItemController::Describe(Engine::TypeBuilder<SpinningWheelRewardItemController>& type) {
  type.Base<Engine::Component>()
      .Field("background", &SpinningWheelRewardItemController::_background)
      .Field("icon", &SpinningWheelRewardItemController::_icon)
      .Field("amount", &SpinningWheelRewardItemController::_amount)
      .Field("chance", &SpinningWheelRewardItemController::_chance);
}

void SpinningWheelRewardItemController::UpdateView(const SpinningWheelEntry& data, int itemIndex) {
  _background->SetAlpha(itemIndex % 2 == 0 ? 0.4f : 0.6f);
  _amount->SetText(Engine::ToText(data.Value().Amount));
  // Weight is read as a fraction: 0.125 becomes 12.5 and 0.05 becomes 5, with two decimals at
  // most.
  _chance->SetText(Engine::Format("{0:0.##}", data.Weight * 100) +
                   Veltrane::LocalizeTextKey("vip_wheel_popup_info_text").Localize());
  SpinningWheelUIHelper::ShowIcon(*_icon, data.Value());
}

void SpinningWheelRewardList::OnStart() {
  RecyclingList::OnStart();
  _allData = Veltrane::Services::Get().Resolve<ISpinningWheelManager>()->GetRewardList(Theme);
  // Stable, so prizes of equal weight keep their order from the wheel.
  std::ranges::stable_sort(_allData, {}, &SpinningWheelEntry::Weight);
  Reset(static_cast<int>(_allData.size()));
}

void SpinningWheelRewardList::UpdateItem(Engine::ListItem& item) {
  item.Root().Need<SpinningWheelRewardItemController>().UpdateView(_allData.at(item.Index()), item.Index());
}

}  // namespace Zelkin
