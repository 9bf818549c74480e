#pragma once

#include "engine/scene/component.h"

namespace Zelkin {

/// Shows an object only while the player has a profile.
class OwnProfileActivator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<OwnProfileActivator>& type);

 protected:
  void OnAwake() override;

 private:
  Engine::Ref<Engine::SceneObject> _target;
};

}  // namespace Zelkin
