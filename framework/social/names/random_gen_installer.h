#pragma once

#include "engine/files/resources.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

class IPlayerNameGenerator;

/// Binds IPlayerNameGenerator.
class RandomGenInstaller final : public Installer {
 public:
  enum class GeneratorType { List, Markov };

  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    /// One name a line. A final line break would add an empty name.
    std::shared_ptr<Engine::TextAsset> PlayerNames;
    GeneratorType PlayerNameType = GeneratorType::List;
  };

  static void Describe(Engine::TypeBuilder<RandomGenInstaller>& type);

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;

 private:
  static std::shared_ptr<IPlayerNameGenerator> CreatePlayerNameGenerator(const SettingsData& settings);
};

void Describe(Engine::EnumBuilder<RandomGenInstaller::GeneratorType>& values);

}  // namespace Veltrane
