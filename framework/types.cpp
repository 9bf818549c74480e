/*
 * Requests the engine's type of one framework class after another and drops the results, as the
 * calls are made for their effect.
 */
#include "framework/types.h"

#include "framework/core/base/base_installer.h"
#include "framework/core/services/services.h"
#include "framework/data/gamedata/game_data_loader_installer.h"
#include "framework/data/storage/storage_installer.h"
#include "framework/ui/motion/object_mover.h"
#include "framework/ui/motion/position_provider.h"
#include "framework/util/misc/view_factory.h"
#include "framework/util/pool/enjin_object_pool.h"

namespace Veltrane {

// Has to run before a template or asset names one of these classes. A new class that is to be
// found by name needs a call too; otherwise nothing here makes it known.
void RegisterTypes() {
  Engine::Type::Of<ViewFactoryConfigurer>();
  Engine::Type::Of<Installer>();
  Engine::Type::Of<GlobalDependencyConfigurer>();
  Engine::Type::Of<DependencyConfigurer>();
  Engine::Type::Of<BaseInstaller>();
  Engine::Type::Of<StorageInstaller>();
  Engine::Type::Of<GameDataLoaderAsset>();
  Engine::Type::Of<GameDataLoaderInstaller>();
  Engine::Type::Of<EnjinObjectPool>();
  Engine::Type::Of<ObjectMover>();
  Engine::Type::Of<TransformPositionProviderComponent>();
}

}  // namespace Veltrane
