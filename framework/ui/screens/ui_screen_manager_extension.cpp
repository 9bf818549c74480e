/*
 * Builds compound stack actions and waits out of the manager's single ones. The manager's actions
 * are only queued, so what is read from the stack right after them still shows the state before.
 * The waits are coroutines that look at the stack once a frame until a given screen is on top.
 */
#include "framework/ui/screens/ui_screen_manager_extension.h"

namespace Veltrane {

namespace {

Engine::Routine WaitUntilOnTop(Engine::Ref<const UIScreen> screen) {
  const IUIScreenManager& manager = *UIScreenManagerHandler::ResolveUIScreenManager();
  // An empty queue is required too, because a queued push may be about to cover the screen. A
  // screen that is destroyed, or was never found, ends the wait.
  while (screen && (manager.TopScreen() != screen.Get() || manager.UpdatingStack())) {
    co_yield Engine::Routine::NextFrame{};
  }
}

Engine::Routine ActAfter(Engine::Routine wait, Engine::Action action) {
  co_yield wait;
  action();
}

}  // namespace

UIScreen* UIScreenManagerExtension::GetUIScreenUnderTop(const IUIScreenManager* manager) {
  return manager->GetScreenFromStack(1);
}

UIScreen* UIScreenManagerExtension::HideTopAndShowNewTopScreen(IUIScreenManager* manager, bool skipShowAnim,
                                                               bool skipHideAnim, bool pop) {
  UIScreen* underTop = GetUIScreenUnderTop(manager);
  manager->Show(underTop, skipShowAnim);
  // Show has only been queued, so CurrentScreen is still the old one here.
  manager->Hide(manager->CurrentScreen(), skipHideAnim, pop);
  return underTop;
}

UIScreen* UIScreenManagerExtension::ReplaceShowNewTopScreenFirst(IUIScreenManager* manager, const UIScreen* screen,
                                                                 bool skipShowAnim, bool skipHideAnim, bool pop,
                                                                 ScreenCreatedCallback onCreated) {
  manager->PushAndShow(screen, skipShowAnim, std::move(onCreated));
  manager->Hide(manager->CurrentScreen(), skipHideAnim, pop);
  // The push has not run yet: with B over A on the stack, index 1 is still A.
  return GetUIScreenUnderTop(manager);
}

void UIScreenManagerExtension::CloseScreenOf(const Engine::Component& component, bool skipAnim) {
  UIScreenManagerHandler::ResolveUIScreenManager()->Hide(component.Host().GetComponentInParent<UIScreen>(), skipAnim,
                                                         true);
}

Engine::Routine UIScreenManagerExtension::UntilOnTop(const Engine::Component& component) {
  return WaitUntilOnTop(component.Host().GetComponentInParent<UIScreen>());
}

void UIScreenManagerExtension::WhenOnTop(const Engine::Component& component, Engine::Action action) {
  // Without an owner: a screen above may deactivate the component, which would end the wait.
  Engine::Routines::Get().Start(
      ActAfter(UntilOnTop(component), Engine::Tied(&component, [action = std::move(action)] { action(); })));
}

}  // namespace Veltrane
