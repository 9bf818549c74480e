#pragma once

#include "framework/ui/input/enjin_copy_execute_events.h"

namespace Veltrane {

/// While one object that carries this is held, all others that do get no events.
class SingleButtonEventHandler final : public Engine::Component,
                                       public IRestrictEventHandler,
                                       public Engine::IPointerDownHandler,
                                       public Engine::IPointerUpHandler {
 public:
  static void Describe(Engine::TypeBuilder<SingleButtonEventHandler>& type) { type.Base<Engine::Component>(); }

  bool RestrictsEvent(const Engine::EventRole& role) const override;
  void OnPointerDown(Engine::PointerData& event) override;
  void OnPointerUp(Engine::PointerData&) override { ReleaseCurrentHandler(); }
  void ReleaseCurrentHandler();

 protected:
  void OnDisable() override { ReleaseCurrentHandler(); }
};

}  // namespace Veltrane
