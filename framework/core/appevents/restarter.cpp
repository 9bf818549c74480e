#include "framework/core/appevents/restarter.h"

#include "engine/frame/loop.h"
#include "engine/scene/scene.h"
#include "framework/core/appevents/app_events.h"

namespace Veltrane {

void DefaultRestarter::Describe(Engine::TypeBuilder<DefaultRestarter>& type) {
  type.Required(&DefaultRestarter::_appEvents);
}

void DefaultRestarter::RestartGame() {
  if (Engine::Loop::Current().IsQuitting()) return;
  _appEvents->TriggerGameWillRestart();
  Engine::Scenes::Get().Load(0);  // synchronous: no screen may run another frame without the game data
}

}  // namespace Veltrane
