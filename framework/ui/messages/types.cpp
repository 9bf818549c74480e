/*
 * Puts the message components and both installers on the engine's class list; the two services
 * that the installers bind are not on it.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/messages/confirmation_popup.h"
#include "framework/ui/messages/stacked_messages_service.h"
#include "framework/ui/messages/wait_screen.h"

namespace Veltrane {

void RegisterUiMessagesTypes() {
  Engine::ListClasses<ConfirmationPopup, StackedMessagesInstaller, StackedMessageUi, WaitScreenController,
                      WaitScreenInstaller, WaitSpinner>();
}

}  // namespace Veltrane
