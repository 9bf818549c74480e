/*
 * Makes the three asset controllers known to the engine, so that templates can name them.
 */
#include "engine/scene/class_list.h"
#include "game/ui/assets/ui_asset_controller.h"

namespace Zelkin {

void RegisterUiAssetsTypes() {
  Engine::ListClasses<UiAssetController, TextUiAssetController, DownloadableUiAssetController>();
}

}  // namespace Zelkin
