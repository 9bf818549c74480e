/*
 * A component without state or work, marked both as trigger and as action, for a tutorial with
 * nothing to wait for or to do.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/contracts.h"

namespace Veltrane {

/// Always completed: the default trigger and the default action.
class NoConditionTutorialComponent final : public Engine::Object, public ITutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<NoConditionTutorialComponent>& type) {
    type.Mark(TutorialTriggerAttribute{{"No Condition", "Triggers automatically"}})
        .Mark(TutorialActionAttribute{{"No Action", "Does nothing, completes immediately"}});
  }
  void Start() override {}
  // True even before Start, so a waiting tutorial passes this trigger as soon as it is allowed to
  // run.
  bool Completed() const override { return true; }
  void Reset() override {}
};

}  // namespace Veltrane
