#pragma once

#include "engine/ui/layout/ui_component.h"
#include "game/board/travel/transform_fx_extension.h"

namespace Zelkin {

/// Scales the effects that are made under its object by how its shorter side compares to a reference.
class FxPreserveAspectRatioScaler final : public Engine::UiComponent, public IFxModifier {
 public:
  static void Describe(Engine::TypeBuilder<FxPreserveAspectRatioScaler>& type) {
    type.Base<UiComponent>().Field("refSize", &FxPreserveAspectRatioScaler::_refSize);
  }

  Engine::Vec3 GetFxScale() const {
    if (_refSize.X <= 0 || _refSize.Y <= 0) return {1, 1, 1};
    const Engine::Vec2 size = RectTransform().Size();
    const float scale = size.X < size.Y ? size.X / _refSize.X : size.Y / _refSize.Y;
    return {scale, scale, scale};
  }
  void ModifyFx(Engine::SceneObject& fx) override { fx.Transform().SetLocalScale(GetFxScale()); }

 private:
  Engine::Vec2 _refSize;
};

}  // namespace Zelkin
