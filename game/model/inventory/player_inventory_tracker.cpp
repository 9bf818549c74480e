#include "game/model/inventory/player_inventory_tracker.h"

#include <algorithm>
#include <limits>

#include "framework/backend/events/event_tracker.h"
#include "framework/economy/models/cost.h"
#include "framework/util/types/enum_utils.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/game_economy_config.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/player/player_level_models.h"

namespace Zelkin {

using Veltrane::AttrDic, Veltrane::CurrencyValue;

void Describe(Engine::EnumBuilder<PlayerInventoryTracker::TrackType>& values) {
  using enum PlayerInventoryTracker::TrackType;
  values.Value<Unknown>("unknown")
      .Value<ChapterReward>("chapter_reward")
      .Value<BonusWord>("bonus_word")
      .Value<BoostHint>("boost_hint")
      .Value<BoostBolt>("boost_bolt")
      .Value<BoostShuffle>("boost_shuffle")
      .Value<TriviaMilestone>("trivia_milestone")
      .Value<SpinningWheel>("spinning_wheel");
}

void PlayerInventoryTracker::Describe(Engine::TypeBuilder<PlayerInventoryTracker>& type) {
  type.Required(&PlayerInventoryTracker::_tracker)
      .Required(&PlayerInventoryTracker::_gameDataProxy)
      .Required(&PlayerInventoryTracker::_gameModeManager);
}

void PlayerInventoryTracker::TrackReward(const Veltrane::IReward* reward, TrackType source,
                                         const std::string& subcategory) {
  if (const auto* single = dynamic_cast<const Veltrane::CurrencyReward*>(reward)) {
    TrackEconomy(single->Value, false, source, subcategory);
  } else if (const auto* several = dynamic_cast<const Veltrane::IMultiReward*>(reward)) {
    for (const auto& part : several->Flatten()) TrackReward(part.get(), source, subcategory);
  }
}

void PlayerInventoryTracker::TrackCost(const Veltrane::ICost* cost, TrackType source, const std::string& subcategory) {
  if (const auto* single = dynamic_cast<const Veltrane::CurrencyCost*>(cost)) {
    TrackEconomy(single->Value, true, source, subcategory);
  } else if (const auto* several = dynamic_cast<const Veltrane::CurrencySetCost*>(cost)) {
    for (const CurrencyValue& value : several->Currency) TrackEconomy(value, true, source, subcategory);
  }
}

void PlayerInventoryTracker::TrackEconomy(const CurrencyValue& value, bool spent, TrackType source,
                                          const std::string& subcategory) {
  const GameModel* model = _gameDataProxy->Model();
  if (!model) return;
  const std::string& id = value.Currency.Id();
  const GameCurrencyConfig* record = _gameDataProxy->Config()->Economy->TryGetCurrencyReward(id);
  constexpr std::int64_t kLimit = std::numeric_limits<std::int32_t>::max();
  const auto amount = static_cast<std::int32_t>(std::clamp(value.Amount, -kLimit, kLimit));

  Veltrane::ResourceOperation operation;
  operation.ResourceName = record ? record->Name() : id;
  operation.Amount = spent ? -amount : amount;
  operation.Category = Veltrane::EnumUtils::GetDescription(source);
  operation.Subcategory = subcategory;
  operation.ItemId = id;
  operation.AdditionalData = AttrDic{
      {"operation", AttrDic{{"current_amount", model->Currency[id]}}},
      {"game", AttrDic{{"level", _gameModeManager->GetPlayerWordStackModelByTheme()->Level}}}};  // in every mode
  _tracker->TrackResource(operation);
}

}  // namespace Zelkin
