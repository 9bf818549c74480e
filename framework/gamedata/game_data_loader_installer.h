#pragma once

#include "framework/core/services/installer.h"
#include "framework/gamedata/game_data_loader_asset.h"

namespace Veltrane {

/// Binds the game-data loader and adds every service bound as IGameDataLoadComponent to it.
class GameDataLoaderInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<GameDataLoaderAsset> DataLoader;
    bool LoadLocalDataOnStart = true;  // load built-in and saved data before the login
  };

  static void Describe(Engine::TypeBuilder<GameDataLoaderInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
