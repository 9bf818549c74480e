#pragma once

#include <string>

#include "framework/util/update/updateable.h"

namespace Veltrane {

// Whatever implements these also derives from Engine::Object.

class ITutorialManager;

/// A trigger, or the action of a step: started, asked until it is completed, and reset.
class ITutorialComponent {
 public:
  virtual ~ITutorialComponent() = default;
  virtual void Start() = 0;
  virtual bool Completed() const = 0;
  virtual void Reset() = 0;
};

/// One that is updated every frame, with unscaled seconds.
class IUpdateableTutorialComponent : public virtual ITutorialComponent, public virtual IDeltaUpdateable<> {};

/// Marks a component class, for tools that list what a trigger or an action can be.
struct TutorialComponentAttribute {
  std::string Name, Description;
};
struct TutorialTriggerAttribute : TutorialComponentAttribute {};
struct TutorialActionAttribute : TutorialComponentAttribute {};

class ITutorialStep : public virtual IUpdateableTutorialComponent {
 public:
  virtual const std::string& Name() const = 0;
  virtual bool IsCheckpoint() const = 0;
  virtual ITutorialComponent* Action() const = 0;
};

class ITutorial;

/// Hears of every move of a tutorial. Override what is of interest.
class ITutorialObserver {
 public:
  virtual ~ITutorialObserver() = default;
  virtual void OnStepStarted(ITutorial&, ITutorialStep&) {}
  virtual void OnStepCompleted(ITutorial&, ITutorialStep&) {}
  virtual void OnCheckpointReached(ITutorial&, const std::string& /*checkpoint*/) {}
  virtual void OnTriggered(ITutorial&) {}
  virtual void OnCompleted(ITutorial&) {}
  virtual void OnReset(ITutorial&) {}
};

class ITutorial : public virtual IUpdateableTutorialComponent {
 public:
  virtual const std::string& Name() const = 0;
  virtual bool Repeatable() const = 0;
  /// Observers are held weakly, and once each.
  virtual void AddObserver(ITutorialObserver* observer) = 0;
  virtual void RemoveObserver(ITutorialObserver* observer) = 0;
  /// Jumps to a step, the first one for an empty name, without waiting for the trigger. False when it is refused.
  virtual bool Run(const std::string& stepName) = 0;
};

class ITutorialAware {
 public:
  virtual ~ITutorialAware() = default;
  virtual void Load(ITutorial& tutorial, ITutorialManager* manager) = 0;
};

class ITutorialManagerAware {
 public:
  virtual ~ITutorialManagerAware() = default;
  virtual void Load(ITutorialManager* manager) = 0;
};

/// Runs all tutorials of the game, one at a time, and remembers how far each has come.
class ITutorialManager {
 public:
  virtual ~ITutorialManager() = default;
  /// A tutorial has triggered and not completed yet.
  virtual bool HasActive() const = 0;
  /// See ITutorial::Run. False too for an unknown name, and while another tutorial is active.
  virtual bool Run(const std::string& tutorialName, const std::string& stepName = {}) = 0;
  /// Of all tutorials. Held weakly.
  virtual void AddObserver(ITutorialObserver* observer) = 0;
  virtual void RemoveObserver(ITutorialObserver* observer) = 0;
  /// Builds the tutorials, unless it runs already. Throws std::logic_error for a missing or bad configuration.
  virtual void Start() = 0;
  virtual bool HasCompletedTutorial(const std::string& tutorialName) const = 0;
  /// Resets it and records it as completed. False for an unknown name.
  virtual bool ForceComplete(const std::string& tutorialName) = 0;
};

}  // namespace Veltrane
