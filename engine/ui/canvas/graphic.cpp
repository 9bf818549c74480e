/*
 * Describes the settings of materials, graphics and masks, and works out the colours that a
 * graphic is painted with. Switching a graphic or a mask on or off marks the Stage as old, while
 * changes to their fields do not do so here.
 */
#include "engine/ui/canvas/graphic.h"

#include "engine/ui/canvas/material_paint.h"
#include "engine/ui/canvas/stage.h"

namespace Engine {

// ---------------------------------------------------------------- Material

void Material::Describe(TypeBuilder<Material>& type) {
  type.Base<Asset>()
      .Field("grey", &Material::IsGrey)
      .Field("additive", &Material::IsAdditive)
      .Field("values", &Material::Values);
}

// The fallback is used only if the name is missing; a stored 0 is returned as 0.
float Material::Value(std::string_view name, float otherwise) const {
  const float* value = Values.Find(name);
  return value ? *value : otherwise;
}

// ---------------------------------------------------------------- Graphic

void Graphic::Describe(TypeBuilder<Graphic>& type) {
  type.Base<UiComponent>()
      .Field("color", &Graphic::Color)
      .Field("raycastTarget", &Graphic::IsRaycastTarget)
      .Field("material", &Graphic::Material);
}

// By default the whole rectangle can be hit; a subclass with another shape overrides this.
bool Graphic::Contains(Vec2 local) const {
  return RectTransform().Rect().Contains(local);
}

namespace {
/// A mid-tone grey, so that disabled controls do not stand out.
Color Greyed(Color color) {
  // The weights add up to 1, so the result runs from 0.4 for black to 0.85 for white. Alpha is
  // kept, so a transparent graphic stays transparent.
  const float light = 0.4f + 0.45f * (0.3f * color.R + 0.59f * color.G + 0.11f * color.B);
  return {light, light, light, color.A};
}
}  // namespace

Paint Graphic::PaintWith(const Gradient& colors) const {
  // The tint is multiplied in before the material is applied, and a missing material is passed on
  // as null.
  Paint paint = PaintOf(colors * Tint, Material.get());
  if (IsGreyed) {
    const Gradient& own = paint.Color;
    // Greying comes last, so it acts on the colours after tint and material. Each corner is
    // converted separately, which keeps the light and dark of a gradient.
    paint.Color = {Greyed(own.TopLeft), Greyed(own.TopRight), Greyed(own.BottomLeft), Greyed(own.BottomRight)};
    paint.IsGrey = true;
  }
  return paint;
}

void Graphic::OnEnable() {
  Stage::Get().MarkOld();
}
void Graphic::OnDisable() {
  Stage::Get().MarkOld();
}

// ---------------------------------------------------------------- Mask

void Mask::Describe(TypeBuilder<Mask>& type) {
  type.Base<UiComponent>().Field("usesGraphic", &Mask::_usesGraphic).Field("showsGraphic", &Mask::_showsGraphic);
}

void Mask::OnEnable() {
  Stage::Get().MarkOld();
}
void Mask::OnDisable() {
  Stage::Get().MarkOld();
}

}  // namespace Engine
