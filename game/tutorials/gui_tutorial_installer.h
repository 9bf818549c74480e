#pragma once

#include "framework/core/services/installer.h"
#include "framework/tutorial/tutorial_config.h"

namespace Zelkin {

/// Gives the tutorial manager the game's tutorials, and its record in the player's model.
class GUITutorialInstaller final : public Veltrane::Installer, public Veltrane::ITutorialManagerConfigSource {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<Veltrane::TutorialManagerConfig> Tutorials;
  };

  static void Describe(Engine::TypeBuilder<GUITutorialInstaller>& type);
  SettingsData Settings;

  const Veltrane::TutorialManagerConfig* TutorialManagerConfig() const override { return Settings.Tutorials.get(); }
  void InstallBindings(Veltrane::IBindingContainer& container) override;
};

}  // namespace Zelkin
