#include "game/screens/levelend/list_mode_screen.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/ui/navigation/home_screen_loader.h"
#include "game/ui/popups/coming_soon_popup_controller.h"

namespace Zelkin {

Engine::Routine ListModeScreen::ShowLevelEndScreen(Engine::Ref<const Engine::Component> screen,
                                                   Engine::Ref<Veltrane::UIScreen> levelEnd,
                                                   std::vector<std::string> words) {
  Veltrane::IUIScreenManager* screens = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  Veltrane::UIScreen* game = screen->Host().GetComponent<Veltrane::UIScreen>();
  // The top bar stays in reach during a win, and may have opened the shop.
  while (screens->TopScreen() != game || screens->UpdatingStack()) co_yield Engine::Routine::NextFrame{};
  const auto onClickNextLevel = [screens, game](LevelEndScreenController& shown) {
    Veltrane::UIScreenManagerExtension::CloseScreenOf(shown);
    screens->Show(game);
  };
  LevelEndScreenController::Open(levelEnd.Get(), std::move(words), Engine::Tied(game, onClickNextLevel));
  screens->Hide(game, false, false);
}

void ListModeScreen::ShowComingSoon() {
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      Veltrane::UIScreen::Load("screens/coming_soon"), false, [](Veltrane::UIScreen& popup) {
        popup.Host().GetComponent<ComingSoonPopupController>()->Init(&HomeScreenLoader::ReturnHome);
      });
}

}  // namespace Zelkin
