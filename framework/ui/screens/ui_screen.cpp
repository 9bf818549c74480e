/*
 * Takes one screen through its life: Initialize prepares the copy and connects it to its manager,
 * Activate and Deactivate start the transitions, and the animator's end callbacks finish them.
 * Both transitions switch input off first, and the end of the entrance switches it on again. The
 * events raised on the way tell the manager when to work out anew which screen is current.
 */
#include "framework/ui/screens/ui_screen.h"

#include "engine/files/resources.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/ui/screens/animation/screen_animator.h"
#include "framework/ui/screens/ui_screen_manager.h"
#include "framework/util/log/log.h"
#include "framework/util/types/unique_id.h"

namespace Veltrane {

using Engine::Method;

void UIScreen::Describe(Engine::TypeBuilder<UIScreen>& type) {
  type.Base<Engine::UiComponent>()
      .Field("allowPreviousScreenInteractions", &UIScreen::_allowPreviousScreenInteractions)
      .Field("floats", &UIScreen::_floats);
}

UIScreen* UIScreen::Load(std::string_view path) {
  const auto object = Engine::Resources::Get().Load<Engine::SceneObject>(path);
  UIScreen* screen = object ? object->GetComponent<UIScreen>() : nullptr;
  if (!screen)
    LogE("UIScreen", Engine::Format(object ? "\"{0}\" has no UIScreen" : "There is no screen \"{0}\"", path));
  return screen;
}

bool UIScreen::InteractionsEnabled() const {
  return _canvasGroup && _canvasGroup->IsInteractable;
}

void UIScreen::SetInteractionsEnabled(bool enabled) {
  if (_canvasGroup) _canvasGroup->IsInteractable = enabled;
}

void UIScreen::Initialize(UIScreenManager& manager, const ScreenCreatedCallback& onCreated) {
  Host().Name = Engine::Format("{0} ({1})", Host().Name, UniqueID<UIScreen>::NextUID());
  _canvasGroup = Host().GetComponent<Engine::CanvasGroup>();
  _screenAnimator = Host().GetComponent<ScreenAnimator>();
  _uiScreenManager = &manager;
  SetInteractionsEnabled(false);
  Host().SetActive(false);
  // Checked after the object is switched off, so a rejected copy is not visible while it waits to
  // be destroyed.
  if (!_canvasGroup || !_screenAnimator) {
    throw std::logic_error(Host().Name + " needs a CanvasGroup and a ScreenAnimator");
  }
  _screenAnimator->AnimationInEnd = Method<&UIScreen::OnAnimationInEnd>(this);
  _screenAnimator->AnimationOutEnd = Method<&UIScreen::OnAnimationOutEnd>(this);

  Created += Method<&UIScreenManager::ScreenCreated>(&manager);
  Show += Method<&UIScreenManager::ScreenShow>(&manager);
  Shown += Method<&UIScreenManager::ScreenShown>(&manager);
  Hide += Method<&UIScreenManager::ScreenHide>(&manager);
  Hidden += Method<&UIScreenManager::ScreenHidden>(&manager);
  Remove += Method<&UIScreenManager::ScreenRemove>(&manager);

  // Not guarded as Notify is: an exception from the callback reaches PushNow, which destroys the
  // copy.
  onCreated(*this);
  Notify(Created);
}

void UIScreen::Activate() {
  Host().SetLayerOfAll(_uiScreenManager->DefaultUiLayer);
  Host().SetActive(true);
  _transitioningIn = true;
  _transitioningOut = false;
  SetInteractionsEnabled(false);
  // UpdateCurrentScreen compares sibling indices to tell a screen that covers another from one
  // that is uncovered.
  Transform().SetAsLastSibling();
  // Raised before the animator starts, because a side without an animation ends inside the call
  // and Shown would otherwise come before Show.
  Notify(Show);
  _screenAnimator->OnAnimationIn(SkipAnimationIn);
}

void UIScreen::Deactivate() {
  _transitioningIn = false;
  _transitioningOut = true;
  SetInteractionsEnabled(false);
  Notify(Hide);
  _screenAnimator->OnAnimationOut(SkipAnimationOut);
}

void UIScreen::OnAnimationInEnd() {
  SetInteractionsEnabled(true);
  _transitioningIn = false;
  Notify(Shown);
}

void UIScreen::OnAnimationOutEnd() {
  // Switched off before Hidden is raised, so that the manager no longer counts this screen as
  // visible when it looks for the current one.
  Host().SetActive(false);
  _transitioningOut = false;
  Notify(Hidden);
}

void UIScreen::OnUncovered() {
  // A screen that is itself on its way out stays locked.
  SetInteractionsEnabled(!IsTransitioningOut());
  Notify(Uncovered);
}

void UIScreen::OnPushScreen(bool allowInteractions) {
  if (!allowInteractions) SetInteractionsEnabled(false);
}

void UIScreen::Notify(const Engine::Event<UIScreen&>& event) {
  try {
    event.Raise(*this);
  } catch (...) {
    LogX(std::current_exception(), this);
  }
}

}  // namespace Veltrane
