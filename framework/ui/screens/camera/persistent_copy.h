#pragma once

#include <stdexcept>

#include "engine/scene/scene.h"

namespace Veltrane {

/// A copy of a template that outlives scene loads. Throws std::runtime_error with that message when it is missing.
inline Engine::SceneObject& PersistentCopy(const std::shared_ptr<Engine::SceneObject>& prefab, const char* missing) {
  if (!prefab) throw std::runtime_error(missing);
  Engine::SceneObject& copy = Engine::Instantiate(*prefab);
  Engine::Scenes::Get().KeepAcrossLoads(copy);
  return copy;
}

}  // namespace Veltrane
