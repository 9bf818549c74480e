/*
 * Holds what drawn components have in common: the hit test, the paint made from colours, tint and
 * material, and the notice to the stage. Graphics and masks call MarkOld when they are switched on
 * or off, since either changes what the stage shows.
 */
#include "engine/ui/graphics/graphic.h"

#include "engine/draw/painter.h"
#include "engine/ui/canvas/stage.h"

namespace Engine {

// ---------------------------------------------------------------- Material

void Material::Describe(TypeBuilder<Material>& type) {
  type.Base<Asset>()
      .Field("grey", &Material::IsGrey)
      .Field("additive", &Material::IsAdditive)
      .Field("values", &Material::Values);
}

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

// The whole rectangle counts by default; a graphic with another shape overrides this.
bool Graphic::Contains(Vec2 local) const {
  return RectTransform().Rect().Contains(local);
}

Paint Graphic::PaintWith(const Gradient& colors) const {
  // The tint multiplies the colours here, so a control can show its state without touching Color.
  Paint paint{colors * Tint};
  if (Material) {
    paint.Overbright = Material->Value("_Overbright", 1);
    paint.IsGrey = Material->IsGrey;
    paint.IsAdditive = Material->IsAdditive;
  }
  // Comes after the material, so a greyed graphic turns grey whatever its material says, and its
  // brightness builds on the material's: 1.4 becomes 1.82.
  if (IsGreyed) {
    paint.IsGrey = true;
    paint.Overbright *= 1.3f;  // what is switched off shall not be heavier than what is on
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
  type.Base<UiComponent>().Field("usesGraphic", &Mask::UsesGraphic).Field("showsGraphic", &Mask::ShowsGraphic);
}

void Mask::OnEnable() {
  Stage::Get().MarkOld();
}
void Mask::OnDisable() {
  Stage::Get().MarkOld();
}

}  // namespace Engine
