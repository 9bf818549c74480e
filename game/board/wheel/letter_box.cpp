/*
 * Displays one wheel letter with its selection mark, movement and feedback animations. The
 * feedback animations share _currentAnim, and StopCurrentAnimation ends the running one and
 * restores the pose before the next begins. Moving and removing use tweens that are not kept
 * there, so feedback does not cut them short and their completion actions can drive the wheel's
 * bookkeeping.
 */
#include "game/board/wheel/letter_box.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "game/board/travel/transform_fx_extension.h"
#include "game/board/wheel/pulse_button_effect.h"

namespace Zelkin {

namespace {
constexpr float kMovementTime = 0.25f;
constexpr float kLetterDisappearanceDuration = 0.4f;
constexpr float kLetterDisappearanceDelay = 0.3f;
constexpr float kFeedbackAnimDuration = 0.5f;
}  // namespace

void LetterBox::Describe(Engine::TypeBuilder<LetterBox>& type) {
  type.Base<UiComponent>()
      .Field("textField", &LetterBox::_textField)
      .Field("selectionMark", &LetterBox::_selectionMark)
      .Field("pulseEffect", &LetterBox::_pulseEffect)
      .Field("explosion", &LetterBox::_explosion)
      .Field("largestSize", &LetterBox::_largestSize)
      .Field("fontShare", &LetterBox::_fontShare)
      .Field("shakeAngle", &LetterBox::_shakeAngle);
}

const std::string& LetterBox::Text() const {
  return _textField->Text();
}

void LetterBox::SetText(std::string text) {
  _textField->SetText(std::move(text));
}

void LetterBox::SetColors(const Colors& colors) {
  _colors = colors;
  _selectionMark->Color = colors.SelectionMark;
  // Puts the new normal colour on the text, and also leaves the letter unselected.
  Deselect();
}

void LetterBox::ScaleToSize(Engine::Vec2 letterSize) {
  // The shorter side decides, up to _largestSize: with the default values, 120 by 100 gives a side
  // of 100, a radius of 50 and a font of 70.
  const float side = std::min({letterSize.X, letterSize.Y, _largestSize});
  RectTransform().SetSize({side, side});
  _selectionMark->Radius = side / 2;
  _textField->SetFontSize(side * _fontShare);
}

bool LetterBox::IsSelected() const {
  // The mark's active state is the sole record of the selection; there is no separate flag to keep
  // in step.
  return _selectionMark->Host().IsActiveSelf();
}

void LetterBox::Select() {
  _selectionMark->Host().SetActive(true);
  _textField->Color = _colors.SelectedText;
  if (_pulseEffect) _pulseEffect->DoPulse();
}

void LetterBox::Deselect() {
  _selectionMark->Host().SetActive(false);
  _textField->Color = _colors.NormalText;
}

void LetterBox::MoveTo(Engine::Vec3 newPosition, Engine::Action endMovementAction) {
  Engine::LocalMoveTo(Transform(), newPosition, kMovementTime).OnComplete(std::move(endMovementAction));
}

void LetterBox::Remove(Engine::Action action) {
  // A running punch would work on the same scale as the shrinking. The action follows 0.7 s after
  // the call, 0.3 of delay and 0.4 of shrinking, while the explosion starts at once.
  StopCurrentAnimation();
  Engine::ScaleTo(Transform(), 0, kLetterDisappearanceDuration)
      .SetDelay(kLetterDisappearanceDelay)
      .SetEase(Engine::Ease::InBack)
      .OnComplete(std::move(action));
  TransformFxExtension::InstantiateFx(&Transform(), _explosion.Get(), 1, true);
}

void LetterBox::StopCurrentAnimation() {
  std::exchange(_currentAnim, nullptr).Kill();
  // A punch killed halfway leaves the letter turned or scaled, and the next one would start from
  // there.
  Transform().SetLocalRotation({});
  Transform().SetLocalScale({1, 1, 1});
}

Engine::Tween LetterBox::Bounce() {
  StopCurrentAnimation();
  return Engine::PunchScale(Transform(), {0.3f, 0.3f, 0.3f}, kFeedbackAnimDuration, {.Vibrato = 0, .Elasticity = 0});
}

void LetterBox::PlayValidWordAnimation() {
  _currentAnim = Bounce().SetId("LetterValidWordAnim");
}

void LetterBox::PlayInvalidWordAnimation() {
  StopCurrentAnimation();
  _currentAnim =
      Engine::PunchRotation(Transform(), {0, 0, _shakeAngle}, kFeedbackAnimDuration).SetId("LetterInvalidWordAnim");
}

void LetterBox::PlayVictoryAnimation(float animDuration) {
  // The factor 2 stands for loops of 0.5 s and must change with kFeedbackAnimDuration. A duration
  // of 3.2 gives 6 loops, and 0.3 would give 0 but is raised to 1.
  _currentAnim = Bounce().SetLoops(std::max(1, static_cast<int>(2 * animDuration))).SetId("LetterVictoryAnimation");
}

}  // namespace Zelkin
