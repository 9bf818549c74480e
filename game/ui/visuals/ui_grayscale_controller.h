#pragma once

#include <memory>

#include "engine/ui/graphics/image.h"

namespace Zelkin {

/// Turns images grey and back, as for something that is locked.
class UIGrayscaleController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<UIGrayscaleController>& type);
  UIGrayscaleController();

  /// The image of its own object.
  void SetGrayMaterialEnabled(bool value) { SetGrayMaterialEnabled(Host().GetComponent<Engine::Image>(), value); }
  /// Null is ignored.
  void SetGrayMaterialEnabled(Engine::Image* image, bool value) const;
  /// All active images on and below its object.
  void SetChildrenGrayMaterialEnabled(bool value);

 private:
  std::shared_ptr<Engine::Material> _grayMaterial;  // a plain grey unless the template names another
};

}  // namespace Zelkin
