/*
 * Keeps the enabled raycasters in a part of the current loop, in the order of enabling; All hands
 * out that live list, not a copy.
 */
#include "engine/ui/events/raycaster.h"

#include <algorithm>

#include "engine/frame/loop.h"

namespace Engine {

namespace {
struct Raycasters : Object {
  std::vector<Raycaster*> Active;
};
}  // namespace

const std::vector<Raycaster*>& Raycaster::All() {
  return Loop::Current().Part<Raycasters>().Active;
}

void Raycaster::OnEnable() {
  Loop::Current().Part<Raycasters>().Active.push_back(this);
}
void Raycaster::OnDisable() {
  std::erase(Loop::Current().Part<Raycasters>().Active, this);
}

}  // namespace Engine
