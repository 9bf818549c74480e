/*
 * Binds one tagged root object that carries the event system and an input module. The bindings
 * describe the object and DefaultSetup completes it; the installer also binds itself as
 * IInitializable, so that Initialize can resolve the event system without waiting for other code
 * to ask for it.
 */
#include "framework/ui/input/event_systems_installer.h"

#include "framework/core/services/engine_bindings.h"
#include "framework/ui/input/input_modules.h"

namespace Veltrane {

void EventSystemsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("eventSystemPrefab", &SettingsData::EventSystemPrefab)
      .Field("overrideStandaloneInput", &SettingsData::OverrideStandaloneInput);
}

void EventSystemsInstaller::Describe(Engine::TypeBuilder<EventSystemsInstaller>& type) {
  type.Base<Installer>().Field("settings", &EventSystemsInstaller::Settings);
}

void EventSystemsInstaller::InstallBindings(IBindingContainer& container) {
  const Tag tag = SceneObjectTag;
  EnjinSceneObjectBinding& object = BindEnjinSceneObject(container, tag).WithName("EventSystem").WithRoot(true);
  if (Settings.EventSystemPrefab) object.WithTemplate(*Settings.EventSystemPrefab);
  object.WithSetup(Engine::Method<&EventSystemsInstaller::DefaultSetup>(this));
  BindEnjinComponent<Engine::EventSystem>(container).ToSceneObject(tag);
  // Must choose the same module as DefaultSetup: the binding names a component of the tagged
  // object, and the setup makes sure that it is there.
  if (Settings.OverrideStandaloneInput) {
    BindEnjinComponent<QVStandaloneInputModule>(container).ToSceneObject(tag);
  } else {
    BindEnjinComponent<Engine::StandaloneInputModule>(container).ToSceneObject(tag);
  }
  Bind<IInitializable>(container).ToInstance(this);
}

void EventSystemsInstaller::DefaultSetup(IResolutionContainer&, Engine::SceneObject& object) const {
  // A component that the prefab brings is kept; a missing one is added.
  object.GetOrAddComponent<Engine::EventSystem>();
  if (Settings.OverrideStandaloneInput) {
    object.GetOrAddComponent<QVStandaloneInputModule>();
  } else {
    object.GetOrAddComponent<Engine::StandaloneInputModule>();
  }
}

void EventSystemsInstaller::Initialize(IResolutionContainer& container) {
  Resolve<Engine::EventSystem>(container);
}

}  // namespace Veltrane
