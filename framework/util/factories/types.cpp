/*
 * Puts the view factory configurer on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/util/factories/view_factory.h"

namespace Veltrane {

void RegisterUtilFactoriesTypes() {
  Engine::ListClasses<ViewFactoryConfigurer>();
}

}  // namespace Veltrane
