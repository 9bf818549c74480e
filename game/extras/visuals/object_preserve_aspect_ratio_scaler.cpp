/*
 * Derives one even scale from a rectangle's first measured size and a reference size, and applies
 * it to the object and to a list of others. UpdateSize does the work at start, as a named
 * operation, or through PageSelected when the object's own page comes up. The second component
 * sets its scale once, from a shared screen utility.
 */
#include "game/extras/visuals/object_preserve_aspect_ratio_scaler.h"

#include "game/model/words/word_search_utils.h"

namespace Zelkin {

void Describe(Engine::EnumBuilder<ObjectPreserveAspectRatioScaler::ScaleBy>& values) {
  using enum ObjectPreserveAspectRatioScaler::ScaleBy;
  values.Values<BOTH, WIDTH, HEIGHT>();
}

void ObjectPreserveAspectRatioScaler::Describe(Engine::TypeBuilder<ObjectPreserveAspectRatioScaler>& type) {
  using Self = ObjectPreserveAspectRatioScaler;
  type.Base<UiComponent>()
      .Field("refScale", &Self::_refScale)
      .Field("refSize", &Self::_refSize)
      .Field("scaleBy", &Self::_scaleBy)
      .Field("keepRectTransformHeight", &Self::_keepRectTransformHeight)
      .Field("onlyScaleDown", &Self::_onlyScaleDown)
      .Field("applyScaleToOtherObjects", &Self::_applyScaleToOtherObjects)
      .Field("page", &Self::_page)
      .Operation("UpdateSize", &Self::UpdateSize)
      .Operation("PageSelected", &Self::PageSelected);
}

void ObjectPreserveAspectRatioScaler::PageSelected(Veltrane::ItemIdentifier pageId) {
  if (pageId == _page) UpdateSize();
}

void ObjectPreserveAspectRatioScaler::UpdateSize() {
  // Measured once and kept, because the height may be rewritten below and a new measurement would
  // compound the scale. A size of zero counts as not yet measured.
  if (_originalRectSize == Engine::Vec2()) _originalRectSize = RectTransform().Size();
  // Guards the division below; an unusable reference falls back to the natural scale.
  if (_refSize.X <= 0 || _refSize.Y <= 0 || _refScale <= 0) return Transform().SetLocalScale({1, 1, 1});

  const Engine::Vec2 scales = _originalRectSize / _refSize * _refScale;
  // BOTH compares the sides of the rectangle, not the two ratios: 300 x 200 against a reference of
  // 600 x 200 goes by height and gives 1, though the width's ratio is 0.5. A square goes by height
  // too.
  const bool byWidth =
      _scaleBy == ScaleBy::BOTH ? _originalRectSize.X < _originalRectSize.Y : _scaleBy == ScaleBy::WIDTH;
  const float scale = byWidth ? scales.X : scales.Y;
  // Leaves the present scales as they are, those of the other objects included.
  if (scale >= 1 && _onlyScaleDown) return;

  Transform().SetLocalScale({scale, scale, scale});
  // Makes up for the scale: a height of 200 at scale 0.5 becomes 400, which again covers 200 in
  // the parent.
  if (_keepRectTransformHeight && scale > 0)
    RectTransform().SetSize(Engine::Axis::Vertical, _originalRectSize.Y / scale);
  for (const auto& other : _applyScaleToOtherObjects) {
    if (other) other->SetLocalScale({scale, scale, scale});
  }
}

void ResizeTransformBaseOnScreen::OnStart() {
  Transform().SetLocalScale(WordSearch::Utils::GetScaleBaseScreenHeight());
}

}  // namespace Zelkin
