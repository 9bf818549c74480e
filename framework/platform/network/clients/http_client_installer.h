/*
 * Declares the installer of the HTTP client, with its stored setting and its proxy sources.
 */
#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

class HttpRequest;
class INetworkInfo;

/// Binds IHttpClient. A request without a proxy gets the device's.
class HttpClientInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    // Read while the bindings are installed; a later change does not reach them.
    bool EnableRetry = false;
  };

  static void Describe(Engine::TypeBuilder<HttpClientInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;

 private:
  void OnRequestSetup(HttpRequest& req);

  std::string _httpProxy;
  // Null until Initialize has run, so OnRequestSetup tests it.
  Engine::Ref<INetworkInfo> _networkInfo;
};

}  // namespace Veltrane
