/*
 * Puts a new wheel model, built from the loaded document, into the shared config, and derives the
 * current level from the trivia player's model. Starting the mode only opens a coming-soon screen.
 */
#include "game/modes/entries/trivia_mode.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/spin/spinning_wheel_model.h"
#include "game/features/trivia/progress/trivia_player_model.h"
#include "game/model/config/game_config.h"
#include "game/modes/game_mode_manager.h"

namespace Zelkin {

void TriviaMode::Parse(const Veltrane::AttrDic& config) {
  _modes.Config()->SpinningWheelModel = std::make_shared<SpinningWheelModel>(config);
}

int TriviaMode::CurrentLevel() const {
  const TriviaPlayerModel* player = _modes.GetPlayerTriviaModelByTheme();
  if (!player) throw std::logic_error("No player is loaded");
  // The model's count is one behind the level: 0 gives level 1.
  return player->Level() + 1;
}

int TriviaMode::MaxLevel() const {
  return 0;
}

void TriviaMode::StartMode() {
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      Veltrane::UIScreen::Load("screens/coming_soon"));
}

}  // namespace Zelkin
