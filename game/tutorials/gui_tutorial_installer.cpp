/*
 * Offers the list of tutorials as a setting and binds the two sources that the tutorial manager
 * draws on: the configuration comes from the installer itself, the record from
 * PlayerTutorialModelProvider.
 */
#include "game/tutorials/gui_tutorial_installer.h"

#include "framework/core/container/container_extensions.h"
#include "game/model/providers/player_tutorial_model_provider.h"

namespace Zelkin {

void GUITutorialInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("tutorials", &SettingsData::Tutorials);
}

void GUITutorialInstaller::Describe(Engine::TypeBuilder<GUITutorialInstaller>& type) {
  type.Base<Veltrane::Installer>().Field("settings", &GUITutorialInstaller::Settings);
}

void GUITutorialInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  // Binds this very object, so the configuration handed out is whatever Settings.Tutorials holds,
  // and null when nothing is set.
  Veltrane::Bind<Veltrane::ITutorialManagerConfigSource>(container).ToInstance(this);
  Veltrane::Bind<Veltrane::ITutorialManagerModelSource>(container).ToSingle<PlayerTutorialModelProvider>();
}

}  // namespace Zelkin
