/*
 * Keeps at most one wait screen on the canvas. Show puts up a new instance and Hide destroys it,
 * while WaitScreenController counts from its start and then hides the screen through the manager
 * that Services resolves. The installer hands the template to the manager.
 */
#include "framework/ui/messages/wait_screen.h"

#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"

namespace Veltrane {

void WaitScreenManager::Describe(Engine::TypeBuilder<WaitScreenManager>& type) {
  type.Required(&WaitScreenManager::_uiCanvas);
}

void WaitScreenManager::Show(const Engine::CancellationSource*) {
  // Checked before Hide, so a missing template leaves the present screen up.
  if (!WaitScreen) throw std::logic_error("The wait screen has no template");
  Hide();
  _waitScreenInstance = &Engine::Instantiate(*WaitScreen, &_uiCanvas->Transform());
}

void WaitScreenController::Describe(Engine::TypeBuilder<WaitScreenController>& type) {
  type.Base<Engine::Component>().Field("timeOut", &WaitScreenController::_timeOut);
}

Engine::Routine WaitScreenController::TimeOut() {
  // The time is read once, when the wait begins, so a later Init has no effect.
  co_yield Engine::Routine::Seconds{_timeOut};
  Services::Get().Resolve<IWaitScreenManager>()->Hide();  // first: a handler may fail, or show another one
  TimedOut.Raise();
}

void WaitSpinner::Describe(Engine::TypeBuilder<WaitSpinner>& type) {
  type.Base<Engine::Component>().Field("angularVelocity", &WaitSpinner::_angularVelocity);
}

void WaitSpinner::OnUpdate() {
  // Scaled by the frame's time: 90 degrees a second over 0.02 seconds turn it by 1.8 degrees.
  const Engine::Rotation turn = Engine::Rotation::FromAngles(_angularVelocity * Engine::Time::Delta());
  // The order of the factors matters: with the turn on the right, it goes about the object's own
  // axes.
  Transform().SetLocalRotation(Transform().LocalRotation() * turn);
}

void WaitScreenInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("waitScreen", &SettingsData::WaitScreen);
}

void WaitScreenInstaller::Describe(Engine::TypeBuilder<WaitScreenInstaller>& type) {
  type.Base<Installer>().Field("settings", &WaitScreenInstaller::Settings);
}

void WaitScreenInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IWaitScreenManager>(container).ToSingle<WaitScreenManager>(
      [prefab = Settings.WaitScreen](IResolutionContainer&, WaitScreenManager& manager) {
        manager.WaitScreen = prefab;
      });
}

}  // namespace Veltrane
