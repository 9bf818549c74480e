/*
 * Puts the layout components on the engine's class list; FlexibleGridItem is abstract and not
 * among them.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/layout/flexible_grid.h"
#include "framework/ui/layout/ui_safe_area_view.h"
#include "framework/ui/layout/upright_column.h"

namespace Veltrane {

void RegisterUiLayoutTypes() {
  Engine::ListClasses<FlexibleGrid, UISafeAreaView, UprightColumn>();
}

}  // namespace Veltrane
