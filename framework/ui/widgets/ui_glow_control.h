#pragma once

#include "engine/motion/curve.h"
#include "engine/ui/canvas/graphic.h"

namespace Veltrane {

/// Lets graphics flare up along a curve of brightness over seconds; 1 is as they are.
///
///   "UiGlowControl": { "glowCurve": [[0, 1], [0.1, 1.4], [0.3, 1]], "glowingElements": ["@Icon"] }
class UiGlowControl final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<UiGlowControl>& type);
  static constexpr const char* OverbrightShaderProperty = "_Overbright";

  void PlayGlow(float startTime = 0);
  /// Leaves the brightness where it is.
  void StopGlow() { StopCoroutine(_glowAnimation); }
  void Rewind();

 private:
  void PlayFromStart() { PlayGlow(); }
  Engine::Routine Glow(float time);
  const std::shared_ptr<Engine::Material>& MaterialInstance();
  void SetOverbright(float value);
  void SetMaterial(const std::shared_ptr<Engine::Material>& material);

  std::shared_ptr<Engine::Material> _glowMaterial;  // optional
  Engine::Curve _glowCurve;
  std::vector<Engine::Ref<Engine::Graphic>> _glowingElements;
  std::shared_ptr<Engine::Material> _glowMaterialInstance;
  Engine::Routine _glowAnimation;
};

}  // namespace Veltrane
