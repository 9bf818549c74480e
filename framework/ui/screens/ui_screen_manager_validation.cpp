/*
 * Lets an action pass silently or throws: out_of_range for a value beyond the enum, logic_error,
 * its base class, for one that is refused.
 */
#include "framework/ui/screens/ui_screen_manager_validation.h"

namespace Veltrane {

void UIScreenManagerStackValidation::ValidateAction(UIAction action) const {
  using enum UIAction;
  if (action < Push || action > Replace) {
    throw std::out_of_range(Engine::Format("action: {0}", static_cast<int>(action)));
  }
  for (const UIAction refused : {Show, Hide, HideAll, HideAllExceptTop, ShowTopHideAll}) {
    if (action == refused) throw std::logic_error("UIAction not supported");
  }
}

}  // namespace Veltrane
