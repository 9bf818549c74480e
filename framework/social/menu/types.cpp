/*
 * Puts the four classes of the social menu on the engine's class list. A further one has to be
 * named here too.
 */
#include "engine/scene/class_list.h"
#include "framework/social/menu/portrait_menu_control.h"
#include "framework/social/menu/portrait_page.h"
#include "framework/social/menu/scrollbar_size_setter.h"
#include "framework/social/menu/snapping_scroll_rect.h"

namespace Veltrane {

void RegisterSocialMenuTypes() {
  Engine::ListClasses<PortraitMenuControl, PortraitPage, ScrollbarSizeSetter, SnappingScrollRect>();
}

}  // namespace Veltrane
