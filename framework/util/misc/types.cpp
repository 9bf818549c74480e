/*
 * Enters the view factory configurer in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/util/misc/view_factory.h"

namespace Veltrane {

void RegisterUtilMiscTypes() {
  Engine::ListClasses<ViewFactoryConfigurer>();
}

}  // namespace Veltrane
