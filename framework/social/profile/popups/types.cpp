/*
 * Lists the classes of the profile popups with the engine in one call; the shared popup base is
 * not listed, only named as the base of the two popups.
 */
#include "engine/scene/class_list.h"
#include "framework/social/profile/popups/player_name_popup_control.h"
#include "framework/social/profile/popups/portrait_grid_ui.h"
#include "framework/social/profile/popups/portrait_item_view.h"
#include "framework/social/profile/popups/user_profile_popup_control.h"

namespace Veltrane {

void RegisterSocialProfilePopupsTypes() {
  Engine::ListClasses<PlayerNamePopupControl, PortraitGridAdapter, PortraitGridUi, PortraitItemView,
                      UserProfilePopupControl>();
}

}  // namespace Veltrane
