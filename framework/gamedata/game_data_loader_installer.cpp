/*
 * Sets up a single GameDataLoader, reachable by its own type, as IGameDataLoader and as
 * IDisposable: InstallBindings gives it the configured asset and, if so set, a step that loads
 * local data, and Initialize then resolves it.
 */
#include "framework/gamedata/game_data_loader_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/gamedata/game_data_loader.h"

namespace Veltrane {

void GameDataLoaderInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("dataLoader", &SettingsData::DataLoader)
      .Field("loadLocalDataOnStart", &SettingsData::LoadLocalDataOnStart);
}

void GameDataLoaderInstaller::Describe(Engine::TypeBuilder<GameDataLoaderInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &GameDataLoaderInstaller::Settings);
}

void GameDataLoaderInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  Bind<GameDataLoader>(container).ToSingle<GameDataLoader>(
      [asset = Settings.DataLoader](IResolutionContainer&, GameDataLoader& loader) { loader.SetDataAsset(asset); });
  // Both settings are read while the bindings are installed, so changing them afterwards does not
  // affect what the loader gets.
  if (Settings.LoadLocalDataOnStart) {
    Listen<GameDataLoader>(container).Then(
        [](IResolutionContainer&, GameDataLoader& loader) { loader.LoadLocalGameData(); });
  }
  Bind<IDisposable>(container).ToLookup<GameDataLoader>();
  Bind<IGameDataLoader>(container).ToLookup<GameDataLoader>();
  Connect<GameDataLoader>(container, &GameDataLoader::AddComponent);
}

void GameDataLoaderInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped: the loader is asked for here so that it exists even when no other
  // service needs it.
  Resolve<GameDataLoader>(container);
}

}  // namespace Veltrane
