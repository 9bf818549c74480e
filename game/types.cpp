/*
 * Makes ParentSwaper known to the engine by asking for its type.
 */
#include "game/types.h"

#include "game/model/utils/parent_swaper.h"

namespace Zelkin {

void RegisterTypes() {
  Engine::Type::Of<ParentSwaper>();
}

}  // namespace Zelkin
