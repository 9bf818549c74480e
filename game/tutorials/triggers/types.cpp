/*
 * Makes the tutorial triggers known to the engine, so that tutorials kept as data can name them.
 * The lists are explicit: a new trigger has to be added to one of them by hand.
 */
#include "engine/scene/class_list.h"
#include "game/tutorials/triggers/board_triggers.h"
#include "game/tutorials/triggers/list_mode_triggers.h"

namespace Zelkin {

// The name follows the folder, game/tutorials/triggers, because the build calls it by that name.
// Moving the file means renaming the function.
void RegisterTutorialsTriggersTypes() {
  Engine::ListClasses<CanStartBoostCrossedTutorialTrigger, CanStartBoostQuarrickTutorialTrigger,
                      CanStartBoostStackCrossedTutorialTrigger, CanStartBoostTutorialTrigger,
                      CanStartBoostUncrossedTutorialTrigger, IsGameModeActiveTrigger, IsPlayerReachLevelTrigger,
                      IsPlayingFirstCrosswordCrossedLevelTrigger, IsPlayingFirstCrosswordUncrossedLevelTrigger,
                      IsPlayingFirstTriviaLevelTrigger, IsPlayingFirstUncrossedLevelTrigger,
                      IsTutorialActiveTutorialComponent, PlayerAtStableScreenTutorialComponent>();
  // Only concrete classes can stand here; a template such as ScreenReadyTrigger is no type by
  // itself.
  Engine::ListClasses<IsCrossedHintAnimtionTrigger, IsFirstWordFromCrosswordCompleted, IsQuarrickScreenReadyTrigger,
                      IsUncrossedHintAnimtionTrigger>();
  Engine::ListClasses<CanStartBonusWordTutorialTrigger, IsFirstWordFromStackCrossedLevelCompleted,
                      IsFirstWordFromStacksLevelCompleted, IsGameScreenReadyTrigger, IsLevelEndNextButtonActiveTrigger,
                      IsStackCrossedScreenReadyTrigger, IsWordSearchScreenReadyTrigger>();
}

}  // namespace Zelkin
