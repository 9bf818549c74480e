/*
 * Fills and places the two text boxes of the overlay. Both take position and size from the shared
 * data through Place. The plain box may then follow an anchor object at every late update, while
 * the other waits for its button, hides and calls back. They differ in their parameters: the plain
 * box inserts them as text, the one with a button looks them up as keys.
 */
#include "game/ui/tutorial/overlay/gui_tutorial_text.h"

#include "engine/ui/widgets/button.h"
#include "framework/platform/locale/text/localized_text_mesh.h"

namespace Zelkin {

void GUITutorialTextData::Describe(Engine::TypeBuilder<GUITutorialTextData>& type) {
  type.Field("hideOnClick", &GUITutorialTextData::HideOnClick)
      .Field("key", &GUITutorialTextData::Key)
      .Field("parameters", &GUITutorialTextData::Parameters)
      .Field("position", &GUITutorialTextData::Position)
      .Field("size", &GUITutorialTextData::Size);
}

// Only a size of zero in both directions gets the default: {0, 0} becomes 0.4 by 0.15, while {0.5,
// 0} is used as it stands.
void GUITutorialTextData::Place(Engine::RectTransform& box) const {
  constexpr Engine::Vec2 kDefaultSize{0.4f, 0.15f};
  box.SetAnchoredPosition(Position);
  box.SetSizeDelta(Size == Engine::Vec2{} ? kDefaultSize : Size);
}

Veltrane::LocalizeTextKey TextWithKeyParameters(const std::string& key, const std::vector<std::string>& parameters) {
  Veltrane::LocalizeTextKey text(key);
  for (const std::string& parameter : parameters) text.AddParamKey(parameter);
  return text;
}

void GUITutorialText::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Base<GUITutorialTextData>()
      .Field("anchorObject", &Data::AnchorObject)
      .Field("offset", &Data::Offset)
      .Field("freezeX", &Data::FreezeX);
}

void GUITutorialText::Describe(Engine::TypeBuilder<GUITutorialText>& type) {
  type.Base<GUITutorialElement>()
      .Field("containerRect", &GUITutorialText::_containerRect)
      .Field("text", &GUITutorialText::_text);
}

void GUITutorialText::Init(const Data& data) {
  _data = data;
  _anchor = FindObject(data.AnchorObject);
  // Place comes before FollowAnchor, which overrides its position but with FreezeX keeps the X set
  // here.
  data.Place(*_containerRect);
  FollowAnchor();
  Show();
  // Skipped once SetParamsToText has given a text, which the step's own key would overwrite.
  if (!_doNotInit) SetText(data.Key, data.Parameters);
}

// The anchor's world position is turned into the space of the box's parent before the offset is
// added: an anchor at (120, 40, 0) there with an offset of (0, -30, 0) puts the box at (120, 10,
// 0). Without an anchor, or once it is gone, the box stays where it is.
void GUITutorialText::FollowAnchor() {
  if (!_anchor) return;
  Engine::Vec3 place = _containerRect->Parent()->ToLocal(_anchor->Transform().Position()) + _data.Offset;
  if (_data.FreezeX) place.X = _containerRect->LocalPosition().X;
  _containerRect->SetLocalPosition(place);
}

void GUITutorialText::SetParamsToText(const std::vector<std::string>& listParams, const std::string& key) {
  _doNotInit = true;
  Show();
  SetText(key, listParams);
}

void GUITutorialText::SetText(const std::string& key, const std::vector<std::string>& parameters) {
  Veltrane::LocalizeTextKey text(key);
  for (const std::string& parameter : parameters) text.AddParamText(parameter);
  _text->SetLocalizedTextKey(std::move(text));
}

void GUITutorialTextWithButton::Data::Describe(Engine::TypeBuilder<Data>& type) {
  type.Base<GUITutorialTextData>().Field("buttonKey", &Data::ButtonKey);
}

void GUITutorialTextWithButton::Describe(Engine::TypeBuilder<GUITutorialTextWithButton>& type) {
  type.Base<GUITutorialElement>()
      .Field("containerRect", &GUITutorialTextWithButton::_containerRect)
      .Field("text", &GUITutorialTextWithButton::_text)
      .Field("button", &GUITutorialTextWithButton::_button)
      .Field("buttonText", &GUITutorialTextWithButton::_buttonText);
}

// Subscribed here and not in Init, which may run for many steps and would add the handler again
// each time.
void GUITutorialTextWithButton::OnAwake() {
  _button->Clicked += Engine::Method<&GUITutorialTextWithButton::OnClick>(this);
}

void GUITutorialTextWithButton::Init(const Data& data, Engine::Action completedCallback) {
  _completedCallback = std::move(completedCallback);
  data.Place(*_containerRect);
  Show();
  _text->SetLocalizedTextKey(TextWithKeyParameters(data.Key, data.Parameters));
  // A step without a button key of its own gets the common one.
  _buttonText->SetTextKey(data.ButtonKey.empty() ? "tutorial_got_it_button" : data.ButtonKey);
}

// The box hides and the callback is taken out before it is called, so that the callback can run
// Init for a next text; hiding or clearing afterwards would undo that.
void GUITutorialTextWithButton::OnClick() {
  Hide();
  std::exchange(_completedCallback, nullptr)();
}

}  // namespace Zelkin
