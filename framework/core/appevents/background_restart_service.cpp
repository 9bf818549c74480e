/*
 * Notes the time when the game goes to the background and, on its return, restarts it through
 * IRestarter if it was away for longer than the limit.
 */
#include "framework/core/appevents/background_restart_service.h"

#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

void BackgroundRestartService::Describe(Engine::TypeBuilder<BackgroundRestartService>& type) {
  type.Required(&BackgroundRestartService::_appEvents)
      .Required(&BackgroundRestartService::_restarter)
      .Initializer(&BackgroundRestartService::InitService);
}

void BackgroundRestartService::InitService() {
  _appEvents->WillGoBackground().Add(Engine::Method<&BackgroundRestartService::OnWillGoBackground>(this));
  _appEvents->WasOnBackground().Add(AppMoment::RestartAfterLong,
                                    Engine::Method<&BackgroundRestartService::OnWasOnBackground>(this));
}

void BackgroundRestartService::OnWillGoBackground() {
  _backgroundTimestamp = TimeUtils::Timestamp();
}

void BackgroundRestartService::OnWasOnBackground() {
  if (!Enabled() || !_backgroundTimestamp) return;
  // An absence of exactly the limit does not restart: with a limit of 300 and a departure at 1000,
  // a return at 1300 plays on and one at 1301 restarts.
  if (TimeUtils::Timestamp() - *_backgroundTimestamp > _maxBackgroundTime) _restarter->RestartGame();
}

}  // namespace Veltrane
