#pragma once

#include <cstdint>

#include "framework/backend/login/game_data_contracts.h"
#include "framework/core/services/installer.h"

namespace Veltrane {
class AssetBundleManager;
class GameDataLoader;
class IUserService;
}  // namespace Veltrane

namespace Zelkin {

class GameDataProxy;
class GameModeManager;

/// Turns the configuration document into GameConfig after each load. The document of the last login is cached; a start
/// without the backend takes that one, unless the built-in document is newer or the cache is unusable.
class ZelkinConfigDataParserService final : public Engine::Object, public Veltrane::IGameDataLoadComponent {
 public:
  static constexpr const char* InitialZelkinConfigFile = "game";
  static constexpr const char* ZelkinConfigVersionKey = "config_version";
  static constexpr const char* ZelkinKeyConfig = "config";
  static constexpr const char* ZelkinKeyGlobals = "globals";
  static constexpr const char* ZelkinKeyGlobalKey = "key";
  static constexpr const char* ZelkinKeyGlobalValue = "value";

  static void Describe(Engine::TypeBuilder<ZelkinConfigDataParserService>& type);

  Veltrane::GameDataParseResult LoadRemote(const Veltrane::Attr& document) override;
  Veltrane::GameDataParseResult LoadLocal() override;

  /// The global "config_version"; 0 without it, and when the globals are not a list.
  static std::int64_t GetZelkinConfigVersion(const Veltrane::Attr& document);

 private:
  void Parse(const Veltrane::Attr& document, const Veltrane::Attr& builtIn);
  void GiveStartingCurrencies(bool isNewPlayer);

  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;
  Veltrane::GameDataLoader* _gameDataLoader = nullptr;
  Veltrane::IUserService* _userService = nullptr;
  Veltrane::AssetBundleManager* _assetBundleManager = nullptr;
};

class ZelkinConfigParserInstaller final : public Veltrane::Installer, public Veltrane::IInitializable {
 public:
  static void Describe(Engine::TypeBuilder<ZelkinConfigParserInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(Veltrane::IBindingContainer& container) override;
  void Initialize(Veltrane::IResolutionContainer& container) override;
};

}  // namespace Zelkin
