/*
 * Pushes one edge of a list's viewport outwards by the safe area's inset and adds that inset to
 * the list's padding on the same edge. OnAwake finds the list and subscribes to the safe area;
 * each update then measures the inset anew and keeps it in _appliedInset for the next one.
 */
#include "framework/extras/ui/lisko_safe_area_modifier.h"

#include "engine/ui/canvas/canvas.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void LiskoSafeAreaModifier::Describe(Engine::TypeBuilder<LiskoSafeAreaModifier>& type) {
  type.Base<Engine::Component>()
      .Field("safeArea", &LiskoSafeAreaModifier::_safeArea)
      .Field("liskoOwner", &LiskoSafeAreaModifier::_liskoOwner)
      .Field("applySafeAreaAsPadding", &LiskoSafeAreaModifier::_applySafeAreaAsPadding)
      .Field("applyToEdge", &LiskoSafeAreaModifier::_applyToEdge);
}

void LiskoSafeAreaModifier::OnAwake() {
  _lisko = _liskoOwner ? _liskoOwner->GetComponent<Engine::RecyclingList>() : nullptr;
  if (!_lisko) {
    LogE("Specified lisko owner scene object doesnt have an lisko assigned", this);
    // The component removes itself before it subscribes, so no update of the safe area reaches it
    // without a list.
    return Engine::Destroy(this);
  }
  _safeArea->Updated += Engine::Method<&LiskoSafeAreaModifier::OnSafeAreaUpdated>(this);
}

void LiskoSafeAreaModifier::OnSafeAreaUpdated() {
  if (_applySafeAreaAsPadding) ApplySafeAreaAsPadding();
}

float LiskoSafeAreaModifier::Inset() const {
  const Engine::Rect area = _safeArea->CurrentSafeArea();
  const Engine::Vec2 screen = Engine::Screen::Get().Size();
  // The insets in the order left, right, top, bottom. _applyToEdge is the index, so this order
  // must match that of Edge and of the arrays in ApplySafeAreaAsPadding. Y counts from the bottom,
  // which makes area.Y the bottom inset.
  const std::array pixels{area.X, screen.X - area.X - area.Width, screen.Y - area.Y - area.Height, area.Y};
  const Engine::Canvas* canvas = Engine::Canvas::Of(_lisko->Host());
  // Converts screen pixels to canvas units: with a root 1080 units high on a screen of 2160
  // pixels, an inset of 100 pixels becomes 50 units.
  const float unitsPerPixel = canvas ? canvas->Root().RectTransform().Height() / screen.Y : 1;
  return pixels.at(static_cast<std::size_t>(_applyToEdge)) * unitsPerPixel;
}

void LiskoSafeAreaModifier::ApplySafeAreaAsPadding() {
  // Only the change since the last fit is applied, or the insets would add up.
  const float inset = Inset(), former = std::exchange(_appliedInset, inset);
  const float growth = inset - former;
  Engine::RectTransform& viewport = _lisko->Viewport();
  Engine::Vec2 min = viewport.OffsetMin(), max = viewport.OffsetMax();
  Engine::Padding padding = _lisko->Padding();
  // Outwards is negative for the left and bottom offsets and positive for the other two. Padding
  // takes whole numbers, so the two insets are truncated before they are subtracted: from 10.6 to
  // 11.2 it gains 1, whereas truncating the growth of 0.6 would add nothing and let the error
  // build up.
  const auto edge = static_cast<std::size_t>(_applyToEdge);
  *std::array{&min.X, &max.X, &max.Y, &min.Y}.at(edge) +=
      _applyToEdge == Edge::Left || _applyToEdge == Edge::Bottom ? -growth : growth;
  *std::array{&padding.Left, &padding.Right, &padding.Top, &padding.Bottom}.at(edge) +=
      static_cast<int>(inset) - static_cast<int>(former);
  viewport.SetOffsetMin(min);
  viewport.SetOffsetMax(max);
  _lisko->SetPadding(padding);
}

}  // namespace Veltrane
