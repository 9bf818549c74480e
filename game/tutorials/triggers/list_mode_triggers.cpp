/*
 * Completes the bonus word trigger from the manager's animation event; Start subscribes the
 * completing action and Reset removes it.
 */
#include "game/tutorials/triggers/list_mode_triggers.h"

#include "framework/core/services/services.h"
#include "game/features/bonuswords/bonus_word_manager.h"

namespace Zelkin {

void CanStartBonusWordTutorialTrigger::Start() {
  // Removes an earlier subscription first, so that starting twice does not subscribe twice.
  Reset();
  _bonusWordManager = Veltrane::Services::Get().Resolve<BonusWordManager>();
  _bonusWordManager->OnBonusWordAnimCompleted += CompleteAction();
}

void CanStartBonusWordTutorialTrigger::Reset() {
  _completed = false;
  if (const auto manager = std::exchange(_bonusWordManager, nullptr)) {
    manager->OnBonusWordAnimCompleted -= CompleteAction();
  }
}

}  // namespace Zelkin
