/*
 * Adds the identifier asset, the registering component and the installer to the engine's class
 * list.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/identifiers/ui_element_identifier.h"

namespace Veltrane {

void RegisterUiIdentifiersTypes() {
  Engine::ListClasses<UIElementIdentifierConfig, UIElementIdentifierController, UIElementIdentifierInstaller>();
}

}  // namespace Veltrane
