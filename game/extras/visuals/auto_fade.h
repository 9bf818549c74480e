#pragma once

#include "engine/scene/component.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zelkin {

/// Lets the mark of a letter slot blink, if the slot is empty when it appears.
class AutoFade final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<AutoFade>& type);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Engine::Ref<Engine::Image> _targetImage;
  Engine::Ref<Engine::Label> _letter;
};

}  // namespace Zelkin
