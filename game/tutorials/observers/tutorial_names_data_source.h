/*
 * Turns tutorial events into funnel operations. Each handler picks the event's part of the name,
 * with the step's name in front where there is one, and Build adds the tutorial's name and the
 * common type.
 */
#pragma once

#include "framework/tutorial/observers/event_tracker_tutorial_observer.h"

namespace Zelkin {

/// Names the funnel's steps after the tutorial: "BonusWordTutorial_triggered", "BonusWordTutorial_Explain_started".
class TutorialNamesDataSource final : public Engine::Object, public Veltrane::IAdditionalTrackingDataSource {
 public:
  static void Describe(Engine::TypeBuilder<TutorialNamesDataSource>&) {}

  Step OnTriggered(Veltrane::ITutorial& tutorial) override { return Build(tutorial, "triggered"); }
  Step OnCompleted(Veltrane::ITutorial& tutorial) override { return Build(tutorial, "completed"); }
  Step OnReset(Veltrane::ITutorial& tutorial) override { return Build(tutorial, "reset"); }
  Step OnStepStarted(Veltrane::ITutorial& tutorial, Veltrane::ITutorialStep& step) override {
    return Build(tutorial, step.Name() + "_started");
  }
  Step OnStepCompleted(Veltrane::ITutorial& tutorial, Veltrane::ITutorialStep& step) override {
    return Build(tutorial, step.Name() + "_completed");
  }
  // Only a name arrives here, not a step: "Explain" in BonusWordTutorial gives
  // "BonusWordTutorial_Explain_checkpoint".
  Step OnCheckpointReached(Veltrane::ITutorial& tutorial, const std::string& stepName) override {
    return Build(tutorial, stepName + "_checkpoint");
  }

 private:
  // Names go in unchanged, so renaming a tutorial or a step also changes the step that the funnel
  // receives.
  static Veltrane::FunnelOperation Build(const Veltrane::ITutorial& tutorial, const std::string& event) {
    Veltrane::FunnelOperation operation;
    operation.Step = tutorial.Name() + "_" + event;
    operation.Type = "tutorial";
    return operation;
  }
};

}  // namespace Zelkin
