/*
 * Hands the travel classes and particle controllers to the engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "game/board/travel/travel_element_ui.h"
#include "game/board/travel/travel_particle_controller.h"
#include "game/board/travel/traveling_element_ui_extension.h"
#include "game/board/travel/traveling_letters.h"
#include "game/board/travel/traveling_rewards.h"

namespace Zelkin {

void RegisterBoardTravelTypes() {
  // TravelingLetter is absent because it serves here as a base; TravelingComboScore is both a base
  // and an entry of its own.
  Engine::ListClasses<TravelElementUI, TravelingLetterNormal, TravelingLetterHint, TravelingLetterBlocked,
                      TravelingBonusWord, TravelingComboScore, TravelingCoin, TravelingDailyPuzzleGoal,
                      TravelingFeatureCollectible, TravelPointsComboParticleController,
                      CustomTravelParticleController>();
}

}  // namespace Zelkin
