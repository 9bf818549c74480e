#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/asset.h"
#include "framework/core/container/contracts.h"

namespace Veltrane {

/// How an installer class is meant to be used; for the tools that make installer assets.
enum class InstallerOptions {
  None = 1,
  GlobalByDefault = 2,
  ForceGlobal = 4,
  DisabledOnShippingBuilds = 8,
  DisableAssetCreation = 16
};
constexpr InstallerOptions operator|(InstallerOptions some, InstallerOptions others) {
  return static_cast<InstallerOptions>(static_cast<int>(some) | static_cast<int>(others));
}
/// Marks an installer class with its options: `type.Mark(InstallerUsage{InstallerOptions::GlobalByDefault})`.
struct InstallerUsage {
  InstallerOptions Options;
};
/// Groups installer classes for those tools: "Core", "Extension", "Game" or a custom name.
struct InstallerCategory {
  std::string Name;
};

/// An asset that installs one feature. Its fields are the feature's settings.
///
/// Only the first installer of a class is installed, so one in a scene replaces the global one.
class Installer : public Engine::Asset, public IInstaller {
 public:
  static void Describe(Engine::TypeBuilder<Installer>& type);

  bool IsGlobal = false;

  InstallerOptions Options() const { return GetOptions(Engine::Type::Of(*this)); }
  bool IsForcedGlobal() const { return static_cast<int>(Options()) & static_cast<int>(InstallerOptions::ForceGlobal); }
  static InstallerOptions GetOptions(const Engine::Type& type);
};

/// An installer that is created, configured and installed by another.
class SubInstaller : public IInstaller {};

/// Runs each installer. A failure is logged, and the rest still run.
void Install(IInstallationContainer& container, const std::vector<std::shared_ptr<IInstaller>>& installers);

/// The installers of the whole game: content/installers/GlobalDependencyConfigurer.json.
class GlobalDependencyConfigurer final : public Engine::Asset, public IInstaller {
 public:
  static void Describe(Engine::TypeBuilder<GlobalDependencyConfigurer>& type);
  static constexpr const char* ResourcePath = "Installers/GlobalDependencyConfigurer";

  std::vector<std::shared_ptr<Installer>> Installers;

  /// Null when the game has no such file.
  static std::shared_ptr<GlobalDependencyConfigurer> Load();
  /// Runs the global installers in order. Stops at the first failure.
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
