/*
 * Describes the waiting components and implements the two that wait for an event: a change of
 * scene, or the end of another tutorial. Both follow one pattern: Start resets, checks whether the
 * wait is already over and listens, the handler sets the flag, and Reset clears it and stops
 * listening.
 */
#include "framework/tutorial/components/waiting_tutorial_components.h"

#include "engine/scene/scene.h"

namespace Veltrane {

void BlockTutorialComponent::Describe(Engine::TypeBuilder<BlockTutorialComponent>& type) {
  type.Mark(TutorialTriggerAttribute{{"Block Trigger", "Never triggers, use for tutorials that only start manually"}});
}

void WaitTutorialComponent::Describe(Engine::TypeBuilder<WaitTutorialComponent>& type) {
  type.Field("time", &WaitTutorialComponent::_time)
      .Mark(TutorialTriggerAttribute{{"Wait Trigger", "Triggers after the specified amount of time"}})
      .Mark(TutorialActionAttribute{{"Wait Action", "Waits the specified amount of time"}});
}

void SceneChangedTutorialComponent::Describe(Engine::TypeBuilder<SceneChangedTutorialComponent>& type) {
  using Self = SceneChangedTutorialComponent;
  type.Field("checkNewSceneWhenStart", &Self::_checkNewSceneWhenStart)
      .Field("newScene", &Self::_newScene)
      .Field("checkOldScene", &Self::_checkOldScene)
      .Field("oldScene", &Self::_oldScene)
      .Mark(TutorialTriggerAttribute{{"Scene Change Trigger", "Triggers when changed from old scene to new scene"}})
      .Mark(TutorialActionAttribute{{"Scene Change Action", "Completes when changed from old scene to new scene"}});
}

void SceneChangedTutorialComponent::Start() {
  // Drops the subscription of an earlier start, so the handler is never added twice.
  Reset();
  Engine::Scenes& scenes = Engine::Scenes::Get();
  scenes.ActiveChanged += Engine::Method<&SceneChangedTutorialComponent::OnSceneChanged>(this);
  _completed = _checkNewSceneWhenStart && scenes.Active().Name == _newScene.SceneName();
  // Used up by the first match, and Reset does not bring it back. A later start in the same scene
  // therefore waits for a real change and does not complete at once.
  if (_completed) _checkNewSceneWhenStart = false;
}

void SceneChangedTutorialComponent::OnSceneChanged(const std::string& oldScene, const std::string& newScene) {
  const std::string &from = _oldScene, &to = _newScene;
  if (from.empty() && to.empty()) throw std::logic_error("You need at least one scene name for this to work");
  // The old scene counts only when it is named and its check is on.
  if (!from.empty() && _checkOldScene && from != oldScene) return;
  // With "Menu" as old and "Level" as new scene, Menu to Level completes, but Shop to Level does
  // so only with the check off. Without a new scene, leaving Menu for any scene is enough.
  if (to.empty() || to == newScene) Complete();
}

void SceneChangedTutorialComponent::Reset() {
  _completed = false;
  Dispose();
}

void SceneChangedTutorialComponent::Dispose() {
  // Start resets first, so this also runs when no handler has been added yet.
  Engine::Scenes::Get().ActiveChanged -= Engine::Method<&SceneChangedTutorialComponent::OnSceneChanged>(this);
}

void WhenOtherTutorialCompletesComponent::Describe(Engine::TypeBuilder<WhenOtherTutorialCompletesComponent>& type) {
  constexpr const char* kDescription = "Waits until other tutorial completes";
  type.Field("otherTutorial", &WhenOtherTutorialCompletesComponent::_otherTutorial)
      .Mark(TutorialTriggerAttribute{{"Triggers when other tutorial completes", kDescription}})
      .Mark(TutorialActionAttribute{{"Continues when other tutorial completes", kDescription}});
}

void WhenOtherTutorialCompletesComponent::Start() {
  Reset();
  _tutorialManager = Services::Get().Resolve<ITutorialManager>();
  // Asked before listening: a tutorial that completed earlier may not report it again, and the
  // wait would not end.
  _completed = _tutorialManager->HasCompletedTutorial(_otherTutorial.Id());
  if (!_completed) _tutorialManager->AddObserver(this);
}

void WhenOtherTutorialCompletesComponent::OnCompleted(ITutorial& tutorial) {
  if (tutorial.Name() != _otherTutorial.Id()) return;
  // Must come before Complete, as it clears the flag. It also removes this observer while the
  // manager is still notifying.
  Reset();
  Complete();
}

void WhenOtherTutorialCompletesComponent::Reset() {
  _completed = false;
  // There is no manager before the first start.
  if (_tutorialManager) _tutorialManager->RemoveObserver(this);
}

}  // namespace Veltrane
