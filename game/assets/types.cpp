/*
 * Registers the classes that handle interface assets with the engine, in one call.
 */
#include "engine/scene/class_list.h"
#include "game/assets/ui_asset_controller.h"

namespace Zelkin {

void RegisterAssetsTypes() {
  Engine::ListClasses<UiAssetController, TextUiAssetController, DownloadableUiAssetController>();
}

}  // namespace Zelkin
