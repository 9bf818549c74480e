#pragma once

#include "framework/core/services/installer.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Binds the tagged IAttrStorage services and initializes PathsManager.
class StorageInstaller final : public Installer {
 public:
  static constexpr const char* VolatileTag = "volatile";      // state that can be rebuilt
  static constexpr const char* PersistentTag = "persistent";  // state that must last, such as the player's identity
  static constexpr const char* PlatformPersistentTag =
      "platform_persistent";  // outlasts the installation, where possible

  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::string VolatilePrefix;  // prepended to the preference keys
    std::string PersistentPrefix;
  };

  static void Describe(Engine::TypeBuilder<StorageInstaller>& type);
  SettingsData Settings;

  const std::string& VolatilePrefix() const { return Settings.VolatilePrefix; }
  const std::string& PersistentPrefix() const { return Settings.PersistentPrefix; }

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
