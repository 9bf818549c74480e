/*
 * Stacks the first screens of the main scene and later brings the player back to home. On start
 * the background is pushed first, then home is pushed or the mode started, and the top bar comes
 * last. ReturnHome relies on the background being the lowest screen: it hides what lies above and
 * pushes home anew.
 */
#include "game/ui/navigation/home_screen_loader.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/ui/navigation/back_button_manager.h"

namespace Zelkin {

using Veltrane::Services;
using Veltrane::UIScreenManagerHandler;

void HomeScreenLoader::Describe(Engine::TypeBuilder<HomeScreenLoader>& type) {
  type.Base<Engine::Component>()
      .Field("themeBackgroundScreen", &HomeScreenLoader::_themeBackgroundScreen)
      .Field("homeScreen", &HomeScreenLoader::_homeScreen)
      .Field("topBarScreen", &HomeScreenLoader::_topBarScreen);
}

void HomeScreenLoader::OnStart() {
  Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  screens.PushAndShow(_themeBackgroundScreen.Get(), true);
  if (IsHomeEnabled()) {
    screens.PushAndShow(_homeScreen.Get(), true);
  } else {
    PlayedMode().StartMode();
  }
  // The top bar is optional: a scene that sets none goes without.
  if (_topBarScreen) screens.PushAndShow(_topBarScreen.Get(), true);
}

bool HomeScreenLoader::IsHomeEnabled() {
  // The configuration is read without a null check, so it must be loaded before this is called.
  return Services::Get().Resolve<GameDataProxy>()->Config()->GetGlobal(KeyConstants::HOMESCREEN_ENABLE).ToBool();
}

bool HomeScreenLoader::ReturnHome() {
  if (!IsHomeEnabled()) {
    Services::Get().Resolve<BackButtonManager>()->CloseApp();
    return false;
  }
  const auto* loader = Engine::Scenes::Get().FindComponent<HomeScreenLoader>();
  // Thrown before any screen is hidden, so the stack is left as it was.
  if (!loader) throw std::logic_error("This scene has no home screen");

  Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  std::vector<Veltrane::UIScreen*> stack = screens.ScreenStack();
  // The stack lists the top screen first, so the background is the last entry.
  if (!stack.empty()) stack.pop_back();  // the background
  std::ranges::reverse(stack);           // from below: none is uncovered on the way, and only the last is seen to leave
  // For a stack of D, C, B and the background this hides B, C, then D. The second argument is true
  // for B and C and false for D, the one seen to leave.
  for (Veltrane::UIScreen* screen : stack) screens.Hide(screen, screen != stack.back(), true);
  screens.PushAndShow(loader->_homeScreen.Get());
  return true;
}

}  // namespace Zelkin
