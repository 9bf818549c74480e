#pragma once

#include "engine/ui/events/event_executor.h"

namespace Veltrane {

// Both interfaces work only with the framework's input module: see "overrideStandaloneInput" in EventSystemsInstaller.

struct IEndScrollHandler {
  virtual ~IEndScrollHandler() = default;
  virtual void OnEndScroll(Engine::PointerData& event) = 0;
};
inline constexpr Engine::EventRole kEndScroll = Engine::EventRole::Of<&IEndScrollHandler::OnEndScroll>();

/// Lets a component refuse events for its whole object; they then go to the objects above. Only the first one of an
/// object is asked.
struct IRestrictEventHandler {
  virtual ~IRestrictEventHandler() = default;
  virtual bool RestrictsEvent(const Engine::EventRole& role) const = 0;
};

/// The engine's executor, with restrictions.
class EnjinCopyExecuteEvents final : public Engine::EventExecutor {
 protected:
  bool IsRestricted(Engine::SceneObject& object, const Engine::EventRole& role) const override {
    const auto* restriction = object.GetComponent<IRestrictEventHandler>();
    return restriction && restriction->RestrictsEvent(role);
  }
};

}  // namespace Veltrane
