#pragma once

#include "engine/scene/component.h"

namespace Zelkin {

/// Shows an object only while the player has a profile. Unlike a missing picture, that leaves a profile with an
/// unknown portrait its way to the edit popup.
class OwnProfileActivator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<OwnProfileActivator>& type);

 protected:
  void OnAwake() override;

 private:
  Engine::Ref<Engine::SceneObject> _target;
};

}  // namespace Zelkin
