/*
 * Hands the concrete tutorial observers, and the source of the funnel's step names, to the
 * engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "game/tutorials/observers/board_tutorial_observers.h"
#include "game/tutorials/observers/list_mode_tutorial_observers.h"
#include "game/tutorials/observers/saving_tutorial_observer.h"
#include "game/tutorials/observers/tutorial_names_data_source.h"
#include "game/tutorials/observers/yield_to_popups_tutorial_observer.h"

namespace Zelkin {

// BoardTutorialObserver is absent because it is abstract, and HandTutorialObserver because it is a
// template; a class derived from either needs its own entry.
void RegisterTutorialsObserversTypes() {
  Engine::ListClasses<CrossedTutorialObserver, CrossedTutorialSecondWordObserver, CrossedUncrossedTutorialObserver,
                      CrosswordCrossedTutorialObserver, SavingTutorialObserver, SearchGameplayTutorialObserver,
                      StackCrossedGameplayTutorialObserver, StackGameplayTutorialObserver, TriviaTutorialObserver,
                      TutorialNamesDataSource, UncrossedTutorialObserver, YieldToPopupsTutorialObserver>();
}

}  // namespace Zelkin
