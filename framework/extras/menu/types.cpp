/*
 * Enters the menu's components and its drag-switching event in the engine's class list;
 * SwipyMenuItem and ItemIdentifier are not entered here.
 */
#include "engine/scene/class_list.h"
#include "framework/extras/menu/portrait_menu_control.h"
#include "framework/extras/menu/portrait_page.h"
#include "framework/extras/menu/scrollbar_size_setter.h"
#include "framework/extras/menu/snapping_scroll_rect.h"

namespace Veltrane {

void RegisterExtrasMenuTypes() {
  Engine::ListClasses<PortraitMenuControl, PortraitPage, ScrollbarSizeSetter, SnappingScrollRect,
                      SwippyMenuEnabledEvent>();
}

}  // namespace Veltrane
