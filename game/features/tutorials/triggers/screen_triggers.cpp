#include "game/features/tutorials/triggers/screen_triggers.h"

namespace Zelkin {

void PlayerAtStableScreenTutorialComponent::Describe(Engine::TypeBuilder<PlayerAtStableScreenTutorialComponent>& type) {
  type.Field("screen", &PlayerAtStableScreenTutorialComponent::_screen)
      .Mark(Veltrane::TutorialTriggerAttribute{
          {"Player at Screen Trigger", "Triggers when screen is the desired one and safe to show tutorials"}});
}

void PlayerAtStableScreenTutorialComponent::Start() {
  Reset();
  auto* screens = Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager();
  if (!screens) return;
  _uiScreenManager = screens;
  for (auto* event : {&screens->ShownScreen, &screens->HiddenScreen, &screens->RemovedScreen}) {
    *event += Engine::Method<&PlayerAtStableScreenTutorialComponent::OnScreensChanged>(this);
  }
  Check();
}

void PlayerAtStableScreenTutorialComponent::Check() {
  const Veltrane::UIScreen* top = _uiScreenManager->TopScreen();  // never the top bar
  // A screen is named after the path that first loaded it, and paths ignore case
  const bool isDesired = top && Engine::ToLower(top->Host().Name).find(Engine::ToLower(_screen)) != std::string::npos;
  _desiredScreenObject = isDesired ? &top->Host() : nullptr;
  _verifier = isDesired ? top->Host().GetComponent<IStableForTutorialVerifierComponent>() : nullptr;
}

bool PlayerAtStableScreenTutorialComponent::Completed() const {
  // A screen that is only pushed has not started, so its objects cannot be found yet
  return _desiredScreenObject && _desiredScreenObject->IsActive() && (!_verifier || _verifier->IsStableForTutorial());
}

void PlayerAtStableScreenTutorialComponent::Reset() {
  _desiredScreenObject = nullptr;
  const auto screens = std::exchange(_uiScreenManager, nullptr);
  if (!screens) return;
  for (auto* event : {&screens->ShownScreen, &screens->HiddenScreen, &screens->RemovedScreen}) {
    *event -= Engine::Method<&PlayerAtStableScreenTutorialComponent::OnScreensChanged>(this);
  }
}

}  // namespace Zelkin
