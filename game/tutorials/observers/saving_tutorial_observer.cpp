/*
 * Saves through the game data service, resolved at each call, so the observer holds no state.
 */
#include "game/tutorials/observers/saving_tutorial_observer.h"

#include "framework/core/services/services.h"
#include "game/model/config/game_data_proxy.h"

namespace Zelkin {

void SavingTutorialObserver::Save() {
  Veltrane::Services::Get().Resolve<GameDataProxy>()->Save();
}

}  // namespace Zelkin
