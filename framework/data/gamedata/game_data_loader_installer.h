#pragma once

#include "framework/core/services/installer.h"
#include "framework/data/gamedata/game_data_loader_asset.h"

namespace Veltrane {

/// Brings the game-data loader, which every service bound as an IGameDataLoadComponent takes part in.
class GameDataLoaderInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<GameDataLoaderAsset> DataLoader;
    bool LoadLocalDataOnStart = true;  // before the login, with what is built in and saved
  };

  static void Describe(Engine::TypeBuilder<GameDataLoaderInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
