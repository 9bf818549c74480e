/*
 * Lists the event assets, listener and installer so that they can be found by name.
 */
#include "engine/scene/class_list.h"
#include "framework/core/events/game_event_installer.h"

namespace Veltrane {

void RegisterCoreEventsTypes() {
  Engine::ListClasses<GameEventAsset, GameEventsGroup, GameEventAssetListener, GameEventInstaller>();
}

}  // namespace Veltrane
