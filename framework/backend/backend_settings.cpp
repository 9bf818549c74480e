/*
 * Turns a JSON file into checked backend settings and swaps the installers of the local game for
 * them. Read creates the object, switches off the stored selection of an environment and validates
 * the result. FolderName and ReplaceLocalInstallers use the pointers without checking them, so
 * they rely on Environments, Services and Channel being set, as Validate demands.
 */
#include "framework/backend/backend_settings.h"

#include <algorithm>
#include <cctype>

#include "engine/object/text.h"
#include "framework/backend/backend_services_installer.h"
#include "framework/backend/channel/grpc_installer.h"
#include "framework/backend/consent/ad_tracking_installer.h"
#include "framework/backend/local_backend_installer.h"
#include "framework/backend/push/pellor_installer.h"
#include "framework/core/environment/backend_environment.h"
#include "framework/core/environment/backend_environments_installer.h"
#include "framework/core/services/standalone_container.h"

namespace Veltrane {

namespace {

// Installs the environments into a container of its own, so the answer is available before the
// game's services exist. It is returned by value because that container ends with this function.
Environment EnvironmentInForce(const std::shared_ptr<BackendEnvironmentsInstaller>& installer) {
  StandaloneContainer services;
  IBackendEnvironment* environments = nullptr;
  services.Install(installer).Resolve(environments);
  return environments->Environment();
}

/// Reads content, and finds texts in a folder as well.
Engine::RecordReader ReaderBeside(const Engine::Path& folder) {
  using Text = std::shared_ptr<Engine::TextAsset>;
  Engine::RecordReader reader = Engine::ContentReader();
  // The capture takes the reader's former Resolve before the new one replaces it, so the fallback
  // does not call itself. A text named "root.pem" is looked for beside the settings file first and
  // in the content second; things of other types go straight to the content.
  reader.Resolve = [folder, inContent = reader.Resolve](const Engine::Type& type, void* slot, const std::string& name) {
    const auto text = &type == &Engine::Type::Of<Text>() ? Engine::ReadFile(folder / name) : std::nullopt;
    if (!text) return inContent(type, slot, name);
    (*static_cast<Text*>(slot) = std::make_shared<Engine::TextAsset>())->Text = *text;
    return true;
  };
  return reader;
}

}  // namespace

void BackendSettings::Describe(Engine::TypeBuilder<BackendSettings>& type) {
  type.Base<Asset>()
      .Field("environments", &BackendSettings::Environments)
      .Field("services", &BackendSettings::Services)
      .Field("channel", &BackendSettings::Channel)
      .Field("extensions", &BackendSettings::Extensions);
}

// A file may leave out "services" and "channel" and gets these defaults. Environments has none, so
// a file without it fails in Validate.
BackendSettings::BackendSettings()
    : Services(std::make_shared<BackendServicesInstaller>()), Channel(std::make_shared<GRPCInstaller>()) {}

std::shared_ptr<BackendSettings> BackendSettings::Read(const Engine::Path& file) {
  try {
    const auto text = Engine::ReadFile(file);
    if (!text) throw std::runtime_error("it cannot be read");
    const auto made =
        ReaderBeside(file.parent_path()).Create(Engine::Type::Of<BackendSettings>(), Engine::Json::Parse(*text));
    const auto settings = std::dynamic_pointer_cast<BackendSettings>(made);
    if (!settings) throw std::runtime_error("it holds no BackendSettings");
    // A stored selection would lie in the folder of one server and lead to another.
    if (settings->Environments) settings->Environments->Settings.PersistsSelection = false;
    // Has to follow the switch above: validating works out the environment in force, which a
    // stored selection could otherwise change.
    settings->Validate();
    return settings;
  } catch (const std::exception& error) {
    // Gives each failure above the same form. The short messages thrown here and in Validate are
    // written to follow the colon.
    throw std::runtime_error(
        Engine::Format("The backend settings {0} are of no use: {1}", file.string(), error.what()));
  }
}

// The order matters: Environments must exist before its environment can be worked out, and
// Services and Channel before their members are read.
void BackendSettings::Validate() const {
  if (!Environments) throw std::runtime_error("they name no environment");
  const Environment environment = EnvironmentInForce(Environments);
  if (environment.Name.empty()) throw std::runtime_error("they name no environment for this build");
  if (!Services || !Channel) throw std::runtime_error("\"services\" and \"channel\" must not be null");
  // The second check runs only if the first passes, so the message thrown is that of the check
  // that failed.
  if (std::string message; !Environment::ValidateServer(environment.Server, message) ||
                           !Services->Settings.Validate(Services->Settings.Login, message)) {
    throw std::runtime_error(message);
  }
  if (!Channel->HasValidCertificate())
    throw std::runtime_error("the root certificate is missing, or its SHA-256 digest is another");
}

// Lower case makes two spellings of one host share a folder, and characters unfit for a name
// become underscores: "LocalHost" with port 8080 gives "localhost_8080", and "::1" gives
// "__1_8080".
std::string BackendSettings::FolderName() const {
  const Environment environment = EnvironmentInForce(Environments);
  std::string host = Engine::ToLower(environment.Server);
  // The parameter is unsigned because std::isalnum is undefined for negative values, which a plain
  // char can have.
  std::ranges::replace_if(
      host, [](unsigned char letter) { return !std::isalnum(letter) && letter != '.' && letter != '-'; }, '_');
  return Engine::Format("{0}_{1}", host, environment.Port());
}

// With [A, LocalBackendInstaller, B] the list becomes A, the four core installers, B, followed by
// the environments and extensions whose class was not in it yet. The method is const, but it sets
// IsGlobal on the installers that these settings share with the list.
void BackendSettings::ReplaceLocalInstallers(std::vector<std::shared_ptr<Installer>>& installers) const {
  const auto placeOf = [&](const std::type_info& type) {
    // Compares the exact class, so an installer derived from the wanted one does not match. Null
    // entries are passed over.
    return std::ranges::find_if(installers,
                                [&](const auto& installer) { return installer && typeid(*installer) == type; });
  };
  const std::shared_ptr<Installer> core[] = {Services, Channel, std::make_shared<AdTrackingInstaller>(),
                                             std::make_shared<PellorInstaller>()};
  for (const auto& installer : core) installer->IsGlobal = true;
  const auto local = placeOf(typeid(LocalBackendInstaller));
  // erase returns the position after the removed entry, which is where the core goes. Without a
  // local installer the core is appended.
  installers.insert(local == installers.end() ? local : installers.erase(local), std::begin(core), std::end(core));

  const auto replace = [&](const std::shared_ptr<Installer>& installer) {
    if (!installer) return;
    installer->IsGlobal = true;
    // The place is looked up anew each time, because earlier insertions move the entries. An
    // extension can thus replace a core installer of its class, and of two extensions of one class
    // the later stays.
    if (const auto own = placeOf(typeid(*installer)); own != installers.end()) {
      *own = installer;
    } else {
      installers.push_back(installer);
    }
  };
  replace(Environments);
  std::ranges::for_each(Extensions, replace);
}

}  // namespace Veltrane
