/*
 * Describes installer assets and runs them against a container. The configurer asset holds the
 * installers of the whole game and passes on those flagged as global, while the free Install
 * function works through a given list and logs failures by installer name.
 */
#include "framework/core/services/installer.h"

#include "engine/files/resources.h"
#include "engine/object/text.h"
#include "framework/core/base/log.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

namespace {
/// An installer is named by its class in the log, an asset by its file too.
std::string NameOfInstaller(const IInstaller& installer) {
  // An installer need not be an engine object, as SubInstaller shows; the C++ type then supplies
  // the name.
  const Engine::Object* object = Engine::Identity(&installer);
  const auto* asset = dynamic_cast<const Engine::Asset*>(object);
  const std::string type =
      object ? std::string(Engine::Type::Of(*object).ShortName()) : Engine::Detail::ReadableName(typeid(installer));
  // An asset named Shop of class ShopInstaller gives "Shop (ShopInstaller)".
  return asset && !asset->Name.empty() ? Engine::Format("{0} ({1})", asset->Name, type) : type;
}
}  // namespace

void Installer::Describe(Engine::TypeBuilder<Installer>& type) {
  type.Base<Engine::Asset>().Field("isGlobal", &Installer::IsGlobal);
}

InstallerOptions Installer::GetOptions(const Engine::Type& type) {
  if (!type.Is(Engine::Type::Of<Installer>()))
    throw std::invalid_argument(Engine::Format("Invalid installer type '{0}'", type.Name));
  // An unmarked class counts as None, which is 1 and not 0. IsForcedGlobal still works, since 1 &
  // 4 is 0.
  const auto* usage = type.Mark<InstallerUsage>();
  return usage ? usage->Options : InstallerOptions::None;
}

void GlobalDependencyConfigurer::Describe(Engine::TypeBuilder<GlobalDependencyConfigurer>& type) {
  type.Base<Engine::Asset>().Field("installers", &GlobalDependencyConfigurer::Installers);
}

std::shared_ptr<GlobalDependencyConfigurer> GlobalDependencyConfigurer::Load() {
  return Engine::Resources::Get().Load<GlobalDependencyConfigurer>(ResourcePath);
}

void GlobalDependencyConfigurer::InstallBindings(IBindingContainer& container) {
  for (const auto& installer : Installers) {
    // Empty entries are skipped. Only the asset's own flag counts here, not the options of its
    // class.
    if (installer && installer->IsGlobal) container.Install(installer);
  }
}

void Install(IInstallationContainer& container, std::span<const std::shared_ptr<IInstaller>> installers) {
  for (const auto& installer : installers) {
    try {
      container.Install(installer);
    } catch (...) {
      LogE(Engine::Format("There was an error while installing {0}", NameOfInstaller(*installer)));
      LogX(std::current_exception());
    }
  }
}

}  // namespace Veltrane
