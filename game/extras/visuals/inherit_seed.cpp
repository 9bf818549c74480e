#include "game/extras/visuals/inherit_seed.h"

#include "engine/math/random.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Zelkin {

void InheritSeed::OnAwake() {
  const std::uint32_t seed = Engine::Random::ForShow().Next();
  // The children wake after this object, so they still count as inactive
  for (Engine::ParticleSystem* system : Host().GetComponentsInChildren<Engine::ParticleSystem>(true)) {
    system->Stop();
    system->SetSeed(seed);
    if (system->Host().IsActiveSelf()) system->Play();
  }
}

}  // namespace Zelkin
