/*
 * Builds the context that goes with each payment or reward, from which the backend learns the
 * cause of a change. The category becomes the context's own, while the subcategory and the
 * player's level are attached as a ResourceOperation. The descriptions of TrackType supply the
 * categories for features that name one.
 */
#include "game/model/inventory/player_inventory_tracker.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/economy/models/operation_context.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/economy/commodity_type.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/player_level_models.h"

namespace Zelkin {

using Veltrane::AttrDic;

void Describe(Engine::EnumBuilder<PlayerInventoryTracker::TrackType>& values) {
  using enum PlayerInventoryTracker::TrackType;
  // The boosts take their texts from kBoosts, so a boost is tracked alike by TrackType and by
  // PayForBoost. Each of the three needs its row there, as the result of FindBoost is used without
  // a check.
  values.Value<Unknown>("unknown")
      .Value<ChapterReward>("chapter_reward")
      .Value<BonusWord>("bonus_word")
      .Value<BoostHint>(FindBoost(CommodityType::BOOST_HINT)->TrackedAs)
      .Value<BoostBolt>(FindBoost(CommodityType::BOOST_BOLT)->TrackedAs)
      .Value<BoostShuffle>(FindBoost(CommodityType::BOOST_SHUFFLE)->TrackedAs)
      .Value<TriviaMilestone>("trivia_milestone")
      .Value<SpinningWheel>("spinning_wheel");
}

void PlayerInventoryTracker::Describe(Engine::TypeBuilder<PlayerInventoryTracker>& type) {
  type.Required(&PlayerInventoryTracker::_gameDataProxy).Required(&PlayerInventoryTracker::_gameModeManager);
}

std::shared_ptr<Veltrane::OperationContext> PlayerInventoryTracker::ContextFor(const std::string& category,
                                                                               const std::string& subcategory) const {
  const auto context = std::make_shared<Veltrane::OperationContext>(category);
  auto& operation = context->GetOrAddDataObject<Veltrane::ResourceOperation>();
  operation.Subcategory = subcategory;
  // Without a model there is no level to report, and the context goes out with category and
  // subcategory alone.
  if (_gameDataProxy->Model()) {  // the level of the word stacks, in every mode
    operation.AdditionalData.Set("game", AttrDic{{"level", _gameModeManager->GetPlayerWordStackModelByTheme()->Level}});
  }
  return context;
}

}  // namespace Zelkin
