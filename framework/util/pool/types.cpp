/*
 * Puts EnjinObjectPool on the engine's class list when RegisterUtilPoolTypes is called.
 */
#include "engine/scene/class_list.h"
#include "framework/util/pool/enjin_object_pool.h"

namespace Veltrane {

void RegisterUtilPoolTypes() {
  Engine::ListClasses<EnjinObjectPool>();
}

}  // namespace Veltrane
