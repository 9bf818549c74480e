/*
 * Keeps completion as a flag for components that end on an event: Complete sets it and Reset
 * clears it. A subclass may also write the flag itself.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/contracts.h"

namespace Veltrane {

/// A component whose completion is a flag.
class BaseTutorialComponent : public Engine::Object, public virtual ITutorialComponent {
 public:
  bool Completed() const override { return _completed; }
  void Reset() override { _completed = false; }
  void Complete() { _completed = true; }

 protected:
  // Bound to this object, for an event that takes a plain callback.
  Engine::Action CompleteAction() { return Engine::Method<&BaseTutorialComponent::Complete>(this); }

  bool _completed = false;
};

}  // namespace Veltrane
