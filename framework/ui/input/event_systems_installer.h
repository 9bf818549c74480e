#pragma once

#include "engine/ui/events/event_system.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Makes the one object that turns input into events; it outlives scenes.
class EventSystemsInstaller final : public Installer, public IInitializable {
 public:
  static constexpr const char* SceneObjectTag = "event_system";

  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    Engine::Ref<Engine::EventSystem> EventSystemPrefab;  // optional
    bool OverrideStandaloneInput = false;                // the framework's module in place of the engine's
  };

  static void Describe(Engine::TypeBuilder<EventSystemsInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;

 private:
  /// Adds what the object lacks.
  void DefaultSetup(IResolutionContainer& container, Engine::SceneObject& object) const;
};

}  // namespace Veltrane
