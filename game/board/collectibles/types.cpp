/*
 * Registers the animator and the spawner of the board's collectibles with the engine, in one call.
 */
#include "engine/scene/class_list.h"
#include "game/board/collectibles/collectible_animator.h"
#include "game/board/collectibles/collectible_spawner.h"

namespace Zelkin {

void RegisterBoardCollectiblesTypes() {
  Engine::ListClasses<CollectibleAnimator, CollectibleSpawner>();
}

}  // namespace Zelkin
