/*
 * Puts LiskoSafeAreaModifier on the engine's class list; LiskoBase is not listed here.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/lists/lisko_safe_area_modifier.h"

namespace Veltrane {

void RegisterUiListsTypes() {
  Engine::ListClasses<LiskoSafeAreaModifier>();
}

}  // namespace Veltrane
