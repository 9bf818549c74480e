#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Engine {
class Image;
class Label;
class Sprite;
}  // namespace Engine

namespace Zelkin {

/// A score that floats up as "+N" and fades. It reports when it has faded; its owner then destroys it.
class TravelParticleController : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<TravelParticleController>& type);
  using Finished = Engine::Callback<void(TravelParticleController&)>;

  void SetSprite(const std::shared_ptr<Engine::Sprite>& sprite);
  int Score = 0;

 protected:
  /// Icons that move at the start spread out from the middle.
  void Init(int score, Finished onFinish, bool moveIconsAtStart, std::string_view soundId);

 private:
  Engine::Ref<Engine::Label> _particleLabel;
  std::vector<Engine::Ref<Engine::Image>> _resourceIcons;
};

/// The travel points of a combo.
class TravelPointsComboParticleController final : public TravelParticleController {
 public:
  static void Describe(Engine::TypeBuilder<TravelPointsComboParticleController>& type) {
    type.Base<TravelParticleController>();
  }
  void Animate(int score, Finished onFinish);
};

/// An amount of any resource.
class CustomTravelParticleController final : public TravelParticleController {
 public:
  static void Describe(Engine::TypeBuilder<CustomTravelParticleController>& type) {
    type.Base<TravelParticleController>();
  }
  void Animate(int score, Finished onFinish, const std::shared_ptr<Engine::Sprite>& sprite);
};

}  // namespace Zelkin
