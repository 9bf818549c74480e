/*
 * Shows an alert from a prefab, whose controller fills in the texts and reports the press. Show
 * creates the controller if there is none, sets it up and then stores the callback; a press runs
 * the callback and hides the view. With a delegate the hidden object is kept for the next Show,
 * without one it is removed and made anew.
 */
#include "framework/ui/alert/enjin_alert_view.h"

#include "framework/ui/alert/enjin_alert_view_controller.h"

namespace Veltrane {

void EnjinAlertView::Describe(Engine::TypeBuilder<EnjinAlertView>& type) {
  type.Optional(&EnjinAlertView::_delegate);
}

EnjinAlertView::EnjinAlertView(std::shared_ptr<Engine::SceneObject> prefab) : _prefab(std::move(prefab)) {
  if (!_prefab) throw std::invalid_argument("Could not load prefab.");
}

// Needs the controller, so without a delegate the input is gone once the view is hidden. The
// callback can still read it, as hiding comes after it.
std::optional<std::string> EnjinAlertView::InputText() const {
  return _controller ? _controller->InputText() : std::nullopt;
}

void EnjinAlertView::Show(ResultDelegate callback) {
  if (_callback) Hide();
  if (!_controller) CreateController();
  _controller->_alertView = Engine::Share(this);
  try {
    _controller->Setup(*this);
  } catch (...) {  // an alert without buttons would block the game for good
    Dispose();
    throw;
  }
  // Set after Setup has succeeded, so a failed Show leaves no callback waiting.
  _callback = std::move(callback);
  if (_delegate) {
    _delegate->Show(_controller->Host());
  } else {
    _controller->Show();
  }
}

void EnjinAlertView::CreateController() {
  Engine::SceneObject& object = Engine::Instantiate(*_prefab);
  object.Name = _prefab->Name;
  if (_delegate) _delegate->Setup(object);
  _controller = object.GetComponent<BaseEnjinAlertViewController>();
  if (_controller) return;
  // The new object has no other owner yet and would stay in the scene if it were not destroyed
  // before the throw.
  Engine::Destroy(&object);
  throw std::logic_error("Prefab does not have a BaseEnjinAlertViewController component.");
}

void EnjinAlertView::OnControllerResult(int index) {
  const auto self = Engine::Share(this);  // the callback may destroy the controller, which owns this view
  // Emptied before the call, so a second press finds nothing to run and a set _callback afterwards
  // means a new Show.
  if (const auto callback = std::exchange(_callback, std::nullopt)) (*callback)(index);
  if (!_callback) Hide();  // unless the callback showed it anew
}

void EnjinAlertView::Hide() {
  _callback.reset();
  if (!_controller) return;
  if (_delegate) return _delegate->Hide(_controller->Host());
  std::exchange(_controller, nullptr)->Remove();
}

void EnjinAlertView::Dispose() {
  Hide();
  // Hide has already let go of the controller unless a delegate is set, so this destroys the
  // object kept for reuse.
  if (_controller) Engine::Destroy(&std::exchange(_controller, nullptr)->Host());
}

std::shared_ptr<IAlertView> EnjinAlertView::Clone() const {
  const auto clone = std::make_shared<EnjinAlertView>(_prefab);
  clone->_delegate = _delegate;
  AlertViewExtensions::Copy(*clone, *this);
  return clone;
}

}  // namespace Veltrane
