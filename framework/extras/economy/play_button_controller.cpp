/*
 * Turns a press of the play button into a game start event and answers an energy expense event
 * with a floating amount. The two are linked only through the dispatcher: whoever handles the
 * start decides whether an expense follows.
 */
#include "framework/extras/economy/play_button_controller.h"

#include "engine/ui/graphics/label.h"
#include "framework/economy/views/floater.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void PlayButtonController::Describe(Engine::TypeBuilder<PlayButtonController>& type) {
  type.Base<Engine::Component>()
      .Field("energyCostFloater", &PlayButtonController::_energyCostFloater)
      .Field("fromTransform", &PlayButtonController::_fromTransform)
      .Optional(&PlayButtonController::_gameEventDispatcher)
      .Operation("OnPlayPressed", &PlayButtonController::OnPlayPressed);
}

void PlayButtonController::OnAwake() {
  // The dispatcher is optional for injection, so its absence is handled here: the component
  // removes itself and returns before registering any listener.
  if (!_gameEventDispatcher) {
    LogE("PlayButton cant work without the GameEventDispatcher", this);
    return Engine::Destroy(this);
  }
  _listeners = GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<ExpendEnergyEvent>(Engine::Method<&PlayButtonController::OnExpendEnergy>(this));
}

void PlayButtonController::OnPlayPressed() {
  if (_gameEventDispatcher) _gameEventDispatcher->Raise(GameStartEvent());
}

void PlayButtonController::OnExpendEnergy(const ExpendEnergyEvent& event) {
  // All three are needed: an amount to show, a label to copy and a place to start from. An
  // expenditure of 5 is shown as -5; the minus sign is added here.
  if (!event.Expenditure || !_energyCostFloater || !_fromTransform) return;
  Floater::Spawn(*_energyCostFloater, *_fromTransform, "-" + Engine::ToText(event.Expenditure->Amount));
}

}  // namespace Veltrane
