#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/files/file.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

class BackendEnvironmentsInstaller;
class BackendServicesInstaller;
class GRPCInstaller;

/// A file that turns the local game into one with a server; content/settings/backend_localhost.json is an example.
class BackendSettings final : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<BackendSettings>& type);
  BackendSettings();

  /// The root certificate may be a file beside it, or a path in the content. Throws std::runtime_error, with a line for
  /// the player, for a file that is unreadable, names no environment or has the wrong digest.
  static std::shared_ptr<BackendSettings> Read(const Engine::Path& file);

  std::shared_ptr<BackendEnvironmentsInstaller> Environments;
  std::shared_ptr<BackendServicesInstaller> Services;
  std::shared_ptr<GRPCInstaller> Channel;
  /// Further features that this backend serves. One takes the place of the game's own installer of its class.
  std::vector<std::shared_ptr<Installer>> Extensions;

  /// "host_port" of the server in force: a name for the folder that keeps its player apart from all others.
  std::string FolderName() const;
  /// Puts its installers in the place of the local ones.
  void ReplaceLocalInstallers(std::vector<std::shared_ptr<Installer>>& installers) const;

 private:
  void Validate() const;
};

}  // namespace Veltrane
