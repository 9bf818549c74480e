#pragma once

#include "framework/ui/screens/ui_screen_manager_extension.h"

namespace Zelkin {

/// The controller of a screen on the stack; null when there is none, or no stack.
template <class Controller>
Controller* FindStackedScreen() {
  return Veltrane::UIScreenManagerExtension::GetStackedComponent<Controller>(
      Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager());
}

}  // namespace Zelkin
