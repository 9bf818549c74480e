/*
 * Raises an object in its place for as long as a tutorial overlay lives. Init ties the highlight
 * to the overlay's events, and CleanUp undoes the raising and destroys the component. The button
 * variant also collects completion callbacks and raises them after cleaning up, be it through a
 * click or because the button was off when the overlay came back.
 */
#include "game/ui/tutorial/overlay/gui_tutorial_highlight_object.h"

#include "engine/ui/widgets/button.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"

namespace Zelkin {

void GUITutorialHighlightObject::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Field("objectName", &Data::ObjectName)
      .Field("orderInLayer", &Data::OrderInLayer)
      .Field("addRaycast", &Data::AddRaycast)
      .Field("dontAutoComplete", &Data::DontAutoComplete);
}

void GUITutorialHighlightObject::Init(const Data& data, GUITutorialController& guiTutorialController) {
  _guiTutorialController = &guiTutorialController;
  guiTutorialController.OnDestroyedTutorial += Engine::Method<&GUITutorialHighlightObject::CleanUp>(this);
  guiTutorialController.OnShown += Engine::Method<&GUITutorialHighlightObject::OnOverlayShown>(this);
  _canvas.Raise(Host(), data.OrderInLayer, data.AddRaycast);
  // The event tells only of later changes, so the present state is applied by hand. A highlight
  // may be created while the overlay is switched off.
  OnOverlayShown(IsOverlayShown());
}

bool GUITutorialHighlightObject::IsOverlayShown() const {
  return _guiTutorialController && _guiTutorialController->Host().IsActive();
}

void GUITutorialHighlightObject::CleanUp() {
  // The pointer doubles as the mark of a live highlight. Clearing it first makes a repeated or
  // nested call return here, so the canvas is restored once.
  if (!std::exchange(_guiTutorialController, nullptr)) return;
  _canvas.Restore();
  Engine::DestroyNow(this);  // which ends its subscriptions
}

void GUITutorialButtonWithCanvas::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Field("objectName", &Data::ObjectName).Field("orderInLayer", &Data::OrderInLayer);
}

GUITutorialButtonWithCanvas* GUITutorialButtonWithCanvas::FindAwaited(
    const Engine::SceneObject& object, const GUITutorialController& guiTutorialController) {
  auto* raised = object.GetComponent<GUITutorialButtonWithCanvas>();
  // Being raised is not enough. A highlight left by an earlier overlay that is still fading out
  // belongs to that one, and the new overlay has to replace it.
  const bool isAwaited =
      raised && !raised->_completed.IsEmpty() && raised->_guiTutorialController == &guiTutorialController;
  return isAwaited ? raised : nullptr;
}

void GUITutorialButtonWithCanvas::Init(const Data& data, GUITutorialController& guiTutorialController,
                                       Engine::Action completedCallback) {
  // Registered before the base Init, so that a clean-up set off during that call would already
  // find the callback.
  Await(std::move(completedCallback));
  // The last value asks for a raycaster, which the button needs to take touches on its raised
  // canvas.
  GUITutorialHighlightObject::Init({data.ObjectName, data.OrderInLayer, true}, guiTutorialController);
  Host().Need<Engine::Button>().Clicked += Engine::Method<&GUITutorialButtonWithCanvas::CleanUp>(this);
}

void GUITutorialButtonWithCanvas::OnOverlayShown(bool isShown) {
  GUITutorialHighlightObject::OnOverlayShown(isShown);
  // The button was switched off while the overlay was away. Nobody can click it now, so the step
  // ends instead of waiting forever.
  if (isShown && !Host().IsActive()) CleanUp();
}

void GUITutorialButtonWithCanvas::Await(Engine::Action completedCallback) {
  // Removing it first keeps a callback that is passed twice from being registered twice.
  _completed -= completedCallback;
  _completed += std::move(completedCallback);
}

void GUITutorialButtonWithCanvas::CleanUp() {
  // The base CleanUp destroys this component, and the lock keeps its memory alive until _completed
  // has been raised. Raising comes last so that a callback finds the object restored and may
  // highlight it again.
  const auto kept = weak_from_this().lock();
  GUITutorialHighlightObject::CleanUp();
  _completed.Raise();
}

}  // namespace Zelkin
