/*
 * Describes what a build configures for its settings screen and how the screen gets to read it.
 * SettingsData is filled in on the installer, copied into a SettingsScreenManager and seen by the
 * screen through the read-only ISettingsScreenManager. The interface has no setters, so what is
 * offered has to be decided before the bindings are made.
 */
#pragma once

#include "framework/core/services/installer.h"
#include "game/screens/settings/audio_settings_screen_manager.h"

namespace Zelkin {

/// What the settings screen offers in this build. An empty address hides its button.
class ISettingsScreenManager {
 public:
  virtual ~ISettingsScreenManager() = default;
  virtual bool ShowOrientationToggle() const = 0;
  virtual bool ShowSupportButton() const = 0;
  // The addresses are returned by reference into the manager, so a caller that may outlive it has
  // to copy them.
  virtual const std::string& TermsOfServiceUrl() const = 0;
  virtual const std::string& PrivacyPolicyUrl() const = 0;
  virtual const std::string& DoNotSellMyInfoUrl() const = 0;
};

/// Binds ISettingsScreenManager, IAudioSettingsScreenManager, and a web page as the default customer support.
class SettingsScreenInstaller final : public Veltrane::Installer, public Veltrane::IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    // The mixers and the fallback address have no getter in ISettingsScreenManager, because the
    // installer passes them to other services itself.
    std::vector<AudioMixerConfig> AudioMixersConfig;
    // Data that sets neither gets no orientation toggle but does get a support button.
    bool ShowOrientationToggle = false, ShowSupportButton = true;
    std::string TermsOfServiceUrl, PrivacyPolicyUrl, DoNotSellMyInfoUrl, SupportFallbackUrl;
  };

  static void Describe(Engine::TypeBuilder<SettingsScreenInstaller>& type);
  SettingsData Settings;

  void InstallBindings(Veltrane::IBindingContainer& container) override;
  void Initialize(Veltrane::IResolutionContainer& container) override;
};

class SettingsScreenManager final : public Engine::Object, public ISettingsScreenManager {
 public:
  // Keeps its own copy, so the references its getters return do not depend on the installer.
  explicit SettingsScreenManager(SettingsScreenInstaller::SettingsData settings) : _settings(std::move(settings)) {}

  bool ShowOrientationToggle() const override { return _settings.ShowOrientationToggle; }
  bool ShowSupportButton() const override { return _settings.ShowSupportButton; }
  const std::string& TermsOfServiceUrl() const override { return _settings.TermsOfServiceUrl; }
  const std::string& PrivacyPolicyUrl() const override { return _settings.PrivacyPolicyUrl; }
  const std::string& DoNotSellMyInfoUrl() const override { return _settings.DoNotSellMyInfoUrl; }

 private:
  SettingsScreenInstaller::SettingsData _settings;
};

}  // namespace Zelkin
