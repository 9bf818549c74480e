/*
 * Lends an object of a screen to the tutorial overlay and returns it to the same place afterwards.
 * Lift makes a placeholder and shows the element; from then on enabling and disabling swap the
 * object and the placeholder, and the late update lets the object follow the place it left. Clean
 * ends the loan, and the button classes add a click and a callback that ends their step. The swap
 * works only while both references are alive, so they are set before Show and dropped after Hide.
 */
#include "game/ui/tutorial/overlay/gui_tutorial_lift.h"

#include "engine/ui/layout/layout_element.h"
#include "engine/ui/widgets/button.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/util/log/log.h"
#include "game/ui/tutorial/overlay/gui_tutorial_text.h"

namespace Zelkin {

namespace {

/// Makes an object the next sibling of another, with the same rectangle.
void PutBeside(Engine::Transform& object, const Engine::Transform& model) {
  // The parent comes first, because a sibling index counts among the children of the current
  // parent.
  object.SetParent(model.Parent(), false);
  object.SetSiblingIndex(model.SiblingIndex());
  auto* rect = Engine::RectTransform::Of(&object);
  if (const auto* modelRect = Engine::RectTransform::Of(&model); rect && modelRect) {
    rect->SetAnchors(modelRect->AnchorMin(), modelRect->AnchorMax());
    rect->SetPivot(modelRect->Pivot());
    rect->SetSizeDelta(modelRect->SizeDelta());
  }
  object.SetLocalPosition(model.LocalPosition());
  object.SetLocalRotation(model.LocalRotation());
  object.SetLocalScale(model.LocalScale());
}

}  // namespace

// The placeholder starts as a child of the overlay, and OnEnable moves it into the screen. An
// object named Play gets one named Dummy_Play.
void GUITutorialLift::Lift(Engine::SceneObject& object, bool worldPositionStays) {
  Engine::SceneObject& dummy = Engine::SceneObject::New("Dummy_" + object.Name, &Transform());
  // A layout group above the object would otherwise give the placeholder a different room, and the
  // neighbours would shift during the step.
  if (const auto* wish = object.GetComponent<Engine::LayoutElement>()) {
    auto& copy = dummy.AddComponent<Engine::LayoutElement>();
    copy.SetPreferredWidth(wish->PreferredWidth());
    copy.SetPreferredHeight(wish->PreferredHeight());
    copy.SetFlexibleWidth(wish->FlexibleWidth());
    copy.SetFlexibleHeight(wish->FlexibleHeight());
    copy.SetStaysOut(wish->StaysOut());
  }
  _dummy = Engine::RectTransform::Of(&dummy.Transform());
  _lifted = &object.Transform();
  _worldPositionStays = worldPositionStays;
  Show();  // under a popup the object stays in its place until the overlay is on again
}

// The placeholder has to take its place while the object is still there, since PutBeside reads the
// parent, index and rectangle from the object.
void GUITutorialLift::OnEnable() {
  if (!_lifted || !_dummy) return;
  PutBeside(*_dummy, *_lifted);
  _lifted->SetParent(&Transform(), _worldPositionStays);
}

// The mirror of OnEnable: the object reads its old place from the placeholder, which may leave
// only after that. If the placeholder is gone there is no place to return to, and the object stays
// here until Clean.
void GUITutorialLift::OnDisable() {
  if (!_lifted || !_dummy) return;
  PutBeside(*_lifted, *_dummy);
  _dummy->SetParent(&Transform(), false);  // the place's owner may count its children
}

// Does nothing more than watch for the lost place unless the world position is to be kept; in that
// case position and size are copied from the placeholder at every late update.
void GUITutorialLift::OnLateUpdate() {
  if (!_lifted || !_dummy || !_dummy->Host().IsActive()) return OnOrphaned();
  if (!_worldPositionStays) return;
  _lifted->SetPosition(_dummy->Position());  // its screen may still move, or the window change
  if (auto* rect = Engine::RectTransform::Of(_lifted.Get())) rect->SetSize(_dummy->Size());
}

void GUITutorialLift::Clean() {
  Hide();  // puts the object back
  // Both references are emptied only now, because OnDisable needs them to put the object back.
  // Emptying them also makes a second Clean harmless to the object.
  const auto lifted = std::exchange(_lifted, nullptr);
  if (const auto dummy = std::exchange(_dummy, nullptr)) {
    Engine::DestroyNow(&dummy->Host());
  } else if (lifted) {
    // Without a placeholder the object could not go back and would remain a child of the overlay.
    Engine::Destroy(&lifted->Host());  // it follows its screen
  }
}

void GUITutorialButton::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Field("fullClick", &Data::FullClick)
      .Field("objectName", &Data::ObjectName)
      .Field("worldPositionStays", &Data::WorldPositionStays);
}

Engine::Button* GUITutorialButton::FindButton(const std::string& objectName) {
  const Engine::SceneObject* object = FindObject(objectName);
  auto* button = object ? object->GetComponent<Engine::Button>() : nullptr;
  if (!object) {
    LogE("Triggered tutorial can not find the desired button on the scene: " + objectName);
  } else if (!button) {
    LogE("Tutorial button error: " + objectName + "  does not have a button component");
  }
  return button;
}

// Clean drops an earlier step's callback without calling it. A null button lifts nothing and
// completes at once, so a missing object does not hold up the tutorial.
void GUITutorialButton::Init(Engine::Button* button, const Data& data, Engine::Action completedCallback) {
  Clean();
  if (!button) return completedCallback();
  _completedCallback = std::move(completedCallback);
  _clickableButton = button;
  Lift(button->Host(), data.WorldPositionStays);
  button->Clicked += Engine::Method<&GUITutorialButton::Finish>(this);
}

// Reached by a click and also through OnOrphaned, so a step ends too when its button's place goes
// away. The callback is copied because Clean empties the member, and it is called last so that it
// can start another step on this same element without Clean undoing that.
void GUITutorialButton::Finish() {
  const Engine::Action completed = _completedCallback;
  Clean();
  completed();
}

void GUITutorialButton::Clean() {
  _completedCallback = nullptr;
  // The button lives on in its screen, so the handler must come off or a later click there would
  // call Finish again. A button that was destroyed has nothing to unsubscribe from.
  if (const auto button = std::exchange(_clickableButton, nullptr)) {
    button->Clicked -= Engine::Method<&GUITutorialButton::Finish>(this);
  }
  GUITutorialLift::Clean();
}

void GUITutorialButtonWithText::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Base<GUITutorialButton::Data>().Field("key", &Data::Key).Field("parameters", &Data::Parameters);
}

void GUITutorialButtonWithText::Describe(Engine::TypeBuilder<GUITutorialButtonWithText>& type) {
  type.Base<GUITutorialButton>().Field("text", &GUITutorialButtonWithText::_text);
}

void GUITutorialButtonWithText::Init(const Data& data, Engine::Action completedCallback) {
  // The label is set before the base Init, which may call back before it returns.
  _text->SetLocalizedTextKey(TextWithKeyParameters(data.Key, data.Parameters));
  GUITutorialButton::Init(FindButton(data.ObjectName), data, std::move(completedCallback));
}

void GUITutorialEnjinUIElement::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Field("objectName", &Data::ObjectName)
      .Field("worldPositionStays", &Data::WorldPositionStays)
      .Field("hideOnClick", &Data::HideOnClick);
}

bool GUITutorialEnjinUIElement::TryInit(const Data& data) {
  // What was lifted before goes back first, even if the new object is then not found.
  Clean();
  Engine::SceneObject* object = FindObject(data.ObjectName);
  if (!object) {
    LogE("Triggered tutorial cannot find the desired element on the scene: " + data.ObjectName);
    return false;
  }
  Lift(*object, data.WorldPositionStays);
  return true;
}

}  // namespace Zelkin
