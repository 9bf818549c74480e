/*
 * Holds the basic parts of the overlay: the search for objects by name, the full-screen area and
 * the arrow. The area keeps one callback, which a tap or typed text uses up. The arrow is placed
 * when it is set up and, if asked to follow, again in each late update.
 */
#include "game/ui/tutorial/overlay/gui_tutorial_element.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/scene/scene.h"

namespace Zelkin {

Engine::SceneObject* GUITutorialElement::FindObject(std::string_view name) {
  if (name.empty()) return nullptr;
  const std::size_t slash = name.find('/');
  for (Engine::Transform* start : Engine::Scenes::Get().FindComponents<Engine::Transform>()) {
    // Only the part before the first slash is compared here; the rest is looked up below that
    // object. For "A/B/C" the start is A and the search below it is for "B/C". Without a slash the
    // whole name is compared.
    if (start->Host().Name != name.substr(0, slash)) continue;
    const Engine::Transform* found = slash == name.npos ? start : start->Find(name.substr(slash + 1));
    // An inactive match does not end the search, as a namesake further on may be active.
    if (found && found->Host().IsActive()) return &found->Host();
  }
  return nullptr;
}

void GUITutorialFullScreenClickable::Describe(Engine::TypeBuilder<GUITutorialFullScreenClickable>& type) {
  type.Base<GUITutorialElement>().Operation("OnCallComplete", &GUITutorialFullScreenClickable::OnCallComplete);
}

void GUITutorialFullScreenClickable::Init(bool active, Engine::Action completedCallback) {
  // Replaces the earlier callback, which is then not called. OnCallComplete empties the field
  // before calling, so a callback may set up the area for the next step without losing its own new
  // one.
  _completedCallback = std::move(completedCallback);
  Host().SetActive(active);
}

void GUITutorialFullScreenClickable::OnUpdate() {
  const auto& typed = Engine::Input::Get().Typed();
  // Strokes that carry no text do not count.
  if (std::ranges::any_of(typed, [](const auto& stroke) { return !stroke.Text.empty(); })) OnCallComplete();
}

void GUITutorialArrow::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Field("followObject", &Data::FollowObject)
      .Field("hideOnClick", &Data::HideOnClick)
      .Field("objectName", &Data::ObjectName)
      .Field("position", &Data::Position)
      .Field("rotation", &Data::Rotation)
      .Field("scale", &Data::Scale);
}

void GUITutorialArrow::Describe(Engine::TypeBuilder<GUITutorialArrow>& type) {
  type.Base<GUITutorialElement>().Field("arrow", &GUITutorialArrow::_arrow);
}

void GUITutorialArrow::Init(Engine::SceneObject* referenceObject, const Data& data) {
  _referenceObject = referenceObject;
  _data = data;
  // Placed before it is shown, so the arrow does not appear at its previous target first.
  UpdateArrowPosition();
  Show();
}

void GUITutorialArrow::OnLateUpdate() {
  if (_data.FollowObject) UpdateArrowPosition();
}

void GUITutorialArrow::UpdateArrowPosition() {
  if (!_referenceObject) return;
  // The target may have a different parent, so its world position is converted into the space of
  // the arrow's parent. A target at (100, 50) there with an offset of (0, 30) puts the arrow at
  // (100, 80).
  const Engine::Vec3 target = Transform().Parent()->ToLocal(_referenceObject->Transform().Position());
  Transform().SetLocalPosition({target.X + _data.Position.X, target.Y + _data.Position.Y, 0});
  _arrow->SetLocalAngles({0, 0, _data.Rotation});
  _arrow->SetLocalScale({_data.Scale, _data.Scale, _data.Scale});
}

}  // namespace Zelkin
