#include "game/ui/navigation/home_screen_loader.h"

#include "engine/scene/scene.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode_manager.h"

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
  if (Services::Get().Resolve<GameDataProxy>()->Config()->GetGlobal("home_screen_enabled").ToBool()) {
    screens.PushAndShow(_homeScreen.Get(), true);
  } else {
    PlayedMode().StartMode();
  }
  if (_topBarScreen) screens.PushAndShow(_topBarScreen.Get(), true);
}

void HomeScreenLoader::OpenHome() {
  const auto* loader = Engine::Scenes::Get().FindComponent<HomeScreenLoader>();
  if (!loader) throw std::logic_error("This scene has no home screen");
  UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(loader->_homeScreen.Get());
}

}  // namespace Zelkin
