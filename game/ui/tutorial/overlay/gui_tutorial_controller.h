#pragma once

#include "engine/object/event.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"
#include "game/ui/tutorial/overlay/gui_tutorial_highlight_object.h"
#include "game/ui/tutorial/overlay/gui_tutorial_lift.h"
#include "game/ui/tutorial/overlay/gui_tutorial_text.h"

namespace Engine {
class CanvasGroup;
}

namespace Zelkin {

/// The layer above all screens through which tutorials talk. It comes with its veil and its blocker on.
///
/// A callback is called once, when the player has done what the element asks for, or at once when that is impossible.
/// There is one full-screen area: of several calls in a row the last decides what a tap on it does.
class GUITutorialController final : public TutorialOverlay {
 public:
  static void Describe(Engine::TypeBuilder<GUITutorialController>& type);
  /// Null without a tutorial.
  static GUITutorialController* Instance() { return dynamic_cast<GUITutorialController*>(Current()); }

  Engine::Event<> OnDestroyedTutorial;
  /// Its object was switched on or off.
  Engine::Event<bool> OnShown;

  void SetShown(bool isShown) override;

  void SetText(const GUITutorialText::Data& data, Engine::Action completedCallback = {});
  void SetParamsToText(const std::vector<std::string>& listParams, const std::string& key) override;
  void SetTextWithButton(const GUITutorialTextWithButton::Data& data, Engine::Action completedCallback);
  void SetArrow(const GUITutorialArrow::Data& data, Engine::Action completedCallback = {});
  void SetArrow(Engine::SceneObject* object, const GUITutorialArrow::Data& data, Engine::Action completedCallback = {});
  void AddCanvasToArrow();

  // These move the object into the overlay
  void SetButton(const GUITutorialButton::Data& data, Engine::Action completedCallback);
  void SetButton(Engine::Button* button, const GUITutorialButton::Data& data, Engine::Action completedCallback);
  void SetUIElement(const GUITutorialEnjinUIElement::Data& data, Engine::Action completedCallback);
  // These leave it in its place
  void SetHighlightObject(const GUITutorialHighlightObject::Data& data);
  void SetButtonWithCanvas(const GUITutorialButtonWithCanvas::Data& data, Engine::Action completedCallback);

  void SetColorBackground(bool active) { _blackBackground->SetActive(active); }
  void SetBlocker(bool active) { _blocker->SetActive(active); }
  /// `background` is the full-screen area.
  void HideElements(bool text, bool arrow, bool background, bool textWithButton);

  /// Ends it. While it fades out what it highlights stays lit, and the next tutorial may already bring its own overlay.
  void DestroyGUITutorial();
  void OnGameWillRestart();

 protected:
  void OnAwake() override;
  void OnEnable() override { OnShown.Raise(true); }
  void OnDisable() override { OnShown.Raise(false); }
  void OnDestroy() override;

 private:
  void FadeOut(Engine::Action gone);
  void Hide() { Host().SetActive(false); }
  void Remove();

  Engine::Ref<Engine::CanvasGroup> _group;
  Engine::Ref<Engine::SceneObject> _blackBackground, _blocker;
  Engine::Ref<GUITutorialArrow> _tutorialArrow;
  Engine::Ref<GUITutorialEnjinUIElement> _tutorialUIElement;
  Engine::Ref<GUITutorialButton> _tutorialButton;
  Engine::Ref<GUITutorialFullScreenClickable> _tutorialFullScreenClickable;
  Engine::Ref<GUITutorialText> _tutorialText;
  Engine::Ref<GUITutorialTextWithButton> _tutorialTextWithButton;
};

}  // namespace Zelkin
