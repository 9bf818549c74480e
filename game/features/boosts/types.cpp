/*
 * Lists the boost bar and its items with the engine in one call.
 */
#include "engine/scene/class_list.h"
#include "game/features/boosts/boost_item_view_model.h"
#include "game/features/boosts/boost_view_model.h"

namespace Zelkin {

void RegisterFeaturesBoostsTypes() {
  Engine::ListClasses<BoostViewModel, BoostItemViewModel>();
}

}  // namespace Zelkin
