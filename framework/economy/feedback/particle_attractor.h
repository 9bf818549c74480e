#pragma once

#include <memory>

#include "engine/motion/particles/particle_system.h"
#include "engine/scene/designer_event.h"
#include "framework/ui/motion/position_provider.h"

namespace Veltrane {

/// Pulls the particles of a system towards a position that may move, on top of their own motion.
/// Speeds and distances are in the units of the system's object, as the system's own are.
class ParticleAttractor final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ParticleAttractor>& type);

  std::shared_ptr<IPositionProvider> EndPositionProvider;
  /// A particle that is nearer has arrived.
  float MinDistance = 0.1f;
  Engine::DesignerEvent<> OnParticleReachedEnd;  // once for each
  Engine::DesignerEvent<> OnEndPositionInvalid;  // in every frame without an end position

  /// One step; every frame makes one.
  void Attract(float seconds);

 protected:
  void OnStart() override;

 private:
  void OnUpdate() override;

  Engine::Ref<Engine::ParticleSystem> _particleSystem;
  Engine::Curve _attractionSpeed;  // by a particle's age in seconds
  bool _ignoreZAxis = false;
  float _startZ = 0;
};

}  // namespace Veltrane
