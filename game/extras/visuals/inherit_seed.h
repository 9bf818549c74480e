#pragma once

#include "engine/scene/component.h"

namespace Zelkin {

/// Gives all particle systems of an effect one random seed, so that their particles move alike.
class InheritSeed final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<InheritSeed>& type) { type.Base<Component>(); }

 protected:
  void OnAwake() override;
};

}  // namespace Zelkin
