/*
 * Looks the manager up through the services at each call and keeps nothing, so callers get the one
 * that the handler holds at that moment.
 */
#include "framework/ui/screens/ui_screen_manager_handler.h"

#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"

namespace Veltrane {

IUIScreenManager* UIScreenManagerHandler::ResolveUIScreenManager() {
  // Asked first, since missing services give null here, while a missing handler or manager throws.
  if (!Services::Instance()) return nullptr;
  const auto* handler = Services::Get().Resolve<IUIScreenManagerHandler>();
  if (!handler) throw std::runtime_error("uiScreenManagerHandler not resolved.");
  if (!handler->UIScreenManager()) throw std::runtime_error("uiScreenManager not resolved.");
  return handler->UIScreenManager();
}

IUIScreenManager* UIScreenManagerHandler::TryResolveUIScreenManager() {
  const auto* handler = Services::Instance() ? Services::Get().Resolve<IUIScreenManagerHandler>() : nullptr;
  return handler ? handler->UIScreenManager() : nullptr;
}

bool UIScreenManagerHandler::IsAtRest() {
  const IUIScreenManager* screens = TryResolveUIScreenManager();
  // No manager counts as at rest.
  return !screens || screens->IsAtRest();
}

}  // namespace Veltrane
