#pragma once

#include <memory>
#include <string>

#include "engine/files/resources.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the RPC layer, and connects to the environment in force when the services are initialized.
class GRPCInstaller final : public Installer, public IInitializable {
 public:
  static constexpr const char* InvalidCertificateMessage =
      "GRPC root certificate is not valid! GRPC networking won't work!!";

  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<Engine::TextAsset> RootCertificate;  // PEM; the only roots that are trusted
    std::string RootCertificateSHA256;                   // of that text with Unix line ends, in lower case
    std::string Domain;                                  // with TLS the server's name must lie below it
  };

  static void Describe(Engine::TypeBuilder<GRPCInstaller>& type);
  SettingsData Settings;

  /// Without a valid one the game quits at its start, even when it would not use TLS.
  bool HasValidCertificate() const;
  bool VerifyPeer(const std::string& targetName) const;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
