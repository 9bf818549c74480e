/*
 * Runs the tutorial overlay: it hands each request to the matching element and fades the whole
 * layer in and out. Most steps also set up the shared full-screen area, which turns a tap into the
 * step's callback. Objects are either moved into the overlay or highlighted in their place, and
 * the latter follow the overlay through its OnShown and OnDestroyedTutorial events.
 * DestroyGUITutorial gives up the current slot, cleans the moved objects, fades and only then
 * removes the host, whose OnDestroy tells the highlights.
 */
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"

namespace Zelkin {

namespace {

constexpr float kFadeTime = 0.25f;

// Gives null when the services do not exist, so OnAwake and OnDestroy both check before they touch
// the restart event.
Veltrane::IAppEvents* FindAppEvents() {
  return Veltrane::Services::Instance() ? Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>() : nullptr;
}

/// A second highlight on an object would take the raised state for the original one.
template <class Highlight>
Highlight& ReplaceHighlight(Engine::SceneObject& object) {
  // CleanUp restores the object and destroys the old component at once, so the new highlight
  // records the object's original sorting.
  if (auto* former = object.GetComponent<GUITutorialHighlightObject>()) former->CleanUp();
  return object.AddComponent<Highlight>();
}

}  // namespace

void GUITutorialController::Describe(Engine::TypeBuilder<GUITutorialController>& type) {
  using Self = GUITutorialController;
  type.Base<TutorialOverlay>()
      .Field("group", &Self::_group)
      .Field("blackBackground", &Self::_blackBackground)
      .Field("blocker", &Self::_blocker)
      .Field("tutorialArrow", &Self::_tutorialArrow)
      .Field("tutorialUIElement", &Self::_tutorialUIElement)
      .Field("tutorialButton", &Self::_tutorialButton)
      .Field("tutorialFullScreenClickable", &Self::_tutorialFullScreenClickable)
      .Field("tutorialText", &Self::_tutorialText)
      .Field("tutorialTextWithButton", &Self::_tutorialTextWithButton);
}

void GUITutorialController::OnAwake() {
  SetCurrent(this);
  // Every element starts hidden, whatever state the template left it in, and a step then shows
  // just what it needs. Setting the alpha to 0 before SetShown lets the layer fade in from
  // nothing.
  HideElements(true, true, true, true);
  _tutorialButton->Hide();
  _tutorialUIElement->Hide();
  _group->Alpha = 0;
  SetShown(true);
  if (auto* events = FindAppEvents()) {
    events->GameWillRestart().Add(0, Engine::Method<&GUITutorialController::OnGameWillRestart>(this));
  }
}

void GUITutorialController::SetText(const GUITutorialText::Data& data, Engine::Action completedCallback) {
  _tutorialText->Init(data);
  // HideOnClick decides whether the area is on. When it is false the area is switched off,
  // including one that an earlier step had left on.
  _tutorialFullScreenClickable->Init(data.HideOnClick, std::move(completedCallback));
}

void GUITutorialController::SetParamsToText(const std::vector<std::string>& listParams, const std::string& key) {
  _tutorialText->SetParamsToText(listParams, key);
}

void GUITutorialController::SetTextWithButton(const GUITutorialTextWithButton::Data& data,
                                              Engine::Action completedCallback) {
  _tutorialTextWithButton->Init(data, std::move(completedCallback));
  // A tap on the area goes through the text's own OnClick, so the completion callback is held in
  // one place, by the element with the button.
  _tutorialFullScreenClickable->Init(
      data.HideOnClick, Engine::Method<&GUITutorialTextWithButton::OnClick>(_tutorialTextWithButton.Get()));
}

void GUITutorialController::SetArrow(const GUITutorialArrow::Data& data, Engine::Action completedCallback) {
  SetArrow(GUITutorialElement::FindObject(data.ObjectName), data, std::move(completedCallback));
}

void GUITutorialController::SetArrow(Engine::SceneObject* object, const GUITutorialArrow::Data& data,
                                     Engine::Action completedCallback) {
  _tutorialArrow->Init(object, data);
  _tutorialFullScreenClickable->Init(data.HideOnClick, std::move(completedCallback));
}

void GUITutorialController::AddCanvasToArrow() {
  constexpr int kArrowOrder = 10;
  // A canvas of its own lets the arrow be sorted apart from the rest of the overlay. A second call
  // reuses that canvas.
  auto& canvas = _tutorialArrow->Host().GetOrAddComponent<Engine::Canvas>();
  canvas.SetOverridesSorting(true);
  canvas.SortingOrder = kArrowOrder;
}

void GUITutorialController::SetButton(const GUITutorialButton::Data& data, Engine::Action completedCallback) {
  SetButton(GUITutorialButton::FindButton(data.ObjectName), data, std::move(completedCallback));
}

void GUITutorialController::SetButton(Engine::Button* button, const GUITutorialButton::Data& data,
                                      Engine::Action completedCallback) {
  // The area is set up before the button. If the button's Init sets off the callback and that
  // starts another step, the later step's settings for the area are not overwritten here.
  _tutorialFullScreenClickable->Init(data.FullClick, Engine::Method<&GUITutorialButton::Finish>(_tutorialButton.Get()));
  _tutorialButton->Init(button, data, std::move(completedCallback));
}

void GUITutorialController::SetUIElement(const GUITutorialEnjinUIElement::Data& data,
                                         Engine::Action completedCallback) {
  // A step completes at once when its element cannot be set up, or when no click is asked for. The
  // full-screen area is left as it was in both cases.
  if (!_tutorialUIElement->TryInit(data) || !data.HideOnClick) return completedCallback();
  _tutorialFullScreenClickable->Init(true, Engine::Tied(this, [this, completedCallback] {
                                       // Cleaned before the callback, which may start a step that
                                       // uses the same element again.
                                       _tutorialUIElement->Clean();
                                       completedCallback();
                                     }));
}

void GUITutorialController::SetHighlightObject(const GUITutorialHighlightObject::Data& data) {
  Engine::SceneObject* object = GUITutorialElement::FindObject(data.ObjectName);
  // A button that this overlay still waits for is already raised. Replacing its highlight would
  // end that wait before the player has clicked.
  if (object && !GUITutorialButtonWithCanvas::FindAwaited(*object, *this))
    ReplaceHighlight<GUITutorialHighlightObject>(*object).Init(data, *this);
}

void GUITutorialController::SetButtonWithCanvas(const GUITutorialButtonWithCanvas::Data& data,
                                                Engine::Action completedCallback) {
  const Engine::Button* button = GUITutorialButton::FindButton(data.ObjectName);
  // Without a button there is nothing to click, so the step completes at once and the tutorial
  // does not get stuck.
  if (!button) return completedCallback();
  // The button is already raised and awaited by this overlay, so the new callback joins the
  // existing ones. The sorting order in the new data is not applied in this case.
  if (auto* raised = GUITutorialButtonWithCanvas::FindAwaited(button->Host(), *this)) {
    return raised->Await(std::move(completedCallback));
  }
  ReplaceHighlight<GUITutorialButtonWithCanvas>(button->Host()).Init(data, *this, std::move(completedCallback));
}

void GUITutorialController::HideElements(bool text, bool arrow, bool background, bool textWithButton) {
  if (text) _tutorialText->Hide();
  if (arrow) _tutorialArrow->Hide();
  if (background) _tutorialFullScreenClickable->Hide();
  if (textWithButton) _tutorialTextWithButton->Hide();
}

void GUITutorialController::SetShown(bool isShown) {
  // Nothing follows this fade: the object stays active, and a later SetShown(true) can bring the
  // layer back.
  if (!isShown) return FadeOut([] {});
  // A fade still under way would pull the same alpha in the other direction.
  Engine::TweensOf(_group.Get()).Kill();
  _group->BlocksRaycasts = true;
  Engine::FadeTo(*_group, 1, kFadeTime).SetUnscaled();
}

void GUITutorialController::FadeOut(Engine::Action gone) {
  Engine::TweensOf(_group.Get()).Kill();
  // Touches pass through from the first moment of the fade, not just when the layer has become
  // invisible.
  _group->BlocksRaycasts = false;
  // A hidden overlay skips the fade. OnGameWillRestart relies on this: it hides the host first, so
  // DestroyGUITutorial arrives here and calls Remove straight away.
  if (!Host().IsActive()) return gone();
  Engine::FadeTo(*_group, 0, kFadeTime).SetUnscaled().OnComplete(std::move(gone));
}

void GUITutorialController::DestroyGUITutorial() {
  // The slot is cleared before the fade, so that a new overlay can take it meanwhile. If one
  // already has, the check keeps this overlay from throwing its successor out.
  if (Current() == this) SetCurrent(nullptr);
  // The button and the element hold objects that were moved into the overlay, so they are cleaned
  // before Remove destroys the host with everything in it.
  _tutorialButton->Clean();
  _tutorialUIElement->Clean();
  FadeOut(Engine::Method<&GUITutorialController::Remove>(this));
}

void GUITutorialController::OnGameWillRestart() {
  Hide();  // there is no time to fade
  DestroyGUITutorial();
}

void GUITutorialController::Remove() {
  Hide();
  Engine::Destroy(&Host());
}

void GUITutorialController::OnDestroy() {
  // Raised here and not in DestroyGUITutorial, which is why highlights last through the fade. It
  // also reaches them when the host is destroyed in some other way.
  OnDestroyedTutorial.Raise();
  if (auto* events = FindAppEvents()) {
    events->GameWillRestart().Remove(Engine::Method<&GUITutorialController::OnGameWillRestart>(this));
  }
}

}  // namespace Zelkin
