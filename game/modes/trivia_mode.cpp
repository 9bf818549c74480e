/*
 * Loads the trivia settings and the prize wheels from one document into the shared config, and
 * opens the trivia main screen in place of home. Progress is read from the trivia player's model,
 * and the highest level from the milestones in the config.
 */
#include "game/modes/trivia_mode.h"

#include "framework/core/services/services.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/model/config/game_config.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/trivia_player_model.h"
#include "game/modes/replace_home.h"
#include "game/trivia/config/trivia_config.h"
#include "game/trivia/progress/trivia_bucket_manager.h"
#include "game/trivia/screens/trivia_main_screen_controller.h"

namespace Zelkin {

void TriviaMode::Parse(const Veltrane::AttrDic& config) {
  _modes.Config()->SpinningWheelModel = std::make_shared<SpinningWheelModel>(config);
  const auto trivia = std::make_shared<TriviaConfig>();
  trivia->SetConfig(config);
  // Stored only once SetConfig has read the document, so the shared config does not point to an
  // empty one.
  _modes.Config()->TriviaConfig = trivia;
  trivia->PreDownloadAssets();
}

int TriviaMode::CurrentLevel() const {
  const TriviaPlayerModel* player = _modes.GetPlayerTriviaModelByTheme();
  if (!player) throw std::logic_error("No player is loaded");
  return player->Level() + 1;
}

int TriviaMode::MaxLevel() const {
  const auto& trivia = _modes.Config()->TriviaConfig;
  // The goal of the last milestone in list order: goals of 10, 25 and 50 give 50. Without a config
  // or milestones it is 0.
  return trivia && !trivia->Milestones.empty() ? trivia->Milestones.back()->Goal : 0;
}

void TriviaMode::StartMode() {
  // Runs before the main screen is created and initialised.
  Veltrane::Services::Get().Resolve<TriviaBucketManager>()->CheckNewPlayer();
  ReplaceHome(TriviaMainScreenController::LoadPrefab(), true,
              [](Veltrane::UIScreen& screen) { screen.Host().Need<TriviaMainScreenController>().Init(); });
}

}  // namespace Zelkin
