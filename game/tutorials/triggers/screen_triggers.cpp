/*
 * Decides when a tutorial may begin over a screen. Start subscribes the component to three events
 * of the screen manager; each of them runs Check, which remembers the top screen if its name
 * matches. Completed then asks the three free functions afresh on every call, so its answer can
 * turn true and later false again without an event. Reset ends the subscription.
 */
#include "game/tutorials/triggers/screen_triggers.h"

#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/ui/tutorial/stable_for_tutorial.h"

namespace Zelkin {

// Any object inside a screen will do, as the screen is looked up among its parents. Without a
// manager the answer is false.
bool StaysInFront(const Engine::SceneObject& object) {
  const auto* screens = Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager();
  const Veltrane::UIScreen* top = screens ? screens->TopScreen() : nullptr;
  // Null is tested first: an object outside every screen also yields null, and would otherwise
  // equal an empty stack's top.
  if (!top || top != object.GetComponentInParent<Veltrane::UIScreen>()) return false;
  if (screens->UpdatingStack() || top->IsTransitioningOut()) return false;
  // A board plays its exit before it asks to be closed.
  const auto* board = top->Host().GetComponent<BoardSceneController>();
  return !board || board->BaseBoardController().IsPlaying();
}

// The verifier is optional; a screen without one counts as stable once it is active.
bool IsStableForTutorial(const Engine::SceneObject& screen) {
  if (!screen.IsActive()) return false;  // one that is only pushed has not started, so its objects cannot be found yet
  const auto* verifier = screen.GetComponent<IStableForTutorialVerifierComponent>();
  return !verifier || verifier->IsStableForTutorial();
}

bool IsPlayerIdle(const Engine::SceneObject& screen) {
  constexpr double kPause = 0.33;  // seconds, since a quick player also lifts the finger between two words
  const auto* verifier = screen.GetComponent<IStableForTutorialVerifierComponent>();
  // With the last touch at 10.0 s this is false at 10.2 and can be true from about 10.33. Unscaled
  // time keeps the pause the same when the game runs slowed.
  return Engine::Time::UnscaledNow() > Engine::Input::Get().LastUsed() + kPause && (!verifier || verifier->IsAtRest());
}

void PlayerAtStableScreenTutorialComponent::Describe(Engine::TypeBuilder<PlayerAtStableScreenTutorialComponent>& type) {
  type.Field("screen", &PlayerAtStableScreenTutorialComponent::_screen)
      .Field("playerIsIdle", &PlayerAtStableScreenTutorialComponent::_playerIsIdle)
      .Mark(Veltrane::TutorialTriggerAttribute{
          {"Player at Screen Trigger", "Triggers when screen is the desired one and safe to show tutorials"}});
}

// Resetting first keeps a second Start from subscribing twice. Without a manager the trigger stays
// incomplete until it is started again.
void PlayerAtStableScreenTutorialComponent::Start() {
  Reset();
  auto* screens = Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager();
  if (!screens) return;
  _uiScreenManager = screens;
  // Reset walks the same three events; one added here must be added there, or the handler outlives
  // the subscription.
  for (auto* event : {&screens->ShownScreen, &screens->HiddenScreen, &screens->RemovedScreen}) {
    *event += Engine::Method<&PlayerAtStableScreenTutorialComponent::OnScreensChanged>(this);
  }
  // The wanted screen may be on top already, and then no event would announce it.
  Check();
}

// Runs only between Start and Reset, so the manager is set and not tested. "shop" matches a top
// screen named "Screens/ShopPopup", since both sides are lowered and a part is enough.
void PlayerAtStableScreenTutorialComponent::Check() {
  const Veltrane::UIScreen* top = _uiScreenManager->TopScreen();  // never the top bar
  // A screen is named after the path that first loaded it, and paths ignore case
  const bool isDesired = top && Engine::ToLower(top->Host().Name).find(Engine::ToLower(_screen)) != std::string::npos;
  _desiredScreenObject = isDesired ? &top->Host() : nullptr;
}

// The null test comes first, as it guards the dereferences after it.
bool PlayerAtStableScreenTutorialComponent::Completed() const {
  return _desiredScreenObject && IsStableForTutorial(*_desiredScreenObject) && StaysInFront(*_desiredScreenObject) &&
         (!_playerIsIdle || IsPlayerIdle(*_desiredScreenObject));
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
