#pragma once

#include "engine/scene/component.h"

namespace Zelkin {

/// Above the shop's list: of the counters below it, shows those whose currency this mode's shop sells.
class ShopStockBar final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ShopStockBar>& type) { type.Base<Engine::Component>(); }

 protected:
  void OnAwake() override;
};

}  // namespace Zelkin
