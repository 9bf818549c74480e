/*
 * Opens the edit popup when the HUD portrait is clicked. Init registers this object for that
 * event, and OnEvent pushes the popup that the constructor was given.
 */
#include "framework/social/profile/component/user_profile_hud_events_listener.h"

#include "framework/economy/events/hud_events.h"
#include "framework/ui/screens/ui_screen_manager.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"

namespace Veltrane {

void UserProfileHudEventsListener::Describe(Engine::TypeBuilder<UserProfileHudEventsListener>& type) {
  type.Required(&UserProfileHudEventsListener::_gameEventDispatcher)
      .Required(&UserProfileHudEventsListener::_screenManagerHandler)
      .Initializer(&UserProfileHudEventsListener::Init);
}

void UserProfileHudEventsListener::Init() {
  Register<HudPortraitClickedEvent>(*_gameEventDispatcher, this);
}

void UserProfileHudEventsListener::OnEvent(GameEventData) {
  // The manager is asked for at each click; while there is none, the click does nothing.
  if (IUIScreenManager* screens = _screenManagerHandler->UIScreenManager())
    screens->PushAndShow(_editProfilePopup.Get());
}

}  // namespace Veltrane
