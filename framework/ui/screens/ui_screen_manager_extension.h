#pragma once

#include "framework/ui/screens/ui_screen_manager_handler.h"

namespace Veltrane {

/// Searches over the stack, and actions that are made of several. Screens are known by the controller they carry.
class UIScreenManagerExtension {
 public:
  /// From the top down, floating screens last; null when no open screen carries one, or there is no manager.
  template <class T>
  static T* GetStackedComponent(const IUIScreenManager* manager, bool skipTop = false) {
    if (!manager) return nullptr;
    for (const auto& screens : {manager->ScreenStack(), manager->FloatingScreens()}) {
      for (const UIScreen* screen : screens) {
        if (skipTop && screen == manager->TopScreen()) continue;
        if (T* found = screen->Host().GetComponent<T>()) return found;
      }
    }
    return nullptr;
  }
  /// The same on the current scene's stack.
  template <class T>
  static T* FindStacked() {
    return GetStackedComponent<T>(UIScreenManagerHandler::TryResolveUIScreenManager());
  }
  template <class T>
  static T* GetStackedComponentUnderTop(const IUIScreenManager* manager) {
    return GetStackedComponent<T>(manager, true);
  }
  template <class T>
  static bool TryGetStackedComponent(const IUIScreenManager* manager, T*& controller) {
    controller = GetStackedComponent<T>(manager);
    return controller != nullptr;
  }

  /// Queues one HideTop for each screen above the first that carries a T, and returns that T.
  template <class T>
  static T* HideTopUntil(IUIScreenManager* manager, bool skipTop, bool skipAnim, bool pop) {
    if (!manager) return nullptr;
    for (const UIScreen* screen : manager->ScreenStack()) {
      if (skipTop && screen == manager->TopScreen()) continue;
      if (T* found = screen->Host().GetComponent<T>()) return found;
      manager->HideTop(skipAnim, pop);
    }
    return nullptr;
  }

  static UIScreen* GetUIScreenUnderTop(const IUIScreenManager* manager);
  /// Both return the screen that was under the top.
  static UIScreen* HideTopAndShowNewTopScreen(IUIScreenManager* manager, bool skipShowAnim, bool skipHideAnim,
                                              bool pop);
  static UIScreen* ReplaceShowNewTopScreenFirst(IUIScreenManager* manager, const UIScreen* screen, bool skipShowAnim,
                                                bool skipHideAnim, bool pop, ScreenCreatedCallback onCreated = {});

  /// Hides and pops the screen that a component lies on.
  static void CloseScreenOf(const Engine::Component& component, bool skipAnim = false);
  /// `co_yield` it to wait until nothing lies over a component's screen or is about to, which may be so already. For what
  /// comes by itself, like a level's end: the player may have opened the shop or the settings meanwhile.
  static Engine::Routine UntilOnTop(const Engine::Component& component);
  /// The same for callers that are no routine.
  static void WhenOnTop(const Engine::Component& component, Engine::Action action);
};

}  // namespace Veltrane
