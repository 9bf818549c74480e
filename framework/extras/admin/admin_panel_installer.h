/*
 * Keeps the admin panel's settings loadable from data while both installer hooks stay empty, so
 * adding this installer changes no bindings. The installer describes a single nested field, and
 * the nested struct describes its own four.
 */
#pragma once

#include "engine/scene/scene_object.h"
#include "framework/core/services/installer.h"
#include "framework/extras/admin/button_position.h"

namespace Veltrane {

/// Holds the settings of the admin panel. This build has no panel, so it binds nothing.
class AdminPanelInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    // The quoted names are the keys under which data refers to the fields. A member can be renamed
    // freely, but a changed key no longer matches existing data.
    static void Describe(Engine::TypeBuilder<SettingsData>& type) {
      type.Field("adminPanelCanvas", &SettingsData::AdminPanelCanvas)
          .Field("floatingPanel", &SettingsData::FloatingPanel)
          .Field("adminPanelButtonHoldTimeToOpen", &SettingsData::AdminPanelButtonHoldTimeToOpen)
          .Field("buttonPosition", &SettingsData::ButtonPosition);
    }
    std::shared_ptr<Engine::SceneObject> AdminPanelCanvas, FloatingPanel;  // templates
    float AdminPanelButtonHoldTimeToOpen = 1;
    // The type is written with its namespace because the member has the same name and would
    // otherwise hide it within the struct.
    Veltrane::ButtonPosition ButtonPosition = Veltrane::ButtonPosition::TopLeft;
  };

  static void Describe(Engine::TypeBuilder<AdminPanelInstaller>& type) {
    type.Base<Installer>().Field("settings", &AdminPanelInstaller::Settings);
  }
  SettingsData Settings;

  void InstallBindings(IBindingContainer&) override {}
  void Initialize(IResolutionContainer&) override {}
};

}  // namespace Veltrane
