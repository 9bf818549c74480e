/*
 * Lets an object's settings steer its size during the layout pass. LayoutElement only answers Wish
 * with stored numbers, which the measuring code merges with those of its content, while the two
 * fitters write the rectangle's size themselves in Arrange. Arrange runs for the horizontal axis
 * before the vertical one, and both fitters build on that order.
 */
#include "engine/ui/layout/layout_element.h"

#include "engine/scene/scene_object.h"

namespace Engine {

void LayoutElement::Describe(TypeBuilder<LayoutElement>& type) {
  type.Base<UiComponent>()
      .Field("minWidth", &LayoutElement::_minWidth)
      .Field("minHeight", &LayoutElement::_minHeight)
      .Field("preferredWidth", &LayoutElement::_preferredWidth)
      .Field("preferredHeight", &LayoutElement::_preferredHeight)
      .Field("flexibleWidth", &LayoutElement::_flexibleWidth)
      .Field("flexibleHeight", &LayoutElement::_flexibleHeight)
      .Field("staysOut", &LayoutElement::_staysOut)
      .AfterRead(&LayoutElement::Changed);
}

void LayoutElement::Changed() {
  // Tests the host but not whether this element is enabled, because OnDisable comes here too and
  // the layout must then run without these numbers.
  if (Host().IsActive()) Layouts::Get().Mark(RectTransform());
}

LayoutWish LayoutElement::Wish(Axis axis) const {
  if (axis == Axis::Horizontal) return {_minWidth, _preferredWidth, _flexibleWidth};
  return {_minHeight, _preferredHeight, _flexibleHeight};
}

// ---------------------------------------------------------------- ContentSizeFitter

void ContentSizeFitter::Describe(TypeBuilder<ContentSizeFitter>& type) {
  type.Base<LayoutController>().Field("width", &ContentSizeFitter::_width).Field("height", &ContentSizeFitter::_height);
}

void ContentSizeFitter::Arrange(Axis axis) {
  // The vertical turn measures after the width is set, so a text's height already reflects its
  // wrapping at the new width.
  if (axis == Axis::Horizontal ? _width : _height)
    RectTransform().SetSize(axis, Layouts::Measure(RectTransform(), axis).Preferred);
}

// ---------------------------------------------------------------- AspectRatioFitter

void Describe(EnumBuilder<AspectMode>& values) {
  using enum AspectMode;
  values.Values<None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent>();
}

void AspectRatioFitter::Describe(TypeBuilder<AspectRatioFitter>& type) {
  type.Base<LayoutController>().Field("mode", &AspectRatioFitter::_mode).Field("ratio", &AspectRatioFitter::_ratio);
}

void AspectRatioFitter::SetRatio(float ratio) {
  _ratio = ratio;
  Changed();
}

void AspectRatioFitter::Arrange(Axis axis) {
  Engine::RectTransform& rect = RectTransform();
  if (axis != Axis::Vertical || _ratio <= 0 || _mode == AspectMode::None) return;  // by then all widths are settled
  Vec2 size = rect.Size();
  if (FollowsParent()) {
    const Engine::RectTransform* parent = rect.ParentRect();
    if (!parent) return;
    const Vec2 around = parent->Size();
    // In a 200x100 parent with ratio 1, isWider is true: FitInParent takes the height and gives
    // 100x100, EnvelopeParent takes the width and gives 200x200.
    const bool isWider = around.X > around.Y * _ratio;
    size = isWider == (_mode == AspectMode::FitInParent) ? Vec2{around.Y * _ratio, around.Y}
                                                         : Vec2{around.X, around.X / _ratio};
  } else if (_mode == AspectMode::WidthControlsHeight) {
    size.Y = size.X / _ratio;
  } else {
    size.X = size.Y * _ratio;
  }
  rect.SetSize(size);
}

}  // namespace Engine
