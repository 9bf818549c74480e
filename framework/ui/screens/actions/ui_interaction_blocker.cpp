#include "framework/ui/screens/actions/ui_interaction_blocker.h"

#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"

namespace Veltrane {

void UIInteractionBlocker::Describe(Engine::TypeBuilder<UIInteractionBlocker>& type) {
  type.Required(&UIInteractionBlocker::_uiScreenManagerCanvas);
}

void UIInteractionBlocker::SetInteractionEnabled(bool value) {
  if (!_interactionBlocker) {
    if (!InteractionBlockerPrefab) throw std::logic_error("The interaction blocker has no template");
    _interactionBlocker = &Engine::Instantiate(*InteractionBlockerPrefab, &_uiScreenManagerCanvas->Transform());
  }
  _interactionBlocker->SetActive(value);
  _interactionBlocker->Transform().SetAsLastSibling();
}

void UIInteractionBlocker::SetEnabledFor(bool value, float duration) {
  SetInteractionEnabled(value);
  Engine::Routines::Get().Start(SetLater(!value, duration), this);
}

Engine::Routine UIInteractionBlocker::SetLater(bool value, float seconds) {
  co_yield Engine::Routine::RealSeconds{seconds};
  SetInteractionEnabled(value);
}

void UIInteractionBlockerInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("interactionBlockerPrefab", &SettingsData::InteractionBlockerPrefab);
}

void UIInteractionBlockerInstaller::Describe(Engine::TypeBuilder<UIInteractionBlockerInstaller>& type) {
  type.Base<Installer>().Field("settings", &UIInteractionBlockerInstaller::Settings);
}

void UIInteractionBlockerInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IUIInteractionBlocker>(container).ToSingle<UIInteractionBlocker>(
      [prefab = Settings.InteractionBlockerPrefab](IResolutionContainer&, UIInteractionBlocker& blocker) {
        blocker.InteractionBlockerPrefab = prefab;
      });
}

void UIInteractionBlockerAction::Describe(Engine::TypeBuilder<UIInteractionBlockerAction>& type) {
  type.Base<Engine::Component>()
      .Field("interactionState", &UIInteractionBlockerAction::_interactionState)
      .Field("duration", &UIInteractionBlockerAction::_duration)
      .Operation("Run", &UIInteractionBlockerAction::Run);
}

void UIInteractionBlockerAction::Run() {
  if (auto* blocker = Services::Get().Resolve<IUIInteractionBlocker>()) {
    blocker->SetEnabledFor(_interactionState, _duration);
  }
}

}  // namespace Veltrane
