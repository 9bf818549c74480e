/*
 * Runs a backend server on this machine and sets the services up against it for as long as one
 * object lives. The constructor starts the server, has its settings written to a temporary folder,
 * lets them replace local installers and only then sets up the services, from which the request
 * gets its context. Paths and services belong to the whole process, so two such objects must not
 * live at once.
 */
#pragma once

#include <unistd.h>

#include "QV/Rpc/Tarquil/ping_service.pb.h"
#include "engine/files/file_writer.h"
#include "engine/files/resources.h"
#include "engine/frame/loop.h"
#include "engine/types.h"
#include "framework/backend/backend_settings.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/core/lifecycle/app_events_installer.h"
#include "framework/core/services/base_installer.h"
#include "framework/core/services/services.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/platform/hardware_installer.h"
#include "framework/types.h"
#include "tests/support/framework/backend_server.h"

namespace Veltrane {

/// The backend's services, connected to a server on this machine.
struct Connected {
  explicit Connected(const std::string& extensions = "[]") {
    Engine::Paths::SetData(Folder);
    Engine::RegisterTypes();
    RegisterTypes();
    Server.Start();
    const auto global = std::make_shared<GlobalDependencyConfigurer>();
    global->Installers = {std::make_shared<BaseInstaller>(), std::make_shared<StorageInstaller>(),
                          std::make_shared<HardwareInstaller>(), std::make_shared<AppEventsInstaller>()};
    BackendSettings::Read(Server.WriteSettings(Folder, "{}", extensions))->ReplaceLocalInstallers(global->Installers);
    Engine::WriteFile(Folder / "installers/GlobalDependencyConfigurer.json", "{}");
    Engine::Paths::SetContent(Folder);  // away from the game's own installers
    Engine::Resources::Get().Refresh();
    Services::SetupInstance({global->Installers.begin(), global->Installers.end()});
    *Request.mutable_context() = Services::Get().Resolve<IGRPCRequestContext>()->Create();
  }
  // Waiting for the file writer comes before the removal, so that no pending write meets a folder
  // that is gone.
  ~Connected() {
    Services::ResetStatics();
    Engine::Paths::SetContent(Shipped);
    Engine::FileWriter::Get().Wait();
    std::filesystem::remove_all(Folder);
  }

  // Members are initialized before the constructor's body runs, so this still holds the content
  // path from before the change, for the destructor to restore.
  const Engine::Path Shipped = Engine::Paths::Content();
  // The process id keeps programs that run side by side apart.
  const Engine::Path Folder = std::filesystem::temp_directory_path() / ("zelkin-bench-" + std::to_string(::getpid()));
  Engine::Loop Loop;
  Testing::BackendServer Server;
  Rpc::Ping_Request Request;
};

}  // namespace Veltrane
