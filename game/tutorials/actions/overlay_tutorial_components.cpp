/*
 * Hands the data of each tutorial step to the overlay and settles when the step is over. Start()
 * finds the overlay and marks the step incomplete before it calls StartOn(). A step that waits
 * passes the overlay a callback that completes it, while one that does not wait sets _completed
 * itself after the call. The quoted names in Describe() are those the fields are registered under,
 * and they differ from the names of the members.
 */
#include "game/tutorials/actions/overlay_tutorial_components.h"

#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "framework/util/log/log.h"

namespace Zelkin {

using Veltrane::TutorialActionAttribute;

void OverlayTutorialComponent::Start() {
  GUITutorialController* overlay = GUITutorialController::Instance();
  // Written before StartOn(), which may set it to true. In the other order, a step that finishes
  // at once would be marked incomplete again and hold up the tutorial.
  _completed = !overlay;
  if (overlay) return StartOn(*overlay);
  LogE(Engine::Format("{0} needs the tutorial overlay, and there is none", Engine::Type::Of(*this).ShortName()));
}

void ArrowTutorialComponent::Describe(Engine::TypeBuilder<ArrowTutorialComponent>& type) {
  type.Field("arrow", &ArrowTutorialComponent::_tutorialArrowData)
      .Mark(TutorialActionAttribute{{"Arrow Action", "Shows an arrow"}});
}

void ArrowTutorialComponent::StartOn(GUITutorialController& overlay) {
  overlay.SetArrow(_tutorialArrowData, CompleteAction());
  // With HideOnClick false this is true before Start() returns. With it true the step stays
  // incomplete until the callback passed above is run.
  _completed = !_tutorialArrowData.HideOnClick;
}

void TextTutorialComponent::Describe(Engine::TypeBuilder<TextTutorialComponent>& type) {
  type.Field("text", &TextTutorialComponent::_tutorialTextData)
      .Mark(TutorialActionAttribute{{"Text Action", "Shows a text"}});
}

void TextTutorialComponent::StartOn(GUITutorialController& overlay) {
  overlay.SetText(_tutorialTextData, CompleteAction());
  // The same rule as for the arrow: HideOnClick decides whether the step waits for its callback.
  _completed = !_tutorialTextData.HideOnClick;
}

void TextWithButtonCondition::Describe(Engine::TypeBuilder<TextWithButtonCondition>& type) {
  type.Field("text", &TextWithButtonCondition::_tutorialButtonData)
      .Mark(TutorialActionAttribute{{"Text With Button Action", "Shows a text box with button"}});
}

void TextWithButtonCondition::StartOn(GUITutorialController& overlay) {
  // _completed is left false, as Start() set it, so the step waits for the callback.
  overlay.SetTextWithButton(_tutorialButtonData, CompleteAction());
}

void ButtonTutorialComponent::Describe(Engine::TypeBuilder<ButtonTutorialComponent>& type) {
  type.Field("button", &ButtonTutorialComponent::_tutorialButtonData)
      .Mark(TutorialActionAttribute{{"Button Action", "Shows a button"}});
}

void ButtonTutorialComponent::StartOn(GUITutorialController& overlay) {
  // Nothing is completed here. The tutorial stays at this step until the overlay reports the
  // button through the callback.
  overlay.SetButton(_tutorialButtonData, CompleteAction());
}

void ButtonWithCanvasTutorialComponent::Describe(Engine::TypeBuilder<ButtonWithCanvasTutorialComponent>& type) {
  type.Field("button", &ButtonWithCanvasTutorialComponent::_tutorialButtonData)
      .Mark(TutorialActionAttribute{{"ButtonWithCanvas Action", "Reuse button and add canvas to be on top"}});
}

void ButtonWithCanvasTutorialComponent::StartOn(GUITutorialController& overlay) {
  // A new object for each run. The callback is tied to its lifetime, so replacing it also cuts off
  // a callback left from an earlier run.
  _run = std::make_shared<Engine::Object>();
  overlay.SetButtonWithCanvas(_tutorialButtonData, Engine::Tied(_run.get(), [this] { Complete(); }));
}

void ButtonWithCanvasTutorialComponent::Reset() {
  OverlayTutorialComponent::Reset();
  // Ends the object the callback is tied to, so a click that comes after the reset can not
  // complete the step.
  _run = nullptr;
}

void ButtonWithTextTutorialComponent::Describe(Engine::TypeBuilder<ButtonWithTextTutorialComponent>& type) {
  type.Field("button", &ButtonWithTextTutorialComponent::_tutorialButtonData)
      .Field("text", &ButtonWithTextTutorialComponent::_tutorialTextData)
      .Field("arrow", &ButtonWithTextTutorialComponent::_tutorialArrowData)
      .Mark(TutorialActionAttribute{{"Button With Text Action", "Shows a button and text"}});
}

void ButtonWithTextTutorialComponent::StartOn(GUITutorialController& overlay) {
  // Found first: lifting the button takes it out of the path that names it
  Engine::SceneObject* target = GUITutorialElement::FindObject(_tutorialArrowData.ObjectName);
  // The text gets no callback, and neither does the arrow below. HideOnClick in their data
  // therefore does not complete this step, unlike in the steps that show a text or an arrow alone.
  overlay.SetText(_tutorialTextData);
  overlay.SetButton(_tutorialButtonData, CompleteAction());
  overlay.SetArrow(target, _tutorialArrowData);
}

void UIElementCondition::Describe(Engine::TypeBuilder<UIElementCondition>& type) {
  // No TutorialActionAttribute is attached here, unlike for the other types in this file.
  type.Field("element", &UIElementCondition::_tutorialData);
}

void UIElementCondition::StartOn(GUITutorialController& overlay) {
  overlay.SetUIElement(_tutorialData, CompleteAction());
}

void HighlightObjectCondition::Describe(Engine::TypeBuilder<HighlightObjectCondition>& type) {
  type.Field("highlight", &HighlightObjectCondition::_tutorialButtonData)
      .Mark(TutorialActionAttribute{{"Highlight Object  Action", "Add canvas to object to make it on top"}});
}

void HighlightObjectCondition::StartOn(GUITutorialController& overlay) {
  overlay.SetHighlightObject(_tutorialButtonData);
  // The flag works the opposite way to "autoComplete": left false, the step completes at once.
  // When it is set the step stays open, and since no callback is passed, the overlay has no way to
  // complete it from here.
  _completed = !_tutorialButtonData.DontAutoComplete;
}

void HideElementsTutorialComponent::Describe(Engine::TypeBuilder<HideElementsTutorialComponent>& type) {
  using Self = HideElementsTutorialComponent;
  type.Field("autoComplete", &Self::_autoComplete)
      .Field("hideArrow", &Self::_hideArrow)
      .Field("hideFullClickBackground", &Self::_hideFullClickBackground)
      .Field("hideText", &Self::_hideText)
      .Field("hideTextWithButton", &Self::_hideTextWithButton)
      .Mark(TutorialActionAttribute{{"Hide Elements Action", "Hide GUI Tutorial Element"}});
}

void HideElementsTutorialComponent::StartOn(GUITutorialController& overlay) {
  // Four flags in a row, in the order text, arrow, full click background, text with button. The
  // fields are declared in another order, and a swap would still compile but hide the wrong
  // element.
  overlay.HideElements(_hideText, _hideArrow, _hideFullClickBackground, _hideTextWithButton);
  _completed = _autoComplete;
}

void BlackBackgroundActiveTutorialComponent::Describe(
    Engine::TypeBuilder<BlackBackgroundActiveTutorialComponent>& type) {
  type.Field("autoComplete", &BlackBackgroundActiveTutorialComponent::_autoComplete)
      .Field("show", &BlackBackgroundActiveTutorialComponent::_show)
      .Mark(TutorialActionAttribute{{"Black Background Action", "Enable/Disable a black background"}});
}

void BlackBackgroundActiveTutorialComponent::StartOn(GUITutorialController& overlay) {
  // One type serves both directions: a step with "show" set brings the background up, and one
  // without it takes it away.
  overlay.SetColorBackground(_show);
  _completed = _autoComplete;
}

void BlockerActiveTutorialComponent::Describe(Engine::TypeBuilder<BlockerActiveTutorialComponent>& type) {
  type.Field("active", &BlockerActiveTutorialComponent::_active)
      .Field("autoComplete", &BlockerActiveTutorialComponent::_autoComplete)
      .Mark(TutorialActionAttribute{{"Blocker Action", "Enables/Disable a blocker"}});
}

void BlockerActiveTutorialComponent::StartOn(GUITutorialController& overlay) {
  // Completing the step does not undo this. A step that sets "active" is paired with a later one
  // that leaves it false.
  overlay.SetBlocker(_active);
  _completed = _autoComplete;
}

void TutorialUIReadyCondition::Describe(Engine::TypeBuilder<TutorialUIReadyCondition>& type) {
  type.Mark(TutorialActionAttribute{{"Ui controller Action", "Checks tutorial UI is loaded"}});
}

void InstantiateViewTutorialComponent::Describe(Engine::TypeBuilder<InstantiateViewTutorialComponent>& type) {
  type.Field("viewPrefab", &InstantiateViewTutorialComponent::_viewPrefab)
      .Mark(TutorialActionAttribute{{"UIView Action", "Shows an UIScreen"}});
}

void InstantiateViewTutorialComponent::Start() {
  // Done before the screen is pushed, so the step waits neither for the screen to be created nor
  // for it to close.
  Complete();
  Veltrane::ScreenCreatedCallback onCreated;
  // Without an overlay the callback stays empty. The screen is still shown, but it is not recorded
  // in OpenedScreens.
  if (TutorialOverlay* overlay = TutorialOverlay::Current()) {
    // Tied to the overlay because the screen may be created later: if the overlay is gone by then,
    // the callback must not touch its list.
    onCreated =
        Engine::Tied(overlay, [overlay](Veltrane::UIScreen& screen) { overlay->OpenedScreens.emplace_back(&screen); });
  }
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(_viewPrefab.Get(), true, onCreated);
}

}  // namespace Zelkin
