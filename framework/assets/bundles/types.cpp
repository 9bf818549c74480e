/*
 * Lists the bundle installer and the bundle list config with the engine, in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/assets/bundles/asset_bundle_config.h"
#include "framework/assets/bundles/asset_bundle_manager_installer.h"

namespace Veltrane {

void RegisterAssetsBundlesTypes() {
  Engine::ListClasses<AssetBundleManagerInstaller, AssetBundleListConfig>();
}

}  // namespace Veltrane
