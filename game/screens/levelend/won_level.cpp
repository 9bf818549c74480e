/*
 * Settles a won level and leads on to the level end. Complete does the lasting part: reward,
 * progress, theme, then saving and sending. Celebrate does the visible part, opening the level end
 * with an action that closes it and resumes play.
 */
#include "game/screens/levelend/won_level.h"

#include "framework/backend/sync/command_queue.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/themes/player_theme_provider.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/ui/hud/top_bar_screen_controller.h"

namespace Zelkin {

using Veltrane::Services;

void WonLevel::Complete(int level, std::shared_ptr<Veltrane::CurrencySetReward> reward) {
  if (reward && !reward->Currency.IsEmpty()) {
    // The counter waits for the coins that fly on the level end
    if (TopBarScreenController* topBar = TopBarScreenController::Find()) topBar->UnsubscribleGoldChangeUI();
    Services::Get().Resolve<PlayerInventoryProvider>()->AddReward(std::move(reward),
                                                                  PlayerInventoryProvider::TrackType::ChapterReward);
  }
  // Payment and progress both precede Save, so the one record holds them together; Send follows
  // once it is written.
  PlayedMode().LevelUp(level);
  Services::Get().Resolve<PlayerThemeProvider>()->UpdateTheme();
  Services::Get().Resolve<GameDataProxy>()->Save();
  Services::Get().Resolve<Veltrane::ICommandQueue>()->Send();
}

void WonLevel::Celebrate(const Engine::Component& game, const Veltrane::UIScreen* levelEnd,
                         std::vector<std::string> words, Engine::Action playOn) {
  // Closes the level end first, then plays on, so the game's screen is not shown beneath it.
  const LevelEndScreenController::PlayAction leave = Engine::Tied(&game, [playOn](LevelEndScreenController& screen) {
    Veltrane::UIScreenManagerExtension::CloseScreenOf(screen);
    playOn();
  });
  // The words and the action are captured by copy, because the opening may happen after this
  // function has returned.
  Veltrane::UIScreenManagerExtension::WhenOnTop(game, [levelEnd = Engine::Ref(levelEnd), words, leave] {
    LevelEndScreenController::Open(levelEnd.Get(), words, leave);
  });
}

}  // namespace Zelkin
