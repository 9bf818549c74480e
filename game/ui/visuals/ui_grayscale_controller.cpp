/*
 * Greys images by giving them one shared grey material and clears them by setting none.
 */
#include "game/ui/visuals/ui_grayscale_controller.h"

namespace Zelkin {

void UIGrayscaleController::Describe(Engine::TypeBuilder<UIGrayscaleController>& type) {
  using Self = UIGrayscaleController;
  // The cast picks the overload for the component's own image, as the name alone would be
  // ambiguous.
  type.Base<Component>()
      .Field("grayMaterial", &Self::_grayMaterial)
      .Operation("SetGrayMaterialEnabled", static_cast<void (Self::*)(bool)>(&Self::SetGrayMaterialEnabled))
      .Operation("SetChildrenGrayMaterialEnabled", &Self::SetChildrenGrayMaterialEnabled);
}

UIGrayscaleController::UIGrayscaleController() : _grayMaterial(std::make_shared<Engine::Material>()) {
  _grayMaterial->IsGrey = true;
}

// Turning grey off leaves the image with no material, whatever it had before.
void UIGrayscaleController::SetGrayMaterialEnabled(Engine::Image* image, bool value) const {
  if (image) image->Material = value ? _grayMaterial : nullptr;
}

void UIGrayscaleController::SetChildrenGrayMaterialEnabled(bool value) {
  for (Engine::Image* image : Host().GetComponentsInChildren<Engine::Image>()) SetGrayMaterialEnabled(image, value);
}

}  // namespace Zelkin
