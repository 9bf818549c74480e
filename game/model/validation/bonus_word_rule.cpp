/*
 * Holds two separate conditions for bonus words, one on the word's length and one on the player's
 * level. The second needs the services to be running with a game mode manager among them.
 */
#include "game/model/validation/bonus_word_rule.h"

#include "engine/object/text.h"
#include "framework/core/services/services.h"
#include "game/model/config/game_config.h"
#include "game/model/config/key_constants.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

bool BonusWordRule::IsLongEnough(std::string_view word) {
  constexpr std::size_t kShortest = 3;  // shorter ones are found by a slip of the finger
  return Engine::Length16(word) >= kShortest;
}

bool BonusWordRule::IsUnlocked() {
  const GameModeManager& modes = *Veltrane::Services::Get().Resolve<GameModeManager>();
  // Inclusive: with an unlock level of 5, bonus words count from level 5 itself.
  return modes.GameMode()->CurrentLevel() >= modes.Config()->GetGlobal(KeyConstants::BONUS_WORD_UNLOCK_LEVEL).ToInt();
}

}  // namespace Zelkin
