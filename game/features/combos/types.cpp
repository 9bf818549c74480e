/*
 * Lists the combo view with the engine's scene classes.
 */
#include "engine/scene/class_list.h"
#include "game/features/combos/ws_combo_view_model.h"

namespace Zelkin {

void RegisterFeaturesCombosTypes() {
  Engine::ListClasses<WSComboViewModel>();
}

}  // namespace Zelkin
