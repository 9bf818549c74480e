#pragma once

#include "engine/object/asset.h"
#include "framework/ui/screens/ui_screen_manager.h"

namespace Veltrane {

/// The way to the screen stack of the current scene.
class UIScreenManagerHandler final : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<UIScreenManagerHandler>& type) { type.Base<Engine::Asset>(); }

  /// Null while there are no services. Throws std::runtime_error before a scene's manager has woken.
  static IUIScreenManager* ResolveUIScreenManager();
  static IUIScreenManager* ResolveUiScreenManager() { return ResolveUIScreenManager(); }
  IUIScreenManager* UIScreenManager() const { return ResolveUIScreenManager(); }

  /// Null in place of the exception: for code that also runs in scenes without screens.
  static IUIScreenManager* TryResolveUIScreenManager();
  /// Whether a tap may open a screen. True where there are none.
  static bool IsAtRest();
};

}  // namespace Veltrane
