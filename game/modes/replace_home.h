#pragma once

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/screens/home/home_screen_controller.h"

namespace Zelkin {

/// How a mode starts: its screen takes the place of home. Where home is switched off it goes on top of the background.
inline void ReplaceHome(const Veltrane::UIScreen* screen, bool skipAnim,
                        Veltrane::ScreenCreatedCallback onCreated = {}) {
  Veltrane::IUIScreenManager* screens = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  if (const auto* home = Veltrane::UIScreenManagerExtension::GetStackedComponent<HomeScreenController>(screens)) {
    Veltrane::UIScreenManagerExtension::CloseScreenOf(*home);
  }
  screens->PushAndShow(screen, skipAnim, std::move(onCreated));
}

}  // namespace Zelkin
